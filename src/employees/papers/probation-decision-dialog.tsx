import { Radio, Stack, Text } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { useReason } from "../../client/kit/reason";
import { ReasonFields } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import { type ProbationReview, probationDecisions } from "../../contracts/employment-contracts";
import { refreshEmployeeFile } from "../employees-data";
import { decideProbationReview } from "./papers-data";

type Decision = (typeof probationDecisions)[number];
type DecisionForm = { decision: Decision | ""; extendedTo: string };

export function ProbationDecisionDialog({ review, onClose }: { review: ProbationReview; onClose: () => void }) {
  const t = useT();
  const reason = useReason("documents.probationReview.decided");
  const decide = useCommand({
    send: ({ decision, extendedTo }: DecisionForm) =>
      decideProbationReview(review, {
        decision: decision as Decision, // checked: it is chosen
        ...(decision === "extended" && { extendedTo }),
        ...reason.body,
      }),
    refresh: refreshEmployeeFile(review.employeeId),
    onDone: onClose,
  });
  const { values, field, submit } = useForm<DecisionForm>(
    { decision: "", extendedTo: "" },
    ({ decision, extendedTo }) => ({
      decision: !decision && "employees.form.required",
      extendedTo: decision === "extended" && !extendedTo && "employees.form.required",
    }),
    decide.error,
    reason,
  );
  return (
    <FormDialog
      title={t("employees.probation.decideTitle")}
      submitLabel={t("employees.probation.decide")}
      command={decide}
      onSubmit={submit(decide.run)}
      onClose={onClose}
    >
      <Radio.Group label={t("employees.probation.decision")} withAsterisk {...field("decision")}>
        <Stack gap="xs" py="xs">
          {probationDecisions.map((value) => (
            <Radio key={value} value={value} label={t(`employees.probation.decisions.${value}`)} />
          ))}
        </Stack>
      </Radio.Group>
      {values.decision === "extended" && (
        <DateField label={t("employees.probation.extendedTo")} withAsterisk {...field("extendedTo")} />
      )}
      {values.decision === "not_confirmed" && (
        <Text size="sm" c="dimmed">
          {t("employees.probation.notConfirmedHint")}
        </Text>
      )}
      <ReasonFields state={reason} />
    </FormDialog>
  );
}
