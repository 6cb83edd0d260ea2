import * as v from "valibot";
import { advancePurposes, disbursementMethods } from "./shared-lists";
import { code, day, id, instant, Money, month, nullableId, nullableText, record, stored, whole } from "./values";

export const advanceStatuses = ["active", "settled", "cancelled", "written_off"] as const;
export const advanceLedgerKinds = ["installment", "repayment", "write_off", "reversal"] as const;

/** Money given ahead of pay, taken off it in installments. */
export const Advance = record({
  ...stored,
  employeeId: id,
  amount: Money,
  installmentAmount: Money,
  firstMonth: month, // of repayment
  disbursedOn: day,
  disbursementMethod: code(disbursementMethods),
  orderNo: whole,
  purpose: code(advancePurposes),
  requestId: nullableId,
  status: code(advanceStatuses),
  balance: Money, // still owed
  reasonCode: nullableText,
  note: nullableText,
  ledger: v.optional(
    v.array(
      record({
        id,
        kind: code(advanceLedgerKinds),
        amount: Money,
        payrollRunId: nullableId,
        onDate: day,
        reversesId: nullableId,
        createdAt: instant,
      }),
    ),
  ),
  // Months with an installment of their own.
  adjustments: v.optional(
    v.array(
      record({
        id,
        month,
        installmentDue: Money,
        reasonCode: nullableText,
        note: nullableText,
        voidsId: nullableId,
        createdAt: instant,
      }),
    ),
  ),
});
export type Advance = v.InferOutput<typeof Advance>;
