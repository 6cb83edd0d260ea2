import { useCommand } from "../../client/api/command";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Dependant } from "../../contracts/dependants";
import { refreshEmployeeFile } from "../employees-data";
import { removeDependent } from "./dependents-data";

export function RemoveDependentDialog({ dependent, onClose }: { dependent: Dependant; onClose: () => void }) {
  const t = useT();
  const name = useLocalizedName()(dependent);
  const remove = useCommand({
    send: () => removeDependent(dependent),
    refresh: refreshEmployeeFile(dependent.employeeId),
    onDone: onClose,
  });
  return (
    <ConfirmDialog
      title={t("employees.dependents.remove")}
      confirmLabel={t("employees.dependents.removeYes")}
      cancelLabel={t("org.archive.no")}
      danger
      command={remove}
      onConfirm={remove.run}
      onClose={onClose}
    >
      {t("employees.dependents.removeConfirm", { name })}
    </ConfirmDialog>
  );
}
