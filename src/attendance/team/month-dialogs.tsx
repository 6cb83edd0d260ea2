/*
 * Asks before a month is closed or reopened, then sends the command. Closing begins with a plain
 * question, or with a form that demands a reason and forces the close when blockers are known or
 * the server reports them. Each command gets refreshAttendance for rereading the data and the
 * caller's onClose for when it is done.
 */
import { Alert } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { isApiError } from "../../client/api/errors";
import { ConfirmDialog, FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { useReason } from "../../client/kit/reason";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import { refreshAttendance } from "../attendance-data";
import { closeAttendanceMonth, reopenAttendanceMonth } from "../attendance-months-data";
import { AttendanceReasonFields, useAttendanceReason } from "../attendance-reason";

type MonthDialogProps = { target: { legalEntityId: string; month: string }; onClose: () => void };

/** Closes a complete month after a question, and one with gaps only with a reason. */
export function CloseMonthDialog({ isBlocked, ...props }: MonthDialogProps & { isBlocked: boolean }) {
  const t = useT();
  const { target, onClose } = props;
  // useState takes the prop on the first render only, so newly read counts cannot swap the
  // question for the form, or the reverse, halfway through.
  const [wasBlocked] = useState(isBlocked); // while it is being closed the month is read again
  // Only this command also refreshes after a failure: a refusal because of blockers means that the
  // counts on the page were old or not yet loaded.
  const close = useCommand({
    send: () => closeAttendanceMonth(target),
    refresh: refreshAttendance,
    refreshOnFailure: true,
    onDone: onClose,
  });
  // Placed after the hooks, which must run on each render. ForceCloseDialog has a command of its
  // own, so the refusal that led there does not appear in it as an error.
  if (wasBlocked || isApiError(close.error, "ATTENDANCE_MONTH_HAS_BLOCKERS")) return <ForceCloseDialog {...props} />;
  return (
    <ConfirmDialog
      title={t("attendance.monthPage.close")}
      confirmLabel={t("attendance.monthPage.closeYes")}
      command={close}
      onConfirm={close.run}
      onClose={onClose}
    >
      {t("attendance.monthPage.closeConfirm")}
    </ConfirmDialog>
  );
}

function ForceCloseDialog({ target, onClose }: MonthDialogProps) {
  const t = useT();
  const reason = useAttendanceReason("attendance.month.closed");
  const close = useCommand({
    // The same request as the plain close, with force and the reason added.
    send: (why: ReasonInput) => closeAttendanceMonth({ ...target, force: true, ...why }),
    refresh: refreshAttendance,
    onDone: onClose,
  });
  // The check must come before the run: when it fails, && stops there, nothing is sent and the
  // dialog stays open.
  return (
    <FormDialog
      title={t("attendance.monthPage.blockedTitle")}
      command={close}
      danger
      submitLabel={t("attendance.monthPage.forceYes")}
      onSubmit={() => reason.check() && close.run(reason.body)}
      onClose={onClose}
    >
      <FullRow>
        <Alert color="warning">{t("attendance.monthPage.forceHint")}</Alert>
      </FullRow>
      <AttendanceReasonFields state={reason} required />
    </FormDialog>
  );
}

export function ReopenMonthDialog({ target, onClose }: MonthDialogProps) {
  const t = useT();
  // This state comes from a different hook than the one for a forced close, yet
  // AttendanceReasonFields shows both, so the two hooks must keep returning a shape it accepts.
  const reason = useReason("attendance.month.reopened");
  const reopen = useCommand({
    send: (why: ReasonInput) => reopenAttendanceMonth({ ...target, ...why }),
    refresh: refreshAttendance,
    onDone: onClose,
  });
  return (
    <FormDialog
      title={t("attendance.monthPage.reopen")}
      intro={t("attendance.monthPage.reopenConfirm")}
      command={reopen}
      submitLabel={t("attendance.monthPage.reopenYes")}
      onSubmit={() => reason.check() && reopen.run(reason.body)}
      onClose={onClose}
    >
      <AttendanceReasonFields state={reason} required />
    </FormDialog>
  );
}
