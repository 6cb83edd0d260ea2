import { useCommand } from "../../client/api/command";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import type { EmploymentContract } from "../../contracts/employment-contracts";
import { refreshEmployeeFile } from "../employees-data";
import { voidEmploymentContract } from "./papers-data";

type VoidContractDialogProps = { contract: EmploymentContract; onClose: () => void };

export function VoidContractDialog({ contract, onClose }: VoidContractDialogProps) {
  const t = useT();
  const command = useCommand({
    send: (reason: ReasonInput) => voidEmploymentContract(contract, reason),
    refresh: refreshEmployeeFile(contract.employeeId),
    onDone: onClose,
  });
  return (
    <ReasonDialog
      action="documents.employmentContract.voided"
      title={t("employees.contracts.voidTitle")}
      intro={t("employees.contracts.voidIntro")}
      submitLabel={t("employees.contracts.void")}
      danger
      command={command}
      onSubmit={command.run}
      onClose={onClose}
    />
  );
}
