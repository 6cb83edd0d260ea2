/*
 * Asks for an optional note and rejects a shift swap with it. The command sends the decision with
 * the swap's version, refreshes the roster queries and closes the dialog when done.
 */
import { Textarea } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import type { ShiftSwap } from "../../contracts/shift-swaps";
import { decideShiftSwap, refreshRosters } from "./roster-data";

/**
 * Kept outside the component, so the form gets the same initial object on each render.
 */
const empty = { note: "" };

export function RejectSwapDialog({ swap, onClose }: { swap: ShiftSwap; onClose: () => void }) {
  const t = useT();
  // A note of nothing but spaces trims to an empty string, and spreading that adds no property, so
  // the body is then just the decision.
  const reject = useCommand({
    send: ({ note }: typeof empty) =>
      decideShiftSwap(swap, { decision: "reject", ...(note.trim() && { note: note.trim() }) }),
    refresh: refreshRosters,
    onDone: onClose,
  });
  // The note may stay empty, so the check reports no errors of its own.
  const { field, submit } = useForm(empty, () => ({}), reject.error);
  return (
    <FormDialog
      title={t("roster.swaps.reject")}
      danger
      command={reject}
      submitLabel={t("roster.swaps.rejectYes")}
      onSubmit={submit(reject.run)}
      onClose={onClose}
    >
      <Textarea label={t("roster.swaps.note")} rows={3} maxLength={500} {...field("note")} />
    </FormDialog>
  );
}
