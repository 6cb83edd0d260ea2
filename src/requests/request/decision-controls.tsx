import { Input, NativeSelect, SegmentedControl, Text } from "@mantine/core";
import { DateField } from "../../client/kit/date-field";
import { FormSection } from "../../client/kit/form";
import type { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import type { RequestType } from "../../contracts/request-types";
import { disbursementMethods } from "../../contracts/shared-lists";
import type { FreeObject } from "../free-json";
import { type DecisionForm, salaryBasesIn } from "./decision-fields";

type DecisionControlsProps = {
  type: RequestType;
  specific: FreeObject;
  form: ReturnType<typeof useForm<DecisionForm>>;
};

/** The fields that an approval of this type wants to be filled in. */
export function DecisionControls({ type, specific, form: { values, field } }: DecisionControlsProps) {
  const t = useT();
  if (type === "disciplinary_action")
    return (
      <Text size="sm" c="dimmed">
        {t("decisionFields.asProposed")}
      </Text>
    );
  const nothingYet = { value: "", label: t("decisionFields.pick") };
  const bases = (salaryBasesIn(specific) ?? []).map((value) => ({
    value,
    label: t.or(`decisionFields.bases.${value}`, value),
  }));
  return (
    <FormSection title={t("decisionFields.title")} columns={2}>
      {type === "letter" && (
        <NativeSelect
          label={t("decisionFields.salaryBasis")}
          description={t("decisionFields.salaryBasisHint")}
          withAsterisk
          data={values.salaryBasis ? bases : [nothingYet, ...bases]}
          {...field("salaryBasis")}
        />
      )}
      {type === "advance" && (
        <>
          <Input.Wrapper label={t("decisionFields.disbursementMethod")} withAsterisk labelElement="div">
            <SegmentedControl
              fullWidth
              aria-label={t("decisionFields.disbursementMethod")}
              data={disbursementMethods.map((value) => ({ value, label: t(`decisionFields.methods.${value}`) }))}
              value={values.disbursementMethod}
              onChange={field("disbursementMethod").onChange}
            />
          </Input.Wrapper>
          <DateField label={t("decisionFields.disbursedOn")} withAsterisk {...field("disbursedOn")} />
        </>
      )}
      {type === "resignation" && (
        <DateField label={t("decisionFields.lastWorkingDay")} withAsterisk {...field("lastWorkingDay")} />
      )}
      {type === "disciplinary_appeal" && (
        <NativeSelect
          label={t("decisionFields.outcome")}
          withAsterisk
          data={[
            nothingYet,
            { value: "upheld", label: t("decisionFields.outcomes.upheld") },
            { value: "overturned", label: t("decisionFields.outcomes.overturned") },
          ]}
          {...field("outcome")}
        />
      )}
    </FormSection>
  );
}
