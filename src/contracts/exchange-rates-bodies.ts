import * as v from "valibot";
import { decimalWhere, reasonFields, trimmed } from "./body";
import { exchangeRateKinds } from "./shared-lists";
import { day, oneOf, record } from "./values";

const rate = decimalWhere((text) => /[1-9]/.test(text), "TOO_SMALL", /^\d{1,14}(\.\d{1,6})?$/);

export const CreateExchangeRate = record({
  rate,
  kind: oneOf(exchangeRateKinds),
  validFrom: day,
  note: v.optional(trimmed(1000)),
  ...reasonFields,
});
export type CreateExchangeRate = v.InferInput<typeof CreateExchangeRate>;

export const ExchangeRateListQuery = record({ on: v.optional(day) });
export type ExchangeRateListQuery = v.InferInput<typeof ExchangeRateListQuery>;
