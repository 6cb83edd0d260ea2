import IconBan from "@tabler/icons-react/icons/IconBan";
import IconCertificate from "@tabler/icons-react/icons/IconCertificate";
import IconDownload from "@tabler/icons-react/icons/IconDownload";
import IconEye from "@tabler/icons-react/icons/IconEye";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { contractTemplatesQuery } from "../../admin/paper-lists-data";
import { path } from "../../client/api/path";
import { type RowAction, RowActions } from "../../client/kit/actions-menu";
import { DownloadError, useFileDownload } from "../../client/kit/file-download-button";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { RowListItem } from "../../client/kit/row-list";
import { StatusBadge } from "../../client/kit/status-badge";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Employee } from "../../contracts/employees";
import type { EmploymentContract } from "../../contracts/employment-contracts";
import { VoidRowDialog } from "../dated-rows";
import { ListSection } from "../list-section";
import { PartButton } from "../part-button";
import { ExpiryBadge } from "./expiry-badge";
import { employmentContractsQuery, voidEmploymentContract } from "./papers-data";

const NewContractDialog = lazyDialog(() => import("./new-contract-dialog"), "NewContractDialog");
const SignContractDialog = lazyDialog(() => import("./sign-contract-dialog"), "SignContractDialog");
const PrintDialog = lazyDialog(() => import("../print-dialog"), "PrintDialog");

type ContractAction = "print" | "sign" | "void";

type EmploymentContractsSectionProps = {
  employee: Employee;
  /** How long before a contract's end the company warns. */
  warningDays: number;
  canManage: boolean;
  canSign: boolean;
};

export function EmploymentContractsSection({ employee, ...rights }: EmploymentContractsSectionProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const contracts = useQuery(employmentContractsQuery(employee.id));
  const { data: templates = [] } = useQuery(contractTemplatesQuery);
  const [isAdding, setAdding] = useState(false);
  const [asked, setAsked] = useState<{ action: ContractAction; contract: EmploymentContract } | null>(null);
  const { canManage } = rights;
  usePreload(NewContractDialog, canManage);
  const templateNameOf = ({ templateId }: EmploymentContract) => {
    const template = templates.find(({ id }) => id === templateId);
    return template && (nameOf(template) || template.code);
  };
  const close = () => setAsked(null);
  return (
    <>
      <ListSection
        title={t("employees.contracts.title")}
        query={contracts}
        empty={{ title: t("employees.contracts.none"), description: t("employees.contracts.noneHint") }}
        action={
          canManage && (
            <PartButton Icon={IconPlus} onClick={() => setAdding(true)}>
              {t("employees.contracts.add")}
            </PartButton>
          )
        }
      >
        {(list) =>
          list.map((contract) => (
            <EmploymentContractRow
              key={contract.id}
              contract={contract}
              templateName={templateNameOf(contract)}
              {...rights}
              onAction={(action) => setAsked({ action, contract })}
            />
          ))
        }
      </ListSection>
      {isAdding && (
        <NewContractDialog
          employee={employee}
          templates={templates.filter(({ archivedAt }) => !archivedAt)}
          onClose={() => setAdding(false)}
        />
      )}
      {asked?.action === "print" && (
        <PrintDialog
          title={t("employees.contracts.renderTitle")}
          printLabel={t("employees.contracts.print")}
          path={path`/employment-contracts/${asked.contract.id}/render`}
          queryKey={["contract-render", asked.contract.id, asked.contract.version]}
          onClose={close}
        />
      )}
      {asked?.action === "sign" && <SignContractDialog contract={asked.contract} onClose={close} />}
      {asked?.action === "void" && (
        <VoidRowDialog
          employeeId={employee.id}
          action="documents.employmentContract.voided"
          texts={{
            title: t("employees.contracts.voidTitle"),
            intro: t("employees.contracts.voidIntro"),
            submitLabel: t("employees.contracts.void"),
          }}
          send={(reason) => voidEmploymentContract(asked.contract, reason)}
          onClose={close}
        />
      )}
    </>
  );
}

type EmploymentContractRowProps = Omit<EmploymentContractsSectionProps, "employee"> & {
  contract: EmploymentContract;
  templateName: string | undefined;
  onAction: (action: ContractAction) => void;
};

/** The likeliest step stands in the row itself. */
const withFirstInRow = (steps: (RowAction | false)[]) =>
  steps
    .filter((step) => step !== false)
    .map((step, place) => (place > 0 || step.danger ? step : { ...step, icon: undefined, buttonName: step.label }));

function EmploymentContractRow({ contract, templateName, warningDays, ...props }: EmploymentContractRowProps) {
  const { canManage, canSign, onAction } = props;
  const t = useT();
  const { date } = useFormat();
  const download = useFileDownload();
  const { contractType, startDate, endDate, probationEndDate, signedOn, signedFileId } = contract;
  const isVoided = contract.voidedAt !== null;
  const type = t(`employees.contracts.types.${contractType}`);

  const steps: (RowAction | false)[] = [
    canSign && !signedOn && { label: t("employees.contracts.sign"), variant: "light", onClick: () => onAction("sign") },
    contract.templateId !== null && {
      label: t("employees.contracts.render"),
      icon: <IconEye size={18} />,
      onClick: () => onAction("print"),
    },
    signedFileId !== null && {
      label: t("employees.contracts.signedCopy"),
      icon: <IconDownload size={18} />,
      pending: download.pending,
      onClick: () => download.run(signedFileId),
    },
    canManage && {
      label: t("employees.contracts.void"),
      icon: <IconBan size={18} />,
      danger: true,
      onClick: () => onAction("void"),
    },
  ];
  return (
    <RowListItem
      leading={<IconCertificate size={20} aria-hidden />}
      title={isVoided ? <s>{type}</s> : type}
      badges={
        isVoided ? (
          <StatusBadge tone="neutral">{t("employees.contracts.voided")}</StatusBadge>
        ) : (
          <>
            {signedOn ? (
              <StatusBadge tone="success">{t("employees.contracts.signedBadge", { date: date(signedOn) })}</StatusBadge>
            ) : (
              <StatusBadge tone="warning">{t("employees.contracts.unsigned")}</StatusBadge>
            )}
            {endDate && <ExpiryBadge expiresOn={endDate} warningDays={warningDays} />}
          </>
        )
      }
      meta={factLine(
        endDate
          ? t("employees.contracts.period", { from: date(startDate), to: date(endDate) })
          : t("employees.contracts.from", { from: date(startDate) }),
        probationEndDate && t("employees.contracts.probationUntil", { date: date(probationEndDate) }),
        templateName && t("employees.contracts.fromTemplate", { name: templateName }),
      )}
      actions={!isVoided && <RowActions actions={withFirstInRow(steps)} />}
    >
      {download.error && <DownloadError download={download} />}
    </RowListItem>
  );
}
