import { useCommand } from "../../client/api/command";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { useT } from "../../client/prefs/translate";
import type { AttendanceCorrection } from "../../contracts/attendance-corrections";
import { refreshAttendance } from "../attendance-data";
import { cancelMyCorrection } from "../my-attendance-data";

type CancelCorrectionDialogProps = { correction: AttendanceCorrection; onClose: () => void };

export function CancelCorrectionDialog({ correction, onClose }: CancelCorrectionDialogProps) {
  const t = useT();
  const cancel = useCommand({
    send: () => cancelMyCorrection(correction),
    refresh: refreshAttendance,
    onDone: onClose,
  });
  return (
    <ConfirmDialog
      title={t("attendance.correction.cancel")}
      confirmLabel={t("attendance.correction.cancel")}
      cancelLabel={t("attendance.keep")}
      danger
      command={cancel}
      onConfirm={cancel.run}
      onClose={onClose}
    >
      {t("attendance.correction.cancelConfirm")}
    </ConfirmDialog>
  );
}
