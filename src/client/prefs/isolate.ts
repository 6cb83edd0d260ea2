const latin = /(?=\p{L})\p{Script=Latin}/u;
const arabic = /(?=\p{L})\p{Script=Arabic}/u; // letters: digits keep their order by themselves
/** They turn whatever follows them, and no name needs them. */
const overrides = /[\u202A-\u202E]/g;

/** Texts that come from people, for a line in one direction: another one keeps to itself, and turns nothing around it. */
export function isolateForeign(text: string, line: "ltr" | "rtl") {
  const plain = text.replace(overrides, "");
  const foreign = line === "rtl" ? latin : arabic;
  return foreign.test(plain) && !/^[\u2066-\u2068]/.test(plain) ? `\u2068${plain}\u2069` : plain;
}

/** The same for texts side by side, whatever the line. */
export function isolateEach(texts: string[]) {
  const plain = texts.map((text) => text.replace(overrides, ""));
  const isMixed = [latin, arabic].every((letters) => plain.some((text) => letters.test(text)));
  return isMixed ? plain.map((text) => `\u2068${text}\u2069`) : plain;
}
