/*
 * Works out the figures of a payroll run from its people: totals from their results, health from
 * the findings of the checks, and the reasons why a person's input no longer matches. The
 * functions keep no state and change nothing that they are given. Amounts are added up in cents
 * and turned into money at the end.
 */
import { payrollHealthChecks } from "../../src/contracts/payroll-checks";
import type { EngineResult } from "../../src/contracts/payroll-run-details";
import type { PayrollRunTotals, RunHealth } from "../../src/contracts/payroll-runs";
import type { Currency } from "../../src/contracts/values";
import { type CentsPair, toCents, toMoney, toMoneyPair } from "./cents";
import type { EngineInput, Issue } from "./engine";

/** What a run has worked out for one person, and what it followed from. */
export type PaidPerson = {
  id: string;
  employeeId: string;
  /**
   * Kept next to the result so that it can be compared with a newer reading, or calculated again
   * for a retro difference.
   */
  input: EngineInput;
  /**
   * Null when the pay could not be worked out. Such a person still counts in employeeCount and
   * errorCount but adds nothing to the sums.
   */
  result: EngineResult | null;
  issues: Issue[];
};

type Line = EngineResult["lines"][number];

/** An amount in pounds. */
export const inPounds = ({ amount, sypEquivalent }: Pick<Line, "amount" | "sypEquivalent">) =>
  toCents((sypEquivalent ?? amount).amount);

/**
 * Matches by prefix, so several tax codes can be summed as one figure.
 */
export const isTax = ({ code }: Pick<Line, "code">) => code.startsWith("income_tax");

/**
 * Whatever is not a deduction counts, so lines that are neither earning nor deduction are in it
 * too. An earning of 100, another such line of 17 and a deduction of 7 give 117.
 */
export const employerCost = ({ lines }: EngineResult) =>
  lines.reduce((sum, line) => sum + (line.effect === "deduction" ? 0 : inPounds(line)), 0);

/** Every figure of a run is a sum of its people's lines. */
export function totalsOf(people: PaidPerson[]): PayrollRunTotals {
  const results = people.flatMap(({ result }) => result ?? []);
  const lines = results.flatMap((result) => result.lines);
  // Keeps the currencies apart, where pounds below joins them. A line of 10 dollars with an
  // equivalent of 1000 pounds adds 10 to USD here and 1000 there.
  const pair = (test: (line: Line) => boolean) => {
    const sums: CentsPair = { SYP: 0, USD: 0 };
    for (const line of lines) if (test(line)) sums[line.amount.currency] += toCents(line.amount.amount);
    return toMoneyPair(sums);
  };
  const pounds = (test: (line: Line) => boolean) =>
    toMoney(
      lines.reduce((sum, line) => sum + (test(line) ? inPounds(line) : 0), 0),
      "SYP",
    );
  // Read from the net that each result carries, not added up from its lines.
  const net = (currency: Currency) => results.reduce((sum, result) => sum + toCents(result.net[currency].amount), 0);
  return {
    employeeCount: people.length,
    errorCount: people.length - results.length,
    earnings: pair(({ effect }) => effect === "earning"),
    earningsSypEquivalent: pounds(({ effect }) => effect === "earning"),
    employeeInsurance: pounds(({ code }) => code === "insurance_employee"),
    employerInsurance: pounds(({ code }) => code === "insurance_employer"),
    incomeTax: pounds(isTax),
    deductions: pair(({ effect }) => effect === "deduction"),
    employerCost: pair(({ effect }) => effect !== "deduction"),
    employerCostSypEquivalent: pounds(({ effect }) => effect !== "deduction"),
    net: toMoneyPair({ SYP: net("SYP"), USD: net("USD") }),
  };
}

export type HealthCode = keyof typeof payrollHealthChecks;

/** Whom each check names, in the order of the checks. */
export function healthOf(found: [code: HealthCode, refs: string[]][]): RunHealth {
  // Sets, so that a person named twice under one code counts once.
  const refsOf = new Map<HealthCode, Set<string>>();
  for (const [code, refs] of found) {
    const known = refsOf.get(code) ?? new Set();
    for (const ref of refs) known.add(ref);
    // A finding that names nobody leaves no entry, and its check does not show up in the answer.
    if (refs.length) refsOf.set(code, known);
  }
  // Walks the contract's own list, so the order does not depend on the order of the findings.
  const checks = (Object.keys(payrollHealthChecks) as HealthCode[]).flatMap((code) => {
    const refs = refsOf.get(code);
    return refs ? [{ code, severity: payrollHealthChecks[code], count: refs.size, refs: [...refs] }] : [];
  });
  // Counts checks, not people: one blocking check that names twelve people gives 1.
  const count = (severity: string) => checks.filter((check) => check.severity === severity).length;
  return { blocking: count("blocking"), warning: count("warning"), info: count("info"), checks };
}

type StaleReason =
  "pay_profile" | "attendance" | "leave" | "payment_plan" | "entries" | "advance" | "exchange_rate_changed";

/**
 * Item codes that are not listed here are reported as "entries".
 */
const itemReasons: Record<string, StaleReason | undefined> = {
  overtime: "attendance",
  absence: "attendance",
  lateness: "attendance",
  unpaid_leave: "leave",
  advance_installment: "advance",
};

/** Which parts of what a person's pay followed from are different now. */
export function whatChanged(before: EngineInput, now: EngineInput): StaleReason[] {
  const reasons = new Set<StaleReason>();
  // Compares JSON text, so the order of keys and of list entries matters.
  const differ = (one: unknown, other: unknown) => JSON.stringify(one) !== JSON.stringify(other);
  const profile = ({ components, insurance, tax, employedDays }: EngineInput) => [
    components,
    insurance,
    tax,
    employedDays,
  ];
  if (differ(profile(before), profile(now))) reasons.add("pay_profile");
  if (differ(before.plan, now.plan)) reasons.add("payment_plan");
  if (differ(before.rate, now.rate)) reasons.add("exchange_rate_changed");
  // Items are matched by their whole text. Overtime that goes from 3 to 5 hours is one text gone
  // and one new; both lead to "attendance", which the set keeps once.
  const textOf = ({ items }: EngineInput) => new Map(items.map((item) => [JSON.stringify(item), item.code]));
  const [old, current] = [textOf(before), textOf(now)];
  for (const [text, code] of [...old, ...current])
    if (!old.has(text) || !current.has(text)) reasons.add(itemReasons[code] ?? "entries");
  return [...reasons];
}
