import * as v from "valibot";
import { code, names, nullableInstant, record, stored } from "./values";

export const payComponentKinds = ["earning", "deduction"] as const;
export const payComponentCategories = ["basic", "allowance", "bonus", "commission", "deduction", "other"] as const;

/** What a pay component is called and counted as, wherever it appears. */
export const payComponent = {
  code: v.string(),
  ...names,
  kind: code(payComponentKinds),
  category: code(payComponentCategories),
};

/** An entry of the company's catalogue. An archived one is not offered for new amounts. */
export const PayComponent = record({
  ...stored,
  ...payComponent,
  taxable: v.boolean(),
  inDayRateBase: v.boolean(),
  prorate: v.boolean(), // over the days of the month
  inEndOfServiceBase: v.boolean(),
  isSystem: v.boolean(),
  archivedAt: nullableInstant,
});
export type PayComponent = v.InferOutput<typeof PayComponent>;
