import * as v from "valibot";
import { payrollVisibilities } from "./shared-lists";
import { code, currency, instant, Money, month, nullableText, record } from "./values";

export const reportKinds = ["headcount", "attendance", "leave", "payrollCost", "insurance", "turnover"] as const;
export type ReportKind = (typeof reportKinds)[number];

export const reportColumnTypes = ["text", "code", "int", "decimal", "percent", "money", "date", "month"] as const;
export type ReportColumnType = (typeof reportColumnTypes)[number];

/** Within the user's scopes, or the whole company with totals only. */
export const reportModes = ["scoped", "company"] as const;

export const reportNoteCodes = [
  "today_excluded",
  "rate_missing",
  "groups_merged",
  "total_suppressed",
  "column_hidden",
  "pending_rules",
  "leave_tracking_not_started",
  "no_locked_runs",
] as const;

export const ReportColumn = record({
  key: v.string(),
  labelAr: v.string(),
  labelEn: v.string(),
  type: code(reportColumnTypes),
  currency: v.optional(currency),
  equivalent: v.optional(v.boolean()), // at each month's exchange rate, for display only
  fieldGroup: v.optional(v.literal("identity")),
});
export type ReportColumn = v.InferOutput<typeof ReportColumn>;

const cell = v.nullable(v.union([v.string(), v.number(), Money]));
export type ReportCell = v.InferOutput<typeof cell>;
const cells = v.record(v.string(), cell);

export const ReportRow = record({
  key: v.string(),
  other: v.optional(v.boolean()), // small groups, merged
  suppressed: v.optional(v.boolean()),
  cells,
});
export type ReportRow = v.InferOutput<typeof ReportRow>;

export const ReportNote = record({
  code: code(reportNoteCodes),
  months: v.optional(v.array(month)),
  columnKeys: v.optional(v.array(v.string())),
});
export type ReportNote = v.InferOutput<typeof ReportNote>;

export const ReportResult = record({
  kind: code(reportKinds),
  view: v.string(),
  mode: code(reportModes),
  visibility: v.nullable(code(payrollVisibilities)),
  /** What was applied, the server's own defaults included. */
  params: v.record(v.string(), v.union([v.string(), v.array(v.string()), v.boolean()])),
  generatedAt: instant,
  currency: v.nullable(
    record({
      base: currency,
      rates: v.array(
        record({
          month,
          rate: nullableText,
          source: v.nullable(code(["payroll_run", "exchange_rate"])),
        }),
      ),
    }),
  ),
  columns: v.array(ReportColumn),
  rows: v.array(ReportRow),
  totals: v.nullable(cells),
  nextCursor: nullableText,
  notes: v.array(ReportNote),
});
export type ReportResult = v.InferOutput<typeof ReportResult>;
