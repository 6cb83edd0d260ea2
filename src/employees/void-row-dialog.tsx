import { useCommand } from "../client/api/command";
import { ReasonDialog } from "../client/kit/reason-fields";
import { useT } from "../client/prefs/translate";
import type { AuditedAction } from "../contracts/audited-actions";
import type { ReasonInput } from "../contracts/body";
import { refreshEmployee } from "./employees-data";

type VoidRowDialogProps = {
  employeeId: string;
  action: AuditedAction;
  send: (reason: ReasonInput) => Promise<unknown>;
  onClose: () => void;
};

/** Takes back a row of an employee's file that was entered by mistake. */
export function VoidRowDialog({ employeeId, action, send, onClose }: VoidRowDialogProps) {
  const t = useT();
  const command = useCommand({ send, refresh: refreshEmployee(employeeId), onDone: onClose });
  return (
    <ReasonDialog
      action={action}
      title={t("employees.assignments.void")}
      intro={t("employees.assignments.voidHint")}
      submitLabel={t("employees.assignments.voidYes")}
      danger
      command={command}
      onSubmit={command.run}
      onClose={onClose}
    />
  );
}
