import { refreshLeave } from "../../attendance/leave-data";
import { actOnLeaveRequest } from "../../attendance/leave-requests-data";
import { useCommand } from "../../client/api/command";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import type { LeaveRequest } from "../../contracts/leave-requests";

/** Calls off leave that was approved; what of it was taken stays taken. */
export function LeaveRevokeDialog({ request, onClose }: { request: LeaveRequest; onClose: () => void }) {
  const t = useT();
  const revoke = useCommand({
    send: (reason: ReasonInput) => actOnLeaveRequest(request, "revoke", reason),
    refresh: refreshLeave,
    onDone: onClose,
  });
  return (
    <ReasonDialog
      action="leave.leaveRequest.revoked"
      labels={["leave"]}
      title={t("leave.revoke.title")}
      intro={t("leave.revoke.intro")}
      submitLabel={t("leave.revoke.submit")}
      danger
      command={revoke}
      onSubmit={revoke.run}
      onClose={onClose}
    />
  );
}
