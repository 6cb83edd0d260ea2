/*
 * Lists requests to trade shifts and offers on each the steps open to the current user. The
 * section loads the swaps and remembers which one is being rejected, since that needs a dialog.
 * Each row works out its actions from the swap's status and the user's part in it, and sends
 * accept, decline, cancel or approve itself. A swap goes from requested through colleague_accepted
 * to a decision.
 */
import IconArrowsExchange from "@tabler/icons-react/icons/IconArrowsExchange";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { type RowAction, RowActions } from "../../client/kit/actions-menu";
import { ErrorAlert } from "../../client/kit/error-alert";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { Section } from "../../client/kit/page";
import { QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { isolate, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Me } from "../../contracts/me";
import type { ShiftSwap } from "../../contracts/shift-swaps";
import type { OrgNames } from "../../employees/org-data";
import { decideShiftSwap, refreshRosters, respondToShiftSwap, type SwapAnswer, shiftSwapsQuery } from "./roster-data";

/**
 * Loaded on first use, as only those who reject a swap need it.
 */
const RejectSwapDialog = lazyDialog(() => import("./reject-swap-dialog"), "RejectSwapDialog");

/**
 * Keyed by the status type, so a status added to the contract fails to compile until it has a tone
 * here.
 */
const tones: Record<ShiftSwap["status"], Tone> = {
  requested: "warning",
  colleague_accepted: "info",
  approved: "success",
  rejected: "danger",
  declined: "neutral",
  cancelled: "neutral",
};

type ShiftSwapsSectionProps = { me: Me; names: OrgNames };

/** What people have asked each other for. Without any, there is nothing to say. */
export function ShiftSwapsSection({ me, names }: ShiftSwapsSectionProps) {
  const t = useT();
  const swaps = useQuery(shiftSwapsQuery);
  // Holds the swap whose rejection is being confirmed; null means that no dialog is open.
  const [rejected, reject] = useState<ShiftSwap | null>(null);
  const title = t("roster.swaps.title");
  // Hides the section while loading as well as when the list is empty. An error still gets
  // through, so that QueryView can report it.
  if (!swaps.isError && !swaps.data?.length) return null;
  return (
    <Section title={title}>
      <QueryView query={swaps} isKept>
        {(list) => (
          <RowList label={title}>
            {list.map((swap) => (
              <ShiftSwapRow
                key={swap.id}
                swap={swap}
                employeeId={me.user.employeeId}
                names={names}
                onReject={() => reject(swap)}
              />
            ))}
          </RowList>
        )}
      </QueryView>
      {rejected && <RejectSwapDialog swap={rejected} onClose={() => reject(null)} />}
    </Section>
  );
}

/**
 * One swap as seen by one user. Each row has its own command, so a pending or failed answer shows
 * on that row alone.
 */
type ShiftSwapRowProps = {
  swap: ShiftSwap;
  /** The user's own. */
  employeeId: string | null;
  names: OrgNames;
  /**
   * Rejecting is left to the section, which opens the dialog; the other answers are sent from the
   * row.
   */
  onReject: () => void;
};

function ShiftSwapRow({ swap, employeeId, names, onReject }: ShiftSwapRowProps) {
  const t = useT();
  const { weekday } = useFormat();
  const { status, requesterEmployeeId, colleagueEmployeeId, decisionNote } = swap;
  // Approval goes to a different call from the answers of the two parties. A failure refreshes
  // too, because the other side may have moved the swap on, and the row should then offer what is
  // still possible.
  const move = useCommand({
    send: (answer: SwapAnswer | "approve") =>
      answer === "approve" ? decideShiftSwap(swap, { decision: answer }) : respondToShiftSwap(swap, answer),
    refresh: refreshRosters,
    refreshOnFailure: true,
  });
  // Names may be written in either direction. Isolating them keeps the dates and brackets around
  // them in place, and an unknown person gets a general word.
  const nameOf = (id: string) => isolate(names.person(id) ?? t("attendance.someone"));
  const line = t("roster.swaps.line", {
    a: nameOf(requesterEmployeeId),
    aDate: weekday(swap.requesterDate),
    b: nameOf(colleagueEmployeeId),
    bDate: weekday(swap.colleagueDate),
  });

  const button = (answer: "accept" | "approve"): RowAction => ({
    label: t(`roster.swaps.${answer}`),
    buttonName: t(`roster.swaps.${answer}`),
    variant: "light",
    pending: move.pending,
    onClick: () => move.run(answer),
  });
  const isColleague = employeeId === colleagueEmployeeId;
  // A user without an employee id matches neither side and so counts as an outsider, who may
  // decide but not cancel.
  const isParty = isColleague || employeeId === requesterEmployeeId;
  const isOpen = status === "requested" || status === "colleague_accepted";
  // Take a swap that A asks of B. While it is requested, B can accept or decline, A can cancel,
  // and others can do nothing. Once B has accepted, A and B can both cancel and anybody else shown
  // the swap can approve or reject. In the closed statuses the list is empty.
  const actions = (): RowAction[] => {
    if (isColleague && status === "requested")
      return [button("accept"), { label: t("roster.swaps.decline"), onClick: () => move.run("decline") }];
    // Excluding both parties keeps a manager from being offered the decision on their own trade.
    if (!isParty && status === "colleague_accepted")
      return [button("approve"), { label: t("roster.swaps.reject"), danger: true, onClick: onReject }];
    return isParty && isOpen ? [{ label: t("roster.swaps.cancel"), onClick: () => move.run("cancel") }] : [];
  };
  return (
    <RowListItem
      leading={<IconArrowsExchange size={18} aria-hidden />}
      title={line}
      itemLabel={line}
      badges={<StatusBadge tone={tones[status]}>{t(`roster.swaps.status.${status}`)}</StatusBadge>}
      meta={decisionNote}
      actions={<RowActions actions={actions()} />}
    >
      {move.error ? <ErrorAlert error={move.error} /> : null}
    </RowListItem>
  );
}
