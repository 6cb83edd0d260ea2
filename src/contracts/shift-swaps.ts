import type * as v from "valibot";
import { code, day, id, nullableId, nullableInstant, nullableText, record, stored } from "./values";

export const shiftSwapStatuses = [
  "requested",
  "colleague_accepted",
  "approved",
  "rejected",
  "declined",
  "cancelled",
] as const;

export const ShiftSwap = record({
  ...stored,
  requesterEmployeeId: id,
  requesterDate: day,
  colleagueEmployeeId: id,
  colleagueDate: day,
  status: code(shiftSwapStatuses),
  colleagueRespondedAt: nullableInstant,
  decidedBy: nullableId,
  decidedAt: nullableInstant,
  decisionNote: nullableText,
});
export type ShiftSwap = v.InferOutput<typeof ShiftSwap>;
