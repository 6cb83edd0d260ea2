import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { CustomField } from "../../contracts/custom-fields";
import type { CustomFieldValue } from "../../contracts/employees";
import { isEmptyCustomValue } from "./custom-fields";

type Labelled = { labelAr: string | null; labelEn: string | null };

/** Names a field or one of its choices. */
export function useCustomFieldLabel() {
  const nameOf = useLocalizedName();
  return ({ labelAr, labelEn }: Labelled) => nameOf({ nameAr: labelAr, nameEn: labelEn });
}

/** A stored value in words. */
export function useCustomValueText() {
  const t = useT();
  const { date } = useFormat();
  const labelOf = useCustomFieldLabel();
  return ({ type, options }: CustomField, value: CustomFieldValue | null | undefined) => {
    if (value === null || value === undefined || isEmptyCustomValue(value)) return "";
    const choice = (chosen: string) => {
      const option = options?.find((each) => each.value === chosen);
      return (option && labelOf(option)) || chosen;
    };
    if (typeof value === "boolean") return t(value ? "employees.yes" : "employees.no");
    if (typeof value === "object") return value.map(choice).join("، ");
    if (type === "date") return date(value);
    return type === "select" ? choice(value) : value;
  };
}
