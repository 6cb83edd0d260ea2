import * as v from "valibot";
import { missionScopes } from "./shared-lists";
import { day, decimal, id, instant, Money, nullableDay, nullableId, nullableInstant, record } from "./values";

/** What a day of a mission pays, from a day on. */
export const MissionAllowancePolicy = record({
  id,
  category: v.picklist(missionScopes),
  dailyAmount: Money,
  partialDayRate: decimal, // the share paid for a part of a day
  taxable: v.boolean(),
  validFrom: day,
  validTo: nullableDay,
  voidedAt: nullableInstant,
  createdAt: instant,
  createdBy: nullableId,
});
export type MissionAllowancePolicy = v.InferOutput<typeof MissionAllowancePolicy>;
