import type * as v from "valibot";
import { AdvanceRequestInput } from "../../src/contracts/advance-request-bodies";
import {
  AdvanceDisbursement,
  AppealDecision,
  LastWorkingDayInput,
  PenaltyDecision,
} from "../../src/contracts/decision-fields";
import { AppealInput } from "../../src/contracts/discipline-bodies";
import { ResignationInput } from "../../src/contracts/offboarding-bodies";
import { record } from "../../src/contracts/values";
import { checked } from "../core/refusal";
import type { RequestRow, RequestRules, Requests } from "./engine";

const fits =
  <Data>(data: v.GenericSchema<unknown, Data>, variantOf?: (data: Data) => string): RequestRules["file"] =>
  (filing) => {
    const given = checked(record({ data }), filing) as { data: Data };
    return { ...given, variant: variantOf?.(given.data) ?? null };
  };
const datesOf = ({ data }: RequestRow) => {
  const { fromDate, toDate } = (data ?? {}) as Record<string, string>;
  return { fromDate, toDate };
};

/**
 * Types whose areas keep no records here yet: the request holds all that there is of them, and its approval is their
 * end. An area that comes defines its type itself, and takes its line away.
 */
export function definePlainTypes({ define }: Requests) {
  define("advance", {
    file: fits(AdvanceRequestInput, ({ purpose }) => purpose),
    example: { amount: "300000", installmentAmount: "100000", currency: "SYP", firstMonth: "2027-12" },
    fields: () => AdvanceDisbursement,
    context: ({ data }) => {
      const { amount, installmentAmount, currency, ...rest } = data as AdvanceRequestInput;
      const money = (text: string) => ({ amount: text, currency });
      return { ...rest, amount: money(amount), installmentAmount: money(installmentAmount) };
    },
  });
  define("resignation", {
    file: fits(ResignationInput),
    example: { lastWorkingDayProposed: "2027-12-30" },
    fields: () => LastWorkingDayInput,
    context: ({ data }) => {
      const { lastWorkingDayProposed: lastWorkingDay, leavingReasonCode: reason } = data as ResignationInput;
      return { lastWorkingDay, reason };
    },
  });
  define("disciplinary_appeal", { file: fits(AppealInput), fields: () => AppealDecision });
  define("attendance_correction", { dates: datesOf });
  define("overtime", { dates: datesOf });
  define("disciplinary_action", { fields: () => PenaltyDecision, isAgainstEmployee: true });
  define("termination", { isAgainstEmployee: true });
}
