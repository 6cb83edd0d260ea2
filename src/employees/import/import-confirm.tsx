import { Checkbox, Stack, Text } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormGrid } from "../../client/kit/form";
import { Section } from "../../client/kit/page";
import { useReason } from "../../client/kit/reason";
import { ReasonFields } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ImportJob } from "../../contracts/employee-import";
import type { ConfirmImport } from "../../contracts/employee-import-bodies";
import { confirmImport, refreshImport } from "./import-data";

type ImportConfirmFormProps = { job: ImportJob; onMoved: (job: ImportJob) => void };

export function ImportConfirmForm({ job, onMoved }: ImportConfirmFormProps) {
  const t = useT();
  const { number } = useFormat();
  const { createCount, updateCount, warningCount, needsEffectiveDate } = job;
  const confirm = useCommand({
    send: async (body: ConfirmImport) => onMoved(await confirmImport(job, body)),
    refresh: refreshImport(job.id),
    refreshOnFailure: true, // somebody else may have confirmed or replaced it
  });
  const reason = useReason("import.employeeImport.confirmed");
  const { field, box, submit } = useForm(
    { acknowledgeWarnings: false, changesEffectiveFrom: "" },
    ({ acknowledgeWarnings, changesEffectiveFrom }) => ({
      acknowledgeWarnings: warningCount > 0 && !acknowledgeWarnings && "import.confirm.acknowledgeRequired",
      changesEffectiveFrom: needsEffectiveDate && !changesEffectiveFrom && "employees.form.required",
    }),
    confirm.error,
    reason,
  );
  const send = ({ changesEffectiveFrom }: { changesEffectiveFrom: string }) =>
    confirm.run({
      ...(warningCount > 0 && { acknowledgeWarnings: true }),
      ...(needsEffectiveDate && { changesEffectiveFrom }),
      ...reason.body,
    });
  return (
    <Section
      variant="card"
      title={t("import.confirm.title")}
      description={t("import.confirm.summary", { create: number(createCount), update: number(updateCount) })}
    >
      <ImportNewStructure job={job} />
      <FormGrid
        label={t("import.confirm.title")}
        command={confirm}
        submitLabel={t("import.confirm.button")}
        onSubmit={submit(send)}
      >
        {warningCount > 0 && (
          <Checkbox
            label={t("import.confirm.acknowledge", { count: number(warningCount) })}
            {...box("acknowledgeWarnings")}
          />
        )}
        {needsEffectiveDate && (
          <DateField
            label={t("import.confirm.effectiveFrom")}
            description={t("import.confirm.effectiveFromHint")}
            withAsterisk
            {...field("changesEffectiveFrom")}
          />
        )}
        <ReasonFields state={reason} />
      </FormGrid>
    </Section>
  );
}

/** The units that the file names and the company does not have yet. */
function ImportNewStructure({ job }: { job: ImportJob }) {
  const t = useT();
  const { number } = useFormat();
  const { branches, departments, jobTitles } = job.newStructure;
  const lists = [
    { kind: "branches", names: branches.map(({ name }) => name) },
    { kind: "departments", names: departments.map(({ name, branch }) => (branch ? `${name} (${branch})` : name)) },
    { kind: "jobTitles", names: jobTitles.map(({ name }) => name) },
  ] as const;
  const filled = lists.filter(({ names }) => names.length > 0);
  if (filled.length === 0) return null;
  return (
    <Stack gap={4}>
      <Text size="sm" fw={600}>
        {t("import.structure.title")}
      </Text>
      {filled.map(({ kind, names }) => (
        <Text key={kind} size="sm">
          <Text span inherit fw={500}>
            {t(`import.structure.${kind}`)} ({number(names.length)}):{" "}
          </Text>
          <bdi>{names.join("، ")}</bdi>
        </Text>
      ))}
    </Stack>
  );
}
