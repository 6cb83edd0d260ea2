/*
 * Asks for confirmation before archiving and runs the call that the parent supplies, so one dialog
 * serves shifts and schedules alike.
 */
import { useCommand } from "../../client/api/command";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { useT } from "../../client/prefs/translate";
import { refreshAttendance } from "../attendance-data";

type ArchiveDialogProps = { name: string; archive: () => Promise<unknown>; onClose: () => void };

/** Takes a shift or schedule out of use. */
export function ArchiveDialog({ name, archive, onClose }: ArchiveDialogProps) {
  const t = useT();
  // Closing is tied to the command being done, so a failed attempt leaves the dialog open with the
  // command's error at hand.
  const command = useCommand({ send: archive, refresh: refreshAttendance, onDone: onClose });
  return (
    <ConfirmDialog
      title={t("attendance.archive")}
      danger
      command={command}
      confirmLabel={t("attendance.archiveYes")}
      onConfirm={command.run}
      onClose={onClose}
    >
      {t("attendance.archiveConfirm", { name })}
    </ConfirmDialog>
  );
}
