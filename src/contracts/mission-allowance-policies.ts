import * as v from "valibot";
import { missionScopes } from "./shared-lists";
import { code, dated, decimal, Money, nullableId, record } from "./values";

/** What a day of a mission pays, from a day on. */
export const MissionAllowancePolicy = record({
  ...dated,
  category: code(missionScopes),
  dailyAmount: Money,
  partialDayRate: decimal, // the share paid for a part of a day
  taxable: v.boolean(),
  createdBy: nullableId,
});
export type MissionAllowancePolicy = v.InferOutput<typeof MissionAllowancePolicy>;
