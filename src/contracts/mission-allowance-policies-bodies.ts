import * as v from "valibot";
import { boolean, decimalWhere, PositiveMoney, reasonFields } from "./body";
import { missionScopes } from "./shared-lists";
import { day, oneOf, record } from "./values";

export const CreateMissionAllowancePolicy = record({
  category: oneOf(missionScopes),
  dailyAmount: PositiveMoney,
  partialDayRate: v.optional(decimalWhere((text) => !text.startsWith("-") && Number(text) <= 1, "INVALID_VALUE")),
  taxable: v.optional(boolean),
  validFrom: day,
  ...reasonFields,
});
export type CreateMissionAllowancePolicy = v.InferInput<typeof CreateMissionAllowancePolicy>;
