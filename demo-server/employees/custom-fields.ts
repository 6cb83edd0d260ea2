import type { CustomField } from "../../src/contracts/custom-fields";
import { CustomField as CustomFieldRecord } from "../../src/contracts/custom-fields";
import type { CustomFieldValue, Employee } from "../../src/contracts/employees";
import { type FieldCode, isRealDate, pageOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { PageQuery, takePage } from "../core/paging";
import { protectedGroups } from "../core/protected-groups";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import type { MakeTable } from "../core/table";

type Values = Employee["customFields"];

export function seedCustomFields(table: MakeTable) {
  const fields = table<CustomField>("custom-fields", "NOT_FOUND");
  const options = (...labels: [value: string, labelAr: string | null, labelEn: string | null][]) =>
    labels.map(([value, labelAr, labelEn]) => ({ value, labelAr, labelEn }));
  const add = (
    key: string,
    type: CustomField["type"],
    labelAr: string,
    labelEn: string | null,
    more: Partial<CustomField> = {},
  ) =>
    fields.add({
      key,
      type,
      labelAr,
      labelEn,
      options: null,
      required: false,
      fieldGroup: null,
      selfVisible: true,
      sortOrder: fields.all().length * 10,
      archivedAt: null,
      ...more,
    });

  const sizes = options(["S", null, null], ["M", null, null], ["L", null, null], ["XL", null, null]);
  add("uniformSize", "select", "مقاس اللباس", "Uniform size", { options: sizes, required: true });
  add("languages", "multi_select", "اللغات", "Languages", {
    options: options(["en", "إنكليزي", "English"], ["fr", "فرنسي", "French"], ["tr", "تركي", "Turkish"]),
  });
  add("companyBus", "boolean", "بيجي بباص الشركة", "Takes the company bus");
  add("locker", "number", "رقم الخزانة", "Locker number");
  add("carPlate", "text", "نمرة السيارة", null);
  add("medicalCheck", "date", "آخر فحص طبي", "Last medical check", { fieldGroup: "health" });
  add("successor", "text", "البديل المحتمل", "Possible successor", { selfVisible: false });
  add("oldBadge", "number", "رقم البطاقة القديمة", "Old badge number", { archivedAt: "2025-11-02T08:00:00Z" });
  return fields;
}

const fits: Record<CustomField["type"], (value: CustomFieldValue, allowed: string[]) => boolean> = {
  text: (value) => typeof value === "string" && value.length <= 500,
  number: (value) => typeof value === "string" && /^-?\d+(\.\d+)?$/.test(value),
  date: (value) => typeof value === "string" && isRealDate(value),
  boolean: (value) => typeof value === "boolean",
  select: (value, allowed) => typeof value === "string" && allowed.includes(value),
  multi_select: (value, allowed) => Array.isArray(value) && value.every((each) => allowed.includes(each)),
};

/** The values after a change, in which null clears. */
export function changedCustomFields({ customFields }: Ground, before: Values, changes: Values = {}): Values {
  const fields = customFields.where(({ archivedAt }) => !archivedAt);
  const wrong = Object.entries(changes).flatMap(([key, value]) => {
    const field = fields.find((each) => each.key === key);
    const issue: FieldCode | false = !field
      ? "UNKNOWN_FIELD"
      : value === null
        ? field.required && "REQUIRED"
        : !fits[field.type](
            value,
            (field.options ?? []).map((option) => option.value),
          ) && "INVALID_VALUE";
    return issue ? [{ field: `customFields.${key}`, issue }] : [];
  });
  if (wrong.length) throw new Refusal("VALIDATION_FAILED", wrong);
  return Object.fromEntries(Object.entries({ ...before, ...changes }).filter(([, value]) => value !== null));
}

/** Refuses a new employee without a value that the company asks for. */
export function demandCustomFields({ customFields }: Ground, values: Values = {}) {
  const missing = customFields.where(({ key, required, archivedAt }) => required && !archivedAt && values[key] == null);
  const wrong = missing.map(({ key }) => ({ field: `customFields.${key}`, issue: "REQUIRED" }));
  if (wrong.length) throw new Refusal("VALIDATION_FAILED", wrong);
}

/** Whether the reader may know a field of this employee. On their own file people see only what is meant for them. */
export const seesCustomField = (asker: Asker, { fieldGroup, selfVisible }: CustomField, employeeId: string) =>
  (selfVisible || asker.employeeId !== employeeId) &&
  (!fieldGroup || asker.may(protectedGroups[fieldGroup].permission, employeeId));

export function customFieldRoutes(route: Route, { customFields }: Ground) {
  route("GET /custom-fields", {
    needs: "employee.read",
    query: PageQuery,
    answer: pageOf(CustomFieldRecord),
    handle: ({ asker, query }) =>
      takePage(
        customFields.where(
          ({ fieldGroup, selfVisible }) =>
            (selfVisible || asker.hasBeyondSelf("employee.read")) &&
            (!fieldGroup || asker.has(protectedGroups[fieldGroup].permission)),
        ),
        query,
      ),
  });
}
