/*
 * Collects what a decision still needs: a note for a rejection, or an approved quantity and a note
 * for a partial approval. The form's check holds the quantity to the computed maximum, then send
 * builds the body and the command passes it to the caller's decide function.
 */
import { Textarea } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { DecimalField } from "../../client/kit/decimal-field";
import { FormDialog } from "../../client/kit/dialogs";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import type { DecideOvertime } from "../../contracts/overtime-bodies";
import { refreshAttendance } from "../attendance-data";

type DecisionDialogProps = {
  mode: "reject" | "partial";
  /** What was computed: no more can be approved. */
  maxQuantity?: string;
  decide: (body: DecideOvertime) => Promise<unknown>;
  onClose: () => void;
};

export function DecisionDialog({ mode, maxQuantity = "", decide, onClose }: DecisionDialogProps) {
  const t = useT();
  const isPartial = mode === "partial";
  const decision = useCommand({ send: decide, refresh: refreshAttendance, onDone: onClose });
  // When rejecting, the check yields false whatever the quantity holds: that field is not
  // rendered, so nobody could see or mend an error on it.
  const { field, submit } = useForm(
    { approvedQuantity: maxQuantity, note: "" },
    ({ approvedQuantity }) => ({
      approvedQuantity:
        isPartial && !isQuantityUpTo(maxQuantity, approvedQuantity) && "attendance.requests.quantityError",
    }),
    decision.error,
  );
  // Spreading false adds nothing, so a rejection carries no quantity, and a note of mere spaces is
  // left out of the body.
  const send = submit(({ approvedQuantity, note }) =>
    decision.run({
      decision: isPartial ? "approve" : "reject",
      ...(isPartial && { approvedQuantity }),
      ...(note.trim() && { note: note.trim() }),
    }),
  );
  return (
    <FormDialog
      title={t(`attendance.requests.${mode}`)}
      command={decision}
      submitLabel={t(isPartial ? "attendance.requests.approve" : "attendance.requests.rejectYes")}
      danger={!isPartial}
      onSubmit={send}
      onClose={onClose}
    >
      {isPartial && (
        <DecimalField label={t("attendance.requests.quantity")} withAsterisk {...field("approvedQuantity")} />
      )}
      <Textarea
        label={t("attendance.requests.note")}
        description={t("attendance.reason.noHealth")}
        rows={2}
        maxLength={500}
        {...field("note")}
      />
    </FormDialog>
  );
}

/**
 * The pattern comes first, because Number would also take blanks, signs and exponents. With a
 * maximum of "2.5", "2.50" passes, "2.51" is too much and "2,5" fails the pattern.
 */
const isQuantityUpTo = (most: string, text: string) =>
  /^\d{1,4}(\.\d{1,4})?$/.test(text) && Number(text) <= Number(most);
