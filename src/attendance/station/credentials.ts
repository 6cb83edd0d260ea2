import { scryptAsync } from "@noble/hashes/scrypt.js";
import type { kioskMethods } from "../../contracts/shared-lists";
import type { StationEmployee } from "../../contracts/stations";
import { fromBase64Url, toBase64Url } from "./base64-url";

export type KioskMethod = (typeof kioskMethods)[number];
const utf8 = new TextEncoder();

/** The kiosk knows no PIN, only what can be made of the right one. */
export async function checkKioskPin(tenantId: string, { employeeId, credentials }: StationEmployee, pin: string) {
  if (!credentials.pin) return false;
  const salt = utf8.encode(tenantId + employeeId);
  const made = await scryptAsync(utf8.encode(pin), salt, { N: 2 ** 14, r: 8, p: 1, dkLen: 32 });
  return constantTimeEqual(made, fromBase64Url(credentials.pin));
}

/** Takes as long for a nearly right value as for a wrong one. */
export function constantTimeEqual(one: Uint8Array, other: Uint8Array) {
  if (one.length !== other.length) return false;
  return one.reduce((difference, byte, at) => difference | (byte ^ Number(other[at])), 0) === 0;
}

export const credentialDigest = async (tenantId: string, value: string) =>
  toBase64Url(new Uint8Array(await crypto.subtle.digest("SHA-256", utf8.encode(tenantId + value.trim()))));

/** Whose card or badge it is. */
export async function findByCredential(
  tenantId: string,
  roster: StationEmployee[],
  method: "card" | "badge_qr",
  value: string,
) {
  const digest = await credentialDigest(tenantId, value);
  return roster.find(({ credentials }) => credentials[method] === digest);
}
