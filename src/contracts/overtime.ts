import * as v from "valibot";
import { day, decimal, id, nullableId, nullableInstant, nullableText, record, stored } from "./values";

export const overtimeKinds = ["regular", "night", "holiday_hour", "rest_day", "holiday_day"] as const;
/** Counted in days, the others in hours. */
export const dayOvertimeKinds = ["rest_day", "holiday_day"] as const;
export const overtimeStatuses = ["pending", "approved", "rejected"] as const;

export const Overtime = record({
  ...stored,
  employeeId: id,
  workDate: day,
  kind: v.picklist(overtimeKinds),
  origin: v.picklist(["computed", "manual"]),
  computedQuantity: decimal,
  status: v.picklist(overtimeStatuses),
  approvedQuantity: v.nullable(decimal),
  paidQuantity: decimal,
  decidedBy: nullableId,
  decidedAt: nullableInstant,
  decisionNote: nullableText,
});
export type Overtime = v.InferOutput<typeof Overtime>;
