type Named = { nameAr: string | null; nameEn: string | null };

/** A name as it is compared: however its writer spells hamzas, marks and the endings that sound alike. */
export const normalizeSearchName = (text: string) =>
  text
    .toLowerCase()
    .replace(/[\u064B-\u0652\u0640]/g, "")
    .replace(/[\u0622\u0623\u0625]/g, "\u0627")
    .replace(/\u0649/g, "\u064A")
    .replace(/\u0629/g, "\u0647")
    .replace(/\s+/g, " ")
    .trim();

// Every letter typed asks for every name of the company again.
const searchForms = new WeakMap<Named, string[]>();

/** `wanted` is in its search form. */
export function nameMatches(named: Named, wanted: string) {
  const forms = searchForms.get(named) ?? [named.nameAr, named.nameEn].map((name) => normalizeSearchName(name ?? ""));
  searchForms.set(named, forms);
  return forms.some((form) => form.includes(wanted));
}
