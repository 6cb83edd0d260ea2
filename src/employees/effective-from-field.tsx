import { DateField } from "../client/kit/date-field";
import { useT } from "../client/prefs/translate";

type EffectiveFromFieldProps = { value: string; onChange: (day: string) => void; error?: string };

/** From which day on a change holds: `<EffectiveFromField {...field("effectiveFrom")} />`. */
export function EffectiveFromField(field: EffectiveFromFieldProps) {
  const t = useT();
  return (
    <DateField
      label={t("employees.fields.effectiveFrom")}
      description={t("employees.form.effectiveHint")}
      withAsterisk
      {...field}
    />
  );
}
