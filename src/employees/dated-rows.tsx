import { Text } from "@mantine/core";
import IconBan from "@tabler/icons-react/icons/IconBan";
import type { ReactNode } from "react";
import { RowActionsMenu } from "../client/kit/actions-menu";
import { lazyDialog } from "../client/kit/lazy-dialog";
import { RowListItem } from "../client/kit/row-list";
import { StatusBadge } from "../client/kit/status-badge";
import { factLine, useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";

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
      title={
        voidedAt ? (
          <Text component="s" inherit c="dimmed" td="line-through">
            {title}
          </Text>
        ) : (
          title
        )
      }
      badges={voidedAt && <VoidedBadge />}
      meta={factLine(period, meta)}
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

export const VoidRowDialog = lazyDialog(() => import("./void-row-dialog"), "VoidRowDialog");
