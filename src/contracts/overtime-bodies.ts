import * as v from "valibot";
import { decision } from "./attendance-decision-bodies";
import { pageQuery } from "./body";
import { overtimeStatuses } from "./overtime";
import { day, id, matching, oneOf, record } from "./values";

export const DecideOvertime = record({
  ...decision,
  approvedQuantity: v.optional(matching(/^\d{1,4}(\.\d{1,4})?$/, "INVALID_DECIMAL")), // when only a part is approved
});
export type DecideOvertime = v.InferInput<typeof DecideOvertime>;

export const OvertimeListQuery = record({
  ...pageQuery,
  employeeId: v.optional(id),
  status: v.optional(oneOf(overtimeStatuses)),
  from: v.optional(day),
  to: v.optional(day),
});
export type OvertimeListQuery = v.InferInput<typeof OvertimeListQuery>;
