/** The browser's own `randomUUID` is missing on plain http, which a company's own server may speak. */
export function randomUuid() {
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  const variant = "89ab"[Number(bytes[8]) % 4];
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0"))
    .join("")
    .replace(/^(.{8})(.{4}).(.{3}).(.{3})/, `$1-$2-4$3-${variant}$4-`);
}
