import * as v from "valibot";
import { positiveDecimal, reasonFields, trimmed } from "./body";
import { exchangeRateKinds } from "./shared-lists";
import { day, oneOf, record } from "./values";

export const CreateExchangeRate = record({
  rate: positiveDecimal,
  kind: oneOf(exchangeRateKinds),
  validFrom: day,
  note: v.optional(trimmed(1000)),
  ...reasonFields,
});
export type CreateExchangeRate = v.InferInput<typeof CreateExchangeRate>;

export const ExchangeRateListQuery = record({ on: v.optional(day) });
export type ExchangeRateListQuery = v.InferInput<typeof ExchangeRateListQuery>;
