import { Alert, Button, Checkbox, NativeSelect, Stack, Text, Textarea, TextInput } from "@mantine/core";
import IconEye from "@tabler/icons-react/icons/IconEye";
import { useQuery, useQueryClient } from "@tanstack/react-query";
import { useState } from "react";
import { useLeaveTypeName } from "../../attendance/leave-parts";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { EmployeeSearchSelect } from "../../client/kit/employee-search";
import { ErrorAlert } from "../../client/kit/error-alert";
import { FullRow } from "../../client/kit/full-row";
import { QueryView } from "../../client/kit/query-view";
import { useApproveNowReason } from "../../client/kit/reason";
import { ApproveNowReasonFields } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { salaryBases } from "../../contracts/letters";
import type { LetterRequestData } from "../../contracts/letters-bodies";
import { fileMyRequest, fileRequest } from "../requests-data";
import { checkLetter, copiesOf, dataOfLetter, emptyLetter, type LetterForm, showsSalary } from "./letter-form";
import classes from "./letters.module.css";
import { leaveForLetterQuery, previewLetterRequest, refreshLetters, useLetterTypes } from "./letters-data";

type LetterRequestDialogProps = {
  /** HR issues the letter at once; otherwise the user asks for it. */
  forHr: boolean;
  onClose: () => void;
};

export function LetterRequestDialog({ forHr, onClose }: LetterRequestDialogProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { range } = useFormat();
  const leaveTypeName = useLeaveTypeName();
  const cache = useQueryClient();
  const types = useLetterTypes();
  const reason = useApproveNowReason();

  const leaveOf = ({ employeeId }: LetterForm) => leaveForLetterQuery(forHr ? employeeId : null);
  const contextOf = (form: LetterForm) => ({
    forHr,
    type: types.data?.find(({ id }) => id === form.letterTypeId),
    offered: cache.getQueryData(leaveOf(form).queryKey) ?? [],
  });
  const send = useCommand({
    send: (form: LetterForm) => {
      const context = contextOf(form);
      const data = dataOfLetter(form, context);
      if (!forHr) return fileMyRequest("letter", data);
      const { salaryBasis, employeeId: subjectEmployeeId } = form;
      const fields = showsSalary(context.type) && { fields: { salaryBasis } };
      return fileRequest({ type: "letter", subjectEmployeeId, data }, { ...fields, ...reason.body });
    },
    refresh: refreshLetters,
    onDone: onClose,
  });
  const { values, set, field, box, submit } = useForm(
    emptyLetter,
    (form) => checkLetter(form, contextOf(form)),
    send.error,
    forHr ? reason : undefined,
  );
  const context = contextOf(values);
  const { type } = context;
  const leave = useQuery({
    ...leaveOf(values),
    enabled: type?.needsLeave === true && !(forHr && !values.employeeId),
  });

  return (
    <FormDialog
      title={t(forHr ? "letters.issue.title" : "letters.request.title")}
      columns={2}
      command={send}
      submitLabel={t(forHr ? "letters.issue.submit" : "letters.request.submit")}
      onSubmit={submit(send.run)}
      onClose={onClose}
    >
      {forHr && (
        <FullRow>
          <EmployeeSearchSelect
            label={t("letters.employee")}
            {...field("employeeId")}
            value={values.employeeId || null}
            onChange={(id) => set({ employeeId: id ?? "" })}
          />
        </FullRow>
      )}
      <QueryView query={types} loading="inline" isKept>
        {(known) => (
          <NativeSelect
            label={t("letters.request.type")}
            withAsterisk
            data={[
              { value: "", label: t("letters.request.pickType") },
              ...known
                .filter(({ active, employeeCanRequest }) => active && (forHr || employeeCanRequest))
                .map((one) => ({ value: one.id, label: nameOf(one) || one.code })),
            ]}
            {...field("letterTypeId")}
            onChange={({ currentTarget: { value: letterTypeId } }) => {
              const salaryBasis = known.find(({ id }) => id === letterTypeId)?.defaultSalaryBasis ?? "";
              set({ letterTypeId, salaryBasis });
            }}
          />
        )}
      </QueryView>
      <NativeSelect
        label={t("letters.request.language")}
        data={(["ar", "en"] as const).map((value) => ({ value, label: t(`letters.languages.${value}`) }))}
        {...field("language")}
      />
      {showsSalary(type) && (
        <FullRow>
          {forHr ? (
            <NativeSelect
              label={t("decisionFields.salaryBasis")}
              description={t("decisionFields.salaryBasisHint")}
              withAsterisk
              data={[
                ...(values.salaryBasis ? [] : [{ value: "", label: t("decisionFields.pick") }]),
                ...salaryBases.map((value) => ({ value, label: t(`decisionFields.bases.${value}`) })),
              ]}
              {...field("salaryBasis")}
            />
          ) : (
            <Text size="sm" c="dimmed">
              {t("letters.request.salaryNote")}
            </Text>
          )}
        </FullRow>
      )}
      {type?.needsLeave && (
        <FullRow>
          <NativeSelect
            label={t("letters.request.leave")}
            withAsterisk
            data={[
              { value: "", label: t("letters.request.pickLeave") },
              ...(leave.data ?? []).map(({ id, leaveTypeId, startDate, endDate }) => ({
                value: id,
                label: `${leaveTypeName(leaveTypeId)} · ${range(startDate, endDate)}`,
              })),
            ]}
            {...field("leaveRequestId")}
          />
          {leave.error && <ErrorAlert error={leave.error} />}
        </FullRow>
      )}
      <FullRow>
        <TextInput
          label={t("letters.request.addressee")}
          description={t("letters.request.addresseeHint")}
          maxLength={200}
          {...field("addressee")}
        />
      </FullRow>
      <FullRow>
        <Textarea label={t("letters.request.purpose")} rows={2} maxLength={500} {...field("purpose")} />
      </FullRow>
      <TextInput
        label={t("letters.request.copies")}
        inputMode="numeric"
        autoComplete="off"
        dir="ltr"
        {...field("copies")}
        onBlur={() => set({ copies: String(copiesOf(values)) })}
      />
      <FullRow>
        <Checkbox
          label={t("letters.request.stampedCopy")}
          description={t("letters.request.stampedCopyHint")}
          {...box("stampedCopy")}
        />
      </FullRow>
      {forHr ? (
        <ApproveNowReasonFields state={reason} />
      ) : (
        <FullRow>
          <Stack>
            <LetterPreview data={dataOfLetter(values, context)} />
            <Alert color="info">{t("letters.request.afterApproval")}</Alert>
          </Stack>
        </FullRow>
      )}
    </FormDialog>
  );
}

/** Shows the letter as it is asked for. It stays until another type is chosen. */
function LetterPreview({ data }: { data: LetterRequestData }) {
  const t = useT();
  const [shown, setShown] = useState<{ of: string; html: string } | null>(null);
  const preview = useCommand({
    send: previewLetterRequest,
    refresh: async () => {},
    onDone: ({ html }, { letterTypeId }: LetterRequestData) => setShown({ of: letterTypeId, html }),
  });
  return (
    <>
      <Button
        variant="light"
        style={{ alignSelf: "flex-start" }}
        leftSection={<IconEye size={18} />}
        disabled={!data.letterTypeId}
        loading={preview.pending}
        onClick={() => preview.run(data)}
      >
        {t("letters.request.preview")}
      </Button>
      {preview.error && <ErrorAlert error={preview.error} />}
      {shown?.of === data.letterTypeId && (
        <Stack gap="xs">
          <Text size="sm" c="dimmed">
            {t("letters.request.previewNote")}
          </Text>
          <iframe
            title={t("letters.request.previewTitle")}
            srcDoc={shown?.html}
            sandbox=""
            className={classes.preview}
          />
        </Stack>
      )}
    </>
  );
}
