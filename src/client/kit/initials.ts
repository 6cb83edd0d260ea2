/** The first letters of a name's first two words, shown while a person has no photo. */
export const initials = (name: string) =>
  name
    .trim()
    .split(/\s+/)
    .slice(0, 2)
    .map(([letter = ""]) => letter)
    .join(isArabic.test(name) ? nonJoiner : "");

const isArabic = /[\u0600-\u06ff]/;
/** Joined, two Arabic letters may read as a word. */
const nonJoiner = "\u200c";
