import { Checkbox, NativeSelect, Textarea } from "@mantine/core";
import { useCommand } from "../client/api/command";
import { uploadFile } from "../client/api/files";
import { DateField } from "../client/kit/date-field";
import { FormDialog } from "../client/kit/dialogs";
import { FileField } from "../client/kit/file-field";
import { FullRow } from "../client/kit/full-row";
import { QueryView } from "../client/kit/query-view";
import { TimeField } from "../client/kit/time-field";
import { useForm } from "../client/kit/use-form";
import { useT } from "../client/prefs/translate";
import { refreshLeave, useLeaveTypes } from "./leave-data";
import {
  bodyOfLeave,
  checkLeave,
  countedPart,
  emptyLeave,
  isAboutHealth,
  isHourly,
  type LeaveForm,
} from "./leave-form";
import { useLeaveTypeName } from "./leave-parts";
import { LeavePreviewPanel } from "./leave-preview-panel";
import { submitLeaveRequest } from "./leave-requests-data";

type LeaveRequestDialogProps = {
  employeeId: string;
  /** It is the user's own leave. */
  mine: boolean;
  canAttach: boolean;
  onClose: () => void;
};

/** Asks for leave: for oneself, or for an employee. */
export function LeaveRequestDialog({ employeeId, mine, canAttach, onClose }: LeaveRequestDialogProps) {
  const t = useT();
  const types = useLeaveTypes();
  const typeName = useLeaveTypeName();
  const typeOf = ({ leaveTypeId }: LeaveForm) => types.data?.find(({ id }) => id === leaveTypeId);

  const request = useCommand({
    send: async (form: LeaveForm) => {
      const { file } = form;
      const attached = file && { attachmentFileIds: [(await uploadFile(file, file.name, "leave_attachment")).id] };
      return submitLeaveRequest(mine ? null : employeeId, { ...bodyOfLeave(form, typeOf(form)), ...attached });
    },
    refresh: refreshLeave,
    onDone: onClose,
  });
  const check = (form: LeaveForm) => checkLeave(form, typeOf(form));
  const { values, set, field, box, submit } = useForm(emptyLeave, check, request.error);
  const type = typeOf(values);
  const isComplete = !Object.values(check(values)).some(Boolean);

  const firstDay = (
    <DateField
      label={t(isHourly(type) ? "leave.request.day" : "leave.request.from")}
      withAsterisk
      {...field("startDate")}
      onChange={(startDate) => set({ startDate, endDate: values.endDate < startDate ? startDate : values.endDate })}
    />
  );
  return (
    <FormDialog
      title={t("leave.request.title")}
      columns={isHourly(type) ? 3 : 2}
      command={request}
      submitLabel={t("leave.request.submit")}
      onSubmit={submit(request.run)}
      onClose={onClose}
    >
      <FullRow>
        <QueryView query={types} loading="inline" isKept>
          {(known) => (
            <NativeSelect
              label={t("leave.request.type")}
              withAsterisk
              data={[
                { value: "", label: t("employees.form.pick") },
                ...known
                  .filter(({ active, archivedAt }) => active && !archivedAt)
                  .map(({ id }) => ({ value: id, label: typeName(id) })),
              ]}
              {...field("leaveTypeId")}
            />
          )}
        </QueryView>
      </FullRow>
      {isHourly(type) ? (
        <>
          {firstDay}
          <TimeField label={t("leave.request.fromTime")} withAsterisk minutesStep={15} {...field("startTime")} />
          <TimeField label={t("leave.request.toTime")} withAsterisk minutesStep={15} {...field("endTime")} />
        </>
      ) : (
        <>
          {firstDay}
          <DateField
            label={t("leave.request.to")}
            description={t("leave.request.toHint")}
            withAsterisk
            {...field("endDate")}
          />
        </>
      )}
      {isComplete && (
        <FullRow>
          <LeavePreviewPanel body={{ employeeId, ...countedPart(values, type) }} />
        </FullRow>
      )}
      <FullRow>
        <Textarea
          label={t("leave.request.note")}
          description={isAboutHealth(type) && t("leave.request.noteHint")}
          rows={2}
          maxLength={500}
          {...field("note")}
        />
      </FullRow>
      {canAttach && (
        <FullRow>
          <FileField
            label={t(isAboutHealth(type) ? "leave.request.attachmentHealth" : "leave.request.attachment")}
            description={t(isAboutHealth(type) ? "leave.request.attachmentHealthHint" : "leave.request.attachmentHint")}
            accept="application/pdf,image/jpeg,image/png"
            {...field("file")}
          />
        </FullRow>
      )}
      <FullRow>
        <Checkbox
          label={t("leave.request.showType")}
          description={t("leave.request.showTypeHint")}
          {...box("showTypeToColleagues")}
        />
      </FullRow>
    </FormDialog>
  );
}
