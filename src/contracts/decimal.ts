// Exact sums on decimal texts, in ten-thousandths.
const scale = 4;
const toUnits = (text: string) => {
  const [whole = "0", fraction = ""] = text.replace("-", "").split(".");
  const units = BigInt(whole + fraction.slice(0, scale).padEnd(scale, "0"));
  return text.startsWith("-") ? -units : units;
};
const toText = (units: bigint) => {
  const digits = String(units < 0n ? -units : units).padStart(scale + 1, "0");
  return `${units < 0n ? "-" : ""}${digits.slice(0, -scale)}.${digits.slice(-scale)}`;
};

export const addDecimals = (...texts: string[]) => toText(texts.reduce((sum, text) => sum + toUnits(text), 0n));
export const subtractDecimals = (from: string, text: string) => toText(toUnits(from) - toUnits(text));
/** Below zero when `a` is the smaller one. */
export const compareDecimals = (a: string, b: string) => Number(toUnits(a) - toUnits(b));
