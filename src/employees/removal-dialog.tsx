import type { QueryClient } from "@tanstack/react-query";
import { useCommand } from "../client/api/command";
import { ConfirmDialog } from "../client/kit/dialogs";
import { useT } from "../client/prefs/translate";

type RemovalDialogProps = {
  title: string;
  /** Where the answer says more than the title. */
  confirmLabel?: string;
  question: string;
  send: () => Promise<unknown>;
  refresh: (cache: QueryClient) => Promise<void>;
  onClose: () => void;
};

/** Takes something out of its list, after a question. */
export function RemovalDialog({ title, confirmLabel = title, question, send, refresh, onClose }: RemovalDialogProps) {
  const t = useT();
  const remove = useCommand({ send, refresh, onDone: onClose });
  return (
    <ConfirmDialog
      title={title}
      confirmLabel={confirmLabel}
      cancelLabel={t("org.archive.no")}
      danger
      command={remove}
      onConfirm={remove.run}
      onClose={onClose}
    >
      {question}
    </ConfirmDialog>
  );
}
