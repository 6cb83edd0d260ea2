import * as v from "valibot";
import { decision } from "./attendance-decision-bodies";
import { employeeFilters, pageQuery } from "./body";
import { overtimeStatuses } from "./overtime";
import { matching, oneOf, record } from "./values";

export const DecideOvertime = record({
  ...decision,
  approvedQuantity: v.optional(matching(/^\d{1,4}(\.\d{1,4})?$/, "INVALID_DECIMAL")), // when only a part is approved
});
export type DecideOvertime = v.InferInput<typeof DecideOvertime>;

export const OvertimeListQuery = record({
  ...pageQuery,
  ...employeeFilters,
  status: v.optional(oneOf(overtimeStatuses)),
});
export type OvertimeListQuery = v.InferInput<typeof OvertimeListQuery>;
