import * as v from "valibot";
import { overtimeKinds } from "./shared-lists";
import { code, day, decimal, id, nullableId, nullableInstant, nullableText, record, stored } from "./values";

export const overtimeStatuses = ["pending", "approved", "rejected"] as const;

export const Overtime = record({
  ...stored,
  employeeId: id,
  workDate: day,
  kind: code(overtimeKinds),
  origin: code(["computed", "manual"]),
  computedQuantity: decimal,
  status: code(overtimeStatuses),
  approvedQuantity: v.nullable(decimal),
  paidQuantity: decimal,
  decidedBy: nullableId,
  decidedAt: nullableInstant,
  decisionNote: nullableText,
});
export type Overtime = v.InferOutput<typeof Overtime>;
