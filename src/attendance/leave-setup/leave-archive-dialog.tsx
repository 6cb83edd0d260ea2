import { useCommand } from "../../client/api/command";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { useT } from "../../client/prefs/translate";
import { refreshLeave } from "../leave-data";

type LeaveArchiveDialogProps = {
  title: string;
  send: () => Promise<unknown>;
  onClose: () => void;
  children: string;
};

/** Takes a leave type or a holiday out of use. */
export function LeaveArchiveDialog({ send, onClose, ...dialog }: LeaveArchiveDialogProps) {
  const t = useT();
  const archive = useCommand({ send, refresh: refreshLeave, onDone: onClose });
  return (
    <ConfirmDialog
      danger
      command={archive}
      confirmLabel={t("leave.types.archiveYes")}
      onConfirm={archive.run}
      onClose={onClose}
      {...dialog}
    />
  );
}
