import { Checkbox, NativeSelect, Stack, TextInput } from "@mantine/core";
import { DateField } from "../../client/kit/date-field";
import { DecimalField } from "../../client/kit/decimal-field";
import { useT } from "../../client/prefs/translate";
import type { CustomField } from "../../contracts/custom-fields";
import type { CustomFieldValue } from "../../contracts/employees";
import { useCustomFieldLabel } from "./custom-field-texts";

type CustomFieldInputProps = {
  field: CustomField;
  value: CustomFieldValue | null | undefined;
  onChange: (value: CustomFieldValue) => void;
  error?: string;
};

/** Asks for a value of one of the company's own fields. What does not fit the field counts as none. */
export function CustomFieldInput({ field, value, onChange, error }: CustomFieldInputProps) {
  const t = useT();
  const labelOf = useCustomFieldLabel();
  const { type, required } = field;
  const options = (field.options ?? []).map((option) => ({
    value: option.value,
    label: labelOf(option) || option.value,
  }));
  const text = typeof value === "string" ? value : "";
  const looks = { label: labelOf(field), error, withAsterisk: required };

  if (type === "boolean")
    return (
      <Checkbox
        label={looks.label}
        error={error}
        aria-invalid={error ? true : undefined}
        checked={value === true}
        onChange={(event) => onChange(event.currentTarget.checked)}
      />
    );
  if (type === "multi_select")
    return (
      <Checkbox.Group {...looks} value={Array.isArray(value) ? value : []} onChange={onChange}>
        <Stack gap="xs" mt={4}>
          {options.map((option) => (
            <Checkbox key={option.value} {...option} />
          ))}
        </Stack>
      </Checkbox.Group>
    );
  if (type === "select")
    return (
      <NativeSelect
        {...looks}
        data={[{ value: "", label: t(required ? "employees.form.pick" : "employees.custom.none") }, ...options]}
        value={text}
        onChange={(event) => onChange(event.currentTarget.value)}
      />
    );
  if (type === "date") return <DateField {...looks} value={text} onChange={onChange} />;
  if (type === "number") return <DecimalField {...looks} value={text} onChange={onChange} />;
  return (
    <TextInput {...looks} maxLength={500} value={text} onChange={(event) => onChange(event.currentTarget.value)} />
  );
}
