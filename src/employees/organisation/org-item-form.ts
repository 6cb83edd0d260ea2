import type { FormErrors } from "../../client/kit/use-form";
import type { OrgField } from "./org-fields";
import type { OrgItem, OrgItemBody } from "./structure-data";

/** A text for each field; the empty one stands for nothing. */
export type OrgItemForm = Record<string, string>;

export function initialOrgItemValues(item: OrgItem | null, fields: OrgField[], defaults: OrgItemForm): OrgItemForm {
  const known: Record<string, unknown> = { ...item };
  return Object.fromEntries(
    fields.map(({ key }) => {
      const value = known[key];
      return [key, typeof value === "string" ? value : (defaults[key] ?? "")];
    }),
  );
}

export const checkOrgItem = (fields: OrgField[]) => (form: OrgItemForm) => {
  const isBlank = (key: string) => !form[key]?.trim();
  const nameRequired = isBlank("nameAr") && isBlank("nameEn") && "org.fields.nameRequired";
  const errors: FormErrors<OrgItemForm> = { nameAr: nameRequired, nameEn: nameRequired };
  for (const { key, required } of fields) if (required && isBlank(key)) errors[key] = required;
  return errors;
};

/** What a changed unit differs in, or all that is known of a new one. */
export function orgItemChanges(form: OrgItemForm, initial: OrgItemForm, isNew: boolean, defaults: OrgItemForm) {
  const body: OrgItemBody = isNew ? { ...defaults } : {};
  for (const [key, typed] of Object.entries(form)) {
    const value = typed.trim();
    if (isNew ? value : value !== initial[key]?.trim()) body[key] = value || null;
  }
  return body;
}
