import { NativeSelect, Select, Switch, TextInput } from "@mantine/core";
import { DecimalField } from "../../client/kit/decimal-field";
import { FormSection } from "../../client/kit/form";
import { FullRow } from "../../client/kit/full-row";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { editableSettings } from "../../contracts/company-settings";
import { payrollApprovalStages } from "../../contracts/payroll-runs";
import type { MessageKey } from "../../messages/keys";
import { advanceKeys, isDayKey, type SettingKey, type SettingsErrors, type SettingsForm } from "./settings-form";

type SettingFieldProps = {
  name: SettingKey;
  form: SettingsForm;
  onChange: (change: Partial<SettingsForm>) => void;
  errorOf: (name: keyof SettingsErrors) => string | undefined;
};

const choices = {
  defaultLocale: { ar: "settings.language.ar", en: "settings.language.en" },
  defaultNumerals: { latn: "settings.numerals.latn", arab: "settings.numerals.arab" },
  defaultTheme: {
    light: "settings.colorMode.light",
    dark: "settings.colorMode.dark",
    system: "settings.colorMode.auto",
  },
  tone: { warm: "settings.company.tones.warm", formal: "settings.company.tones.formal" },
  loginMethods: {
    both: "settings.company.loginChoices.both",
    password: "settings.company.loginChoices.password",
    code: "settings.company.loginChoices.code",
  },
  timelineSelfDetail: {
    basic: "settings.company.timelineChoices.basic",
    full: "settings.company.timelineChoices.full",
  },
  payrollPolicyApprovals: {
    0: "settings.company.approvalChoices.0",
    1: "settings.company.approvalChoices.1",
    2: "settings.company.approvalChoices.2",
    3: "settings.company.approvalChoices.3",
  },
  payslipPublishOn: {
    locked: "settings.company.publishChoices.locked",
    paid: "settings.company.publishChoices.paid",
  },
} satisfies { [Name in SettingKey]?: Record<string, MessageKey> };
const isChoice = (name: SettingKey): name is keyof typeof choices => name in choices;

/** One setting, in the control that fits it. */
export function SettingField({ name, form, onChange, errorOf }: SettingFieldProps) {
  const t = useT();
  const { number } = useFormat();
  const hint = t.or(`settings.company.${name}Hint`, "", {
    example: number(0.4, { minimumFractionDigits: 2 }),
    percent: number(0.4, { style: "percent" }),
  });
  const texts = { label: t(`settings.company.${name}`), description: hint || undefined };

  if (name === "nameAr" || name === "nameEn")
    return (
      <TextInput
        {...texts}
        maxLength={200}
        dir={name === "nameEn" ? "ltr" : undefined}
        value={form[name]}
        onChange={(event) => onChange({ [name]: event.currentTarget.value })}
        error={errorOf(name)}
      />
    );
  if (name === "timezone")
    return (
      <Select
        {...texts}
        searchable
        allowDeselect={false}
        data={timeZonesWith(form.timezone)}
        value={form.timezone}
        onChange={(timezone) => timezone && onChange({ timezone })}
        error={errorOf(name)}
      />
    );
  if (isChoice(name))
    return (
      <NativeSelect
        {...texts}
        data={Object.entries(choices[name]).map(([value, label]) => ({ value, label: t(label) }))}
        value={String(form[name])}
        onChange={(event) => onChange({ [name]: event.currentTarget.value })}
      />
    );
  if (isDayKey(name)) {
    const { min, max } = editableSettings[name];
    const range = t("settings.company.days", { min: number(min), max: number(max) });
    return (
      <DecimalField
        {...texts}
        description={`${hint} ${range}`}
        inputMode="numeric"
        value={form[name]}
        onChange={(typed) => onChange({ [name]: typed })}
        error={errorOf(name)}
      />
    );
  }
  if (name === "payrollHealthNetChangeRate" || name === "payrollSummaryMinGroupSize")
    return (
      <DecimalField
        {...texts}
        value={form[name]}
        onChange={(typed) => onChange({ [name]: typed })}
        error={errorOf(name)}
      />
    );
  if (name === "payrollApprovalSteps") return <ApprovalSteps form={form} onChange={onChange} error={errorOf(name)} />;
  if (name === "advancePolicy")
    return (
      <FullRow>
        <FormSection title={texts.label} description={hint} columns={2}>
          {advanceKeys.map((key) => (
            <DecimalField
              key={key}
              label={t(`settings.company.advance.${key}`)}
              description={t(`settings.company.advance.${key}Hint`)}
              inputMode={key === "maxAmountBasicMultiple" ? "decimal" : "numeric"}
              value={form.advancePolicy[key]}
              onChange={(typed) => onChange({ advancePolicy: { ...form.advancePolicy, [key]: typed } })}
              error={errorOf(key)}
            />
          ))}
        </FormSection>
      </FullRow>
    );
  return (
    <FullRow>
      <Switch {...texts} checked={form[name]} onChange={(event) => onChange({ [name]: event.currentTarget.checked })} />
    </FullRow>
  );
}

/** Three places in order; each offers the stages that no other place has. */
function ApprovalSteps({ form, onChange, error }: Pick<SettingFieldProps, "form" | "onChange"> & { error?: string }) {
  const t = useT();
  const { number } = useFormat();
  const slots = form.payrollApprovalSteps;
  return (
    <FullRow>
      <FormSection
        title={t("settings.company.payrollApprovalSteps")}
        description={t("settings.company.payrollApprovalStepsHint")}
        columns={2}
      >
        {slots.map((chosen, slot) => (
          <NativeSelect
            // biome-ignore lint/suspicious/noArrayIndexKey: the place is what each of them is
            key={slot}
            label={t("settings.company.approvalSlot", { n: number(slot + 1) })}
            data={[
              ...(slot || !chosen ? [{ value: "", label: t("settings.company.approvalNone") }] : []),
              ...payrollApprovalStages
                .filter((stage) => stage === chosen || !slots.includes(stage))
                .map((stage) => ({ value: stage, label: t(`settings.company.approvalSteps.${stage}`) })),
            ]}
            value={chosen}
            onChange={({ currentTarget }) =>
              onChange({
                payrollApprovalSteps: slots.map((each, at) =>
                  at === slot ? (currentTarget.value as typeof each) : each,
                ),
              })
            }
            error={slot === 0 && error}
          />
        ))}
      </FormSection>
    </FullRow>
  );
}

const timeZones = Intl.supportedValuesOf("timeZone");
const timeZonesWith = (own: string) => (timeZones.includes(own) ? timeZones : [own, ...timeZones]);
