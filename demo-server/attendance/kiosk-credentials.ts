import { scryptAsync } from "@noble/hashes/scrypt.js";
import { sha256 } from "@noble/hashes/sha2.js";
import type { Office } from "../requests/area";
import { base64Url } from "./stations";

export const tenantId = "5a1e0000-0000-4000-8000-000000000001";

export const digestOf = (text: string) => base64Url(sha256(new TextEncoder().encode(text)));

/** What a kiosk can check without knowing it: PINs, cards and badges, each as a digest. */
export function makeKioskCredentials({ employees }: Office) {
  const pins = new Map<string, () => Promise<string>>();
  function setPin(employeeId: string, pin: string) {
    let made: Promise<string> | undefined; // slow on purpose, so only when a kiosk first asks
    const parameters = { N: 2 ** 14, r: 8, p: 1, dkLen: 32 };
    pins.set(employeeId, () => {
      made ??= scryptAsync(pin, tenantId + employeeId, parameters).then(base64Url);
      return made;
    });
  }
  // Everybody has a card and a badge. For a PIN, people ask.
  for (const place of [3, 22, 23]) setPin(employees.idAt(place), "4826");

  const digest = (value: string) => digestOf(tenantId + value);
  return {
    setPin,
    async credentialsOf({ id, employeeCode }: { id: string; employeeCode: string }) {
      const pin = await pins.get(id)?.();
      return { ...(pin && { pin }), card: digest(`70${employeeCode}`), badge_qr: digest(`badge-${employeeCode}`) };
    },
  };
}
