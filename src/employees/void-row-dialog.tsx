import { useCommand } from "../client/api/command";
import { ReasonDialog } from "../client/kit/reason-fields";
import { useT } from "../client/prefs/translate";
import type { AuditedAction } from "../contracts/audited-actions";
import type { ReasonInput } from "../contracts/body";
import { refreshEmployee } from "./employees-data";

type VoidRowDialogProps = {
  employeeId: string;
  action: AuditedAction;
  /** In place of what is said of a row. */
  texts?: { title: string; intro: string; submitLabel: string };
  send: (reason: ReasonInput) => Promise<unknown>;
  onClose: () => void;
};

/** Takes back something of an employee's file that was entered by mistake. */
export function VoidRowDialog({ employeeId, action, texts, send, onClose }: VoidRowDialogProps) {
  const t = useT();
  const command = useCommand({ send, refresh: refreshEmployee(employeeId), onDone: onClose });
  return (
    <ReasonDialog
      action={action}
      title={t("employees.assignments.void")}
      intro={t("employees.assignments.voidHint")}
      submitLabel={t("employees.assignments.voidYes")}
      {...texts}
      danger
      command={command}
      onSubmit={command.run}
      onClose={onClose}
    />
  );
}
