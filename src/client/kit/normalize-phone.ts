/** A number as people in Syria write it, in the international form; what it does not know stays as it was typed. */
export function normalizePhone(text: string) {
  const plain = text.replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x0660)).replace(/[\s()-]/g, "");
  if (/^09\d{8}$/.test(plain)) return `+963${plain.slice(1)}`;
  return /^00\d+$/.test(plain) ? `+${plain.slice(2)}` : plain;
}
