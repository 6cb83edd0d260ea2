/*
 * Shows the dialog for the payroll access of one role assignment. Saving sends the chosen level
 * whether access is new or already open, and a separate button takes it away. Both commands share
 * what follows them, and the dialog displays them as if they were one.
 */
import { Button, NativeSelect } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import type { UserRole } from "../../contracts/accounts";
import { payrollVisibilities } from "../../contracts/shared-lists";
import { refreshAdmin } from "../admin-data";
import { grantPayrollAccess, revokePayrollAccess } from "./users-data";

type PayrollAccessDialogProps = { assignment: UserRole; onClose: () => void };

/** Opens, changes or closes the gate without which a role's payroll permissions do nothing. */
export function PayrollAccessDialog({ assignment, onClose }: PayrollAccessDialogProps) {
  const t = useT();
  // Either command refreshes the admin data even when it fails, and closes the dialog once it is
  // done.
  const done = { refresh: refreshAdmin, refreshOnFailure: true, onDone: onClose };
  const grant = useCommand({
    send: ({ level }: { level: (typeof payrollVisibilities)[number] }) => grantPayrollAccess(assignment, level),
    ...done,
  });
  const revoke = useCommand({ send: () => revokePayrollAccess(assignment), ...done });
  // Starts at the present level, or at `totals` where none is set. The check finds no errors,
  // since the select offers nothing but valid levels.
  const { values, field, submit } = useForm({ level: assignment.payrollVisibility ?? "totals" }, () => ({}));
  // `FormDialog` takes a single command, so the error and the pending state of both are merged
  // into the grant's. Without this a failed revoke would show no error here. The revoke button
  // bypasses the form and appears only while access is open.
  return (
    <FormDialog
      title={t("admin.payroll.title")}
      intro={t("admin.payroll.intro")}
      command={{ ...grant, error: grant.error ?? revoke.error, pending: grant.pending || revoke.pending }}
      submitLabel={t("admin.payroll.save")}
      onSubmit={submit(grant.run)}
      onClose={onClose}
    >
      <NativeSelect
        label={t("admin.payroll.level")}
        description={t(`admin.payroll.explain.${values.level}`)}
        inputWrapperOrder={["label", "input", "description", "error"]}
        data={payrollVisibilities.map((value) => ({ value, label: t(`admin.payroll.visibility.${value}`) }))}
        {...field("level")}
      />
      {assignment.payrollAccess && (
        <Button
          variant="light"
          color="danger"
          loading={revoke.pending}
          style={{ justifySelf: "start" }}
          onClick={() => revoke.run()}
        >
          {t("admin.payroll.revoke")}
        </Button>
      )}
    </FormDialog>
  );
}
