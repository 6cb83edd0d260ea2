import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { ConfirmDialog, FormDialog } from "../../client/kit/dialogs";
import { useReason } from "../../client/kit/reason";
import { ReasonDialog, ReasonFields } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { localIsoDate } from "../../client/prefs/days";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import type { Employee } from "../../contracts/employees";
import { archiveEmployee, refreshEmployee, restoreEmployee } from "../employees-data";
import { useEmployeePhoto } from "./employee-photo";

type FileDialogProps = { employee: Employee; onClose: () => void };

export function ArchiveDialog({ employee, onClose }: FileDialogProps) {
  const t = useT();
  const { id, version } = employee;
  const name = useLocalizedName()(employee);
  const reason = useReason("employees.employee.archived");
  const archive = useCommand({
    send: ({ endDate }: { endDate: string }) => archiveEmployee(id, { endDate, ...reason.body }, version),
    refresh: refreshEmployee(id),
    onDone: onClose,
  });
  const { field, submit } = useForm(
    { endDate: localIsoDate() },
    ({ endDate }) => ({ endDate: !endDate && "employees.form.required" }),
    archive.error,
    reason,
  );
  return (
    <FormDialog
      title={t("employees.archive.title")}
      intro={t("employees.archive.confirm", { name })}
      submitLabel={t("employees.archive.yes")}
      danger
      command={archive}
      onSubmit={submit(archive.run)}
      onClose={onClose}
    >
      <DateField
        label={t("employees.fields.endDate")}
        description={t("employees.archive.endDateHint")}
        withAsterisk
        {...field("endDate")}
      />
      <ReasonFields state={reason} />
    </FormDialog>
  );
}

export function RestoreDialog({ employee, onClose }: FileDialogProps) {
  const t = useT();
  const { id, version } = employee;
  const restore = useCommand({
    send: (reason: ReasonInput) => restoreEmployee(id, reason, version),
    refresh: refreshEmployee(id),
    onDone: onClose,
  });
  return (
    <ReasonDialog
      action="employees.employee.restored"
      title={t("employees.restore.title")}
      intro={t("employees.restore.confirm", { name: useLocalizedName()(employee) })}
      submitLabel={t("employees.restore.yes")}
      command={restore}
      onSubmit={restore.run}
      onClose={onClose}
    />
  );
}

export function RemovePhotoDialog({ employee, onClose }: FileDialogProps) {
  const t = useT();
  const photo = useEmployeePhoto(employee, onClose);
  return (
    <ConfirmDialog
      title={t("employees.photo.remove")}
      confirmLabel={t("employees.photo.removeYes")}
      cancelLabel={t("org.archive.no")}
      danger
      command={photo}
      onConfirm={() => photo.run(null)}
      onClose={onClose}
    >
      {t("employees.photo.removeConfirm")}
    </ConfirmDialog>
  );
}
