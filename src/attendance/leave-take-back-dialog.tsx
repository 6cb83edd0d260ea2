import { useCommand } from "../client/api/command";
import { ConfirmDialog } from "../client/kit/dialogs";
import { useT } from "../client/prefs/translate";
import type { LeaveRequest } from "../contracts/leave-requests";
import { refreshLeave } from "./leave-data";
import { actOnMyLeaveRequest } from "./leave-requests-data";

export type TakeBack = { request: LeaveRequest; action: "withdraw" | "cancel" };

/** Withdraws a request that waits, or cancels leave that has not begun. */
export function TakeBackLeaveDialog({ request, action, onClose }: TakeBack & { onClose: () => void }) {
  const t = useT();
  const takeBack = useCommand({
    send: () => actOnMyLeaveRequest(request, action),
    refresh: refreshLeave,
    onDone: onClose,
  });
  return (
    <ConfirmDialog
      title={t(`leave.mine.${action}Title`)}
      confirmLabel={t(`leave.mine.${action}`)}
      danger={action === "cancel"}
      command={takeBack}
      onConfirm={takeBack.run}
      onClose={onClose}
    >
      {t(`leave.mine.${action}Confirm`)}
    </ConfirmDialog>
  );
}
