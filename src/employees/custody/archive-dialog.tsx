import type { QueryClient } from "@tanstack/react-query";
import { useCommand } from "../../client/api/command";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { useT } from "../../client/prefs/translate";

type ArchiveDialogProps = {
  question: string;
  send: () => Promise<unknown>;
  refresh: (cache: QueryClient) => Promise<void>;
  onClose: () => void;
};

/** Takes something out of the catalogue. */
export function ArchiveDialog({ question, send, refresh, onClose }: ArchiveDialogProps) {
  const t = useT();
  const archive = useCommand({ send, refresh, onDone: onClose });
  return (
    <ConfirmDialog
      title={t("docSettings.archive")}
      confirmLabel={t("docSettings.archive")}
      cancelLabel={t("org.archive.no")}
      danger
      command={archive}
      onConfirm={archive.run}
      onClose={onClose}
    >
      {question}
    </ConfirmDialog>
  );
}
