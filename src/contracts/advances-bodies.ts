import * as v from "valibot";
import { advanceStatuses } from "./advances";
import { decimalWhere, PositiveMoney, pageQuery, positiveDecimal, reasonFields } from "./body";
import { disbursementMethods } from "./shared-lists";
import { day, id, month, oneOf, record } from "./values";

export const CreateAdvance = record({
  employeeId: id,
  amount: PositiveMoney,
  installmentAmount: positiveDecimal,
  firstMonth: month,
  disbursedOn: day,
  disbursementMethod: oneOf(disbursementMethods),
});
export type CreateAdvance = v.InferInput<typeof CreateAdvance>;

/** What one month takes off instead; nothing at all is fine. */
export const SetAdvanceInstallment = record({
  month,
  installmentDue: decimalWhere((text) => !text.startsWith("-"), "TOO_SMALL"),
  ...reasonFields,
});
export type SetAdvanceInstallment = v.InferInput<typeof SetAdvanceInstallment>;

export const RecordAdvanceRepayment = record({ amount: positiveDecimal, onDate: day });
export type RecordAdvanceRepayment = v.InferInput<typeof RecordAdvanceRepayment>;

export const AdvanceListQuery = record({
  ...pageQuery,
  employeeId: v.optional(id),
  status: v.optional(oneOf(advanceStatuses)),
});
export type AdvanceListQuery = v.InferInput<typeof AdvanceListQuery>;
