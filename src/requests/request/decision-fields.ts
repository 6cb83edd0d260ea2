import type { AdvanceDisbursement, PenaltyDecision } from "../../contracts/decision-fields";
import type { RequestType } from "../../contracts/request-types";
import type { Request } from "../../contracts/requests";
import type { Currency } from "../../contracts/values";
import { type FreeObject, listIn, textIn } from "../free-json";

/** What some types of request want to know from those who approve them, as it is being chosen. */
export type DecisionForm = {
  salaryBasis: string;
  disbursementMethod: AdvanceDisbursement["disbursementMethod"] | "";
  disbursedOn: string;
  lastWorkingDay: string;
  outcome: string;
};

/** The salaries that a letter may show; none when it shows no salary at all. */
export const salaryBasesIn = ({ salaryMode, bases }: FreeObject) =>
  salaryMode && salaryMode !== "none" ? listIn(bases).filter((basis) => typeof basis === "string") : null;

export function firstDecisionForm(specific: FreeObject, today: string): DecisionForm {
  const bases = salaryBasesIn(specific) ?? [];
  const standard = textIn(specific.defaultSalaryBasis);
  return {
    salaryBasis: bases.find((basis) => basis === standard) ?? bases[0] ?? "",
    disbursementMethod: "",
    disbursedOn: today,
    lastWorkingDay: textIn(specific.lastWorkingDay) ?? "",
    outcome: "",
  };
}

/** The fields that go with an approval: undefined when the type has none, null while some are missing. */
export function decisionFieldsOf(type: RequestType, specific: FreeObject, form: DecisionForm) {
  const { salaryBasis, disbursementMethod, disbursedOn, lastWorkingDay, outcome } = form;
  if (type === "letter" && salaryBasesIn(specific)) return salaryBasis ? { salaryBasis } : null;
  if (type === "advance") return disbursementMethod && disbursedOn ? { disbursementMethod, disbursedOn } : null;
  if (type === "resignation") return lastWorkingDay ? { lastWorkingDay } : null;
  if (type === "disciplinary_appeal") return outcome ? { outcome } : null;
  if (type === "disciplinary_action") return proposedPenalty(specific);
  return undefined;
}

/** The penalty as it was proposed. */
function proposedPenalty(specific: FreeObject): PenaltyDecision | null {
  const penaltyId = textIn(specific.penaltyId);
  const valueDays = textIn(specific.valueDays);
  const amount = textIn(specific.valueAmount);
  const currency = textIn(specific.valueCurrency) as Currency | undefined;
  const executionPlan = listIn(specific.executionPlan) as NonNullable<PenaltyDecision["executionPlan"]>;
  const deferralUntil = textIn(specific.deferralUntil);
  if (!penaltyId) return null;
  return {
    penaltyId,
    ...(valueDays && { valueDays }),
    ...(amount && currency && { valueAmount: { amount, currency } }),
    ...(amount && executionPlan.length > 0 && { executionPlan }),
    ...(deferralUntil && { deferralUntil }),
  };
}

/** Whether the step that is open now is the last: only there the server insists on the fields. */
export const isLastStep = ({ steps }: Request) => !steps.some(({ status }) => status === "waiting");
