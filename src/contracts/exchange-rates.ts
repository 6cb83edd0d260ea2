import * as v from "valibot";
import { exchangeRateKinds } from "./shared-lists";
import { day, decimal, id, instant, nullableDay, nullableId, nullableInstant, nullableText, record } from "./values";

/** Pounds for one dollar, from a day on. */
export const ExchangeRate = record({
  id,
  base: v.literal("USD"),
  quote: v.literal("SYP"),
  rate: decimal,
  kind: v.picklist(exchangeRateKinds),
  note: nullableText,
  validFrom: day,
  validTo: nullableDay,
  voidedAt: nullableInstant,
  createdAt: instant,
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
