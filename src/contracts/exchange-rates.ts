import * as v from "valibot";
import { exchangeRateKinds } from "./shared-lists";
import { code, dated, day, decimal, nullableId, nullableText, record } from "./values";

/** Pounds for one dollar, from a day on. */
export const ExchangeRate = record({
  ...dated,
  base: v.literal("USD"),
  quote: v.literal("SYP"),
  rate: decimal,
  kind: code(exchangeRateKinds),
  note: nullableText,
  createdBy: nullableId,
  inUse: v.boolean(), // by a run
});
export type ExchangeRate = v.InferOutput<typeof ExchangeRate>;

export const ExchangeRateList = record({
  data: v.array(ExchangeRate),
  today: day, // by the server's clock
  todayEntered: v.boolean(),
});
export type ExchangeRateList = v.InferOutput<typeof ExchangeRateList>;
