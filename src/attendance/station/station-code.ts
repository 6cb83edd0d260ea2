import { fromBase64Url, toBase64Url } from "./base64-url";

const slotMs = 15_000;
const signedLabel = "zarnel-qr-1"; // the company's server signs with it too

/** Each code counts for a quarter of a minute of the server's time. */
export const qrSlot = (now: number, offsetMs: number) => Math.floor((now + offsetMs) / slotMs);
export const qrSecondsLeft = (now: number, offsetMs: number) =>
  Math.ceil((slotMs - ((now + offsetMs) % slotMs)) / 1000);

/** What the screen shows, and phones send with their punch. */
export async function stationQrToken(qrSecret: string, stationId: string, slot: number) {
  const algorithm = { name: "HMAC", hash: "SHA-256" };
  const key = await crypto.subtle.importKey("raw", fromBase64Url(qrSecret), algorithm, false, ["sign"]);
  const signed = new TextEncoder().encode([signedLabel, stationId, slot].join("|"));
  const mac = new Uint8Array(await crypto.subtle.sign("HMAC", key, signed)).slice(0, 16);
  return ["zqr1", stationId, slot, toBase64Url(mac)].join(".");
}
