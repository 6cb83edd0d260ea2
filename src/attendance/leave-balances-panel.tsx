import { Alert, Stack } from "@mantine/core";
import IconAdjustments from "@tabler/icons-react/icons/IconAdjustments";
import IconHelpCircle from "@tabler/icons-react/icons/IconHelpCircle";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { RowActions } from "../client/kit/actions-menu";
import { lazyDialog } from "../client/kit/lazy-dialog";
import { Section } from "../client/kit/page";
import { EmptyState, QueryView } from "../client/kit/query-view";
import { RowList, RowListItem } from "../client/kit/row-list";
import { StatusBadge } from "../client/kit/status-badge";
import { useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import type { LeaveAvailability } from "../contracts/leave-balances";
import type { LeaveType } from "../contracts/leave-types";
import classes from "./leave.module.css";
import { AvailabilityHint, availableLabels } from "./leave-availability";
import { leaveBalancesQuery, useLeaveTypes } from "./leave-data";
import { LeaveErrorAlert, useLeaveTypeName } from "./leave-parts";

const ExplanationDialog = lazyDialog(() => import("./leave-explanation-dialog"), "LeaveBalanceExplanationDialog");
const AdjustDialog = lazyDialog(() => import("./leave-adjust-dialog"), "LeaveBalanceAdjustDialog");

type LeaveBalancesPanelProps = {
  /** Null for the user's own. */
  employeeId: string | null;
  canAdjust?: boolean;
};

/** What an employee has of each kind of leave, and where it comes from. */
export function LeaveBalancesPanel({ employeeId, canAdjust = false }: LeaveBalancesPanelProps) {
  const t = useT();
  const types = useLeaveTypes();
  const balances = useQuery(leaveBalancesQuery(employeeId));
  const [explained, explain] = useState<LeaveType | null>(null);
  const [adjusted, adjust] = useState<LeaveType | null>(null);
  return (
    <Section title={t("leave.balances.title")}>
      <QueryView query={types} isKept>
        {(known) => (
          <QueryView query={balances} isKept Failure={LeaveErrorAlert}>
            {({ trackingStarted, data }) =>
              trackingStarted ? (
                <Balances
                  balances={data}
                  types={known}
                  onExplain={explain}
                  onAdjust={canAdjust && employeeId ? adjust : undefined}
                />
              ) : (
                <Alert color="info" title={t("leave.balances.notStartedTitle")}>
                  {t("leave.balances.notStarted")}
                </Alert>
              )
            }
          </QueryView>
        )}
      </QueryView>
      {explained && <ExplanationDialog employeeId={employeeId} type={explained} onClose={() => explain(null)} />}
      {adjusted && employeeId && <AdjustDialog employeeId={employeeId} type={adjusted} onClose={() => adjust(null)} />}
    </Section>
  );
}

type BalancesProps = {
  balances: LeaveAvailability[];
  types: LeaveType[];
  onExplain: (type: LeaveType) => void;
  onAdjust?: (type: LeaveType) => void;
};

function Balances({ balances, types, onExplain, onAdjust }: BalancesProps) {
  const t = useT();
  const { decimal } = useFormat();
  const typeName = useLeaveTypeName();
  if (balances.length === 0)
    return <EmptyState compact card title={t("leave.balances.none")} description={t("leave.balances.noneHint")} />;

  const actionsFor = (type: LeaveType, name: string) => [
    {
      label: t("leave.balances.why"),
      buttonName: t("leave.balances.whyOf", { type: name }),
      icon: <IconHelpCircle size={16} />,
      onClick: () => onExplain(type),
    },
    ...(onAdjust
      ? [{ label: t("leave.adjust.button"), icon: <IconAdjustments size={16} />, onClick: () => onAdjust(type) }]
      : []),
  ];
  return (
    <Stack gap="xs">
      <RowList label={t("leave.balances.title")}>
        {balances.map(({ leaveTypeId, balance, reserved, pending, available, booking }) => {
          const type = types.find(({ id }) => id === leaveTypeId);
          const name = typeName(leaveTypeId);
          const figures = { balance: decimal(balance), reserved: decimal(reserved), pending: decimal(pending) };
          return (
            <RowListItem
              key={leaveTypeId}
              itemLabel={name}
              title={name}
              badges={Number(available) < 0 && <StatusBadge tone="danger">{t("leave.balances.negative")}</StatusBadge>}
              meta={t("leave.balances.meta", figures)}
              actions={
                <>
                  <span className={classes.available}>
                    {t(availableLabels[booking])}: {decimal(available)}
                  </span>
                  {type && <RowActions actions={actionsFor(type, name)} />}
                </>
              }
            />
          );
        })}
      </RowList>
      <AvailabilityHint booking={balances.some(({ booking }) => booking === "year_end") ? "year_end" : "accrued"} />
    </Stack>
  );
}
