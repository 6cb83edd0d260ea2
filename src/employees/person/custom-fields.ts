import type { CustomField } from "../../contracts/custom-fields";
import type { CustomFieldValue, Employee } from "../../contracts/employees";

/** The company's fields that are in use, in its order. */
export const activeCustomFields = (fields: CustomField[]) =>
  fields.filter(({ archivedAt }) => !archivedAt).sort((one, other) => one.sortOrder - other.sortOrder);

type Value = CustomFieldValue | null | undefined;

export const isEmptyCustomValue = (value: Value) =>
  value === undefined || value === "" || (Array.isArray(value) && value.length === 0);

/** What differs from the stored values. What was emptied is null. */
export function changedCustomValues(
  fields: CustomField[],
  stored: Employee["customFields"],
  edited: Record<string, Value>,
) {
  const changes = fields
    .map(({ key }) => ({ key, before: stored[key] ?? null, after: orNull(edited[key]) }))
    .filter(({ before, after }) => JSON.stringify(before) !== JSON.stringify(after));
  return Object.fromEntries(changes.map(({ key, after }) => [key, after]));
}
const orNull = (value: Value) => (isEmptyCustomValue(value) ? null : (value ?? null));
