import IconBan from "@tabler/icons-react/icons/IconBan";
import type { ReactNode } from "react";
import { useCommand } from "../client/api/command";
import { RowActionsMenu } from "../client/kit/actions-menu";
import { ReasonDialog } from "../client/kit/reason-fields";
import { RowListItem } from "../client/kit/row-list";
import { StatusBadge } from "../client/kit/status-badge";
import { useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import type { AuditedAction } from "../contracts/audited-actions";
import type { ReasonInput } from "../contracts/body";
import { refreshEmployee } from "./employees-data";

type DatedRow = { validFrom: string; validTo: string | null; voidedAt: string | null };

type DatedRowItemProps = {
  row: DatedRow;
  title: ReactNode;
  /** Stands after the time for which the row holds. */
  meta?: string | null;
  /** Only for who may, and for a row that can be. */
  onVoid: false | (() => void);
};

/** A row that held for a time, in a list of all that did. One entered by mistake stays there, struck through. */
export function DatedRowItem({ row, title, meta, onVoid }: DatedRowItemProps) {
  const t = useT();
  const { date } = useFormat();
  const { validFrom, validTo, voidedAt } = row;
  const period = validTo
    ? t("employees.assignments.between", { from: date(validFrom), to: date(validTo) })
    : t("employees.assignments.since", { date: date(validFrom) });
  return (
    <RowListItem
      title={voidedAt ? <s>{title}</s> : title}
      badges={voidedAt && <VoidedBadge />}
      meta={[period, meta].filter(Boolean).join(" · ")}
      actions={onVoid && !voidedAt && <VoidMenu onVoid={onVoid} />}
    />
  );
}

export const VoidedBadge = () => <StatusBadge tone="neutral">{useT()("employees.assignments.voided")}</StatusBadge>;

export const VoidMenu = ({ onVoid }: { onVoid: () => void }) => (
  <RowActionsMenu
    items={[
      { label: useT()("employees.assignments.void"), icon: <IconBan size={18} />, danger: true, onClick: onVoid },
    ]}
  />
);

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
