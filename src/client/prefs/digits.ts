const eastern = "٠١٢٣٤٥٦٧٨٩";

export const toEasternDigits = (text: string) => text.replace(/\d/g, (digit) => eastern[Number(digit)] ?? digit);

/** Arabic keyboards write either of two sets of eastern digits. */
export const toLatinDigits = (text: string) =>
  text.replace(/[٠-٩۰-۹]/g, (digit) => String(digit.charCodeAt(0) - (digit < "۰" ? 0x660 : 0x6f0)));

/** A number in Latin digits with a point. */
export const toDecimalText = (typed: string) => toLatinDigits(typed).replace("٫", ".");
