import type * as v from "valibot";
import { ReasonInput } from "../../src/contracts/body";
import type { PayProfile } from "../../src/contracts/pay-profile";
import { PaymentPlan } from "../../src/contracts/payment-plans";
import { PaymentPlanInput } from "../../src/contracts/payment-plans-bodies";
import { listOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { money } from "../core/money";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import { newestFirst } from "./assignments";
import { changeableEmployee, readableEmployee } from "./records";

type Input = v.InferOutput<typeof PaymentPlanInput>;

/** The plan that pays on a day: the latest one whose accounts are all confirmed, else cash. */
export function planInForce(
  { paymentPlans, paymentAccounts }: Ground,
  employeeId: string,
  day: string,
): PayProfile["paymentPlan"] {
  const begun = paymentPlans
    .where((plan) => plan.employeeId === employeeId && !plan.voidedAt && plan.validFrom <= day)
    .sort((one, other) => (one.validFrom < other.validFrom ? 1 : -1));
  const isReady = ({ lines }: PaymentPlan) =>
    lines.every(({ paymentAccountId: id }) => !id || paymentAccounts.get(id).status === "confirmed");
  const at = begun.findIndex(isReady);
  const skippedPlanIds = begun.slice(0, at < 0 ? undefined : at).map(({ id }) => id);
  const plan = begun[at];
  return { planId: plan?.id ?? null, lines: plan?.lines ?? [], skippedPlanIds, fallback: plan ? null : "cash" };
}

function checkLines({ paymentAccounts }: Ground, employeeId: string, lines: Input["lines"]) {
  const wrong: { field: string; issue: string }[] = [];
  const refuse = (field: string, issue: string) => wrong.push({ field: `lines${field}`, issue });
  for (const [index, { method, currency, allocation, amount, rate, paymentAccountId }] of lines.entries()) {
    const needs = (field: string, value: string | undefined, isNeeded: boolean) => {
      if (isNeeded !== (value !== undefined)) refuse(`.${index}.${field}`, isNeeded ? "REQUIRED" : "INVALID_VALUE");
    };
    needs("amount", amount, allocation === "fixed");
    needs("rate", rate, allocation === "percent");
    needs("paymentAccountId", paymentAccountId, method !== "cash");
    const account = paymentAccounts.peek(paymentAccountId);
    const fits =
      account?.employeeId === employeeId &&
      account.kind === method &&
      account.currency === currency &&
      account.status !== "closed";
    if (paymentAccountId && method !== "cash" && !fits) refuse(`.${index}.paymentAccountId`, "INVALID_VALUE");
  }
  for (const currency of new Set(lines.map((line) => line.currency))) {
    const own = lines.filter((line) => line.currency === currency);
    const millionths = own.reduce((sum, { rate }) => sum + Math.round(Number(rate ?? 0) * 1_000_000), 0);
    if (own.filter(({ allocation }) => allocation === "remainder").length !== 1) refuse("", "INVALID_VALUE");
    else if (millionths > 1_000_000) refuse("", "TOO_BIG");
  }
  if (wrong.length) throw new Refusal("PAYMENT_PLAN_INVALID", wrong);
}

export function changePlan(company: Ground, asker: Asker, employeeId: string, body: Input) {
  const { paymentPlans, audit } = company;
  changeableEmployee(company, asker, "paymentAccount.manage", employeeId);
  checkLines(company, employeeId, body.lines);
  return audit("employees.paymentPlan.changed", {
    by: asker,
    body,
    before: paymentPlans.inForce(employeeId, body.effectiveFrom),
    effectiveOn: body.effectiveFrom,
    change: () =>
      paymentPlans.follow({
        employeeId,
        validFrom: body.effectiveFrom,
        lines: body.lines.map(({ amount, rate = null, paymentAccountId = null, ...line }, index) => ({
          ...line,
          lineNo: index + 1,
          amount: amount === undefined ? null : money(amount, line.currency),
          rate,
          paymentAccountId,
        })),
      }),
  });
}

export function paymentPlanRoutes(route: Route, company: Ground) {
  const { paymentPlans, audit } = company;

  route("GET /employees/:id/payment-plans", {
    needs: "employee.read.bank",
    answer: listOf(PaymentPlan),
    handle: ({ asker, params }) => {
      const { id } = readableEmployee(company, asker, params.id, "employee.read.bank");
      return { data: newestFirst(paymentPlans.where(({ employeeId }) => employeeId === id)) };
    },
  });

  route("POST /employees/:id/payment-plans", {
    needs: "paymentAccount.manage",
    body: PaymentPlanInput,
    answer: PaymentPlan,
    handle: ({ asker, params, body }) => changePlan(company, asker, params.id, body),
  });

  route("POST /payment-plans/:id/void", {
    needs: "paymentAccount.manage",
    body: ReasonInput,
    answer: PaymentPlan,
    handle: ({ asker, params, body }) => {
      const before = paymentPlans.get(params.id);
      changeableEmployee(company, asker, "paymentAccount.manage", before.employeeId);
      return audit("employees.paymentPlan.voided", {
        by: asker,
        body,
        before,
        change: () => paymentPlans.void(before.id, body.reason ?? null),
      });
    },
  });
}
