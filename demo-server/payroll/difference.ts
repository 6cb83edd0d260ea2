import type { ExplanationNode } from "../../src/contracts/explanation";
import type { RunDifference } from "../../src/contracts/payroll-run-details";
import type { Currency } from "../../src/contracts/values";
import type { Company } from "../company";
import { toCents, toMoney } from "./cents";
import { inPounds, type PaidPerson } from "./run-figures";
import type { RunRow } from "./runs";

/** Against the month before: how much more or less, and which kinds of lines it comes from. */
export function differenceOf({ pay }: Pick<Company, "pay">, run: RunRow): RunDifference {
  const previous = pay.previousOf(run);
  if (!previous) return { previous: null, net: null, employerCostSypEquivalent: null, joiners: 0, leavers: 0 };
  const [before, now] = [pay.peopleIn(previous), pay.peopleIn(run)];
  const idsOf = (people: PaidPerson[]) => new Set(people.map(({ employeeId }) => employeeId));
  const [old, current] = [idsOf(before), idsOf(now)];
  return {
    previous: { payrollRunId: previous.id, month: previous.month },
    net: { SYP: netChange(before, now, "SYP"), USD: netChange(before, now, "USD") },
    employerCostSypEquivalent: changeOf("payroll.result", "SYP", costsOf(before), costsOf(now)),
    joiners: [...current].filter((id) => !old.has(id)).length,
    leavers: [...old].filter((id) => !current.has(id)).length,
  };
}

/** What a kind of line, named by its code, adds up to. */
type Sums = Map<string, number>;
const add = (sums: Sums, code: string, cents: number) => sums.set(code, (sums.get(code) ?? 0) + cents);

export function costsOf(people: Pick<PaidPerson, "result">[]) {
  const sums: Sums = new Map();
  for (const { result } of people)
    for (const line of result?.lines ?? []) if (line.effect !== "deduction") add(sums, codeOf(line), inPounds(line));
  return sums;
}

/** What the lines of a kind add to the net; dollars that covered pounds are a kind of their own. */
export function netSumsOf(people: Pick<PaidPerson, "result">[], currency: Currency) {
  const sums: Sums = new Map();
  for (const { result } of people) {
    if (!result) continue;
    let left = toCents(result.net[currency].amount);
    for (const line of result.lines) {
      if (line.amount.currency !== currency || line.effect === "employer") continue;
      const cents = toCents(line.amount.amount) * (line.effect === "earning" ? 1 : -1);
      left -= cents;
      add(sums, codeOf(line), cents);
    }
    if (left) add(sums, "payroll.currency_transfer", left);
  }
  return sums;
}

const codeOf = ({ explanation, label }: { explanation: ExplanationNode; label: { code: string } | null }) =>
  explanation.code === "payroll.earning" && label ? `payroll.earning ${label.code}` : explanation.code;

const netChange = (before: PaidPerson[], now: PaidPerson[], currency: Currency) =>
  changeOf("payroll.net", currency, netSumsOf(before, currency), netSumsOf(now, currency));

export function changeOf(code: string, currency: Currency, before: Sums, now: Sums): ExplanationNode {
  let total = 0;
  const children: ExplanationNode[] = [];
  for (const name of new Set([...before.keys(), ...now.keys()])) {
    const change = (now.get(name) ?? 0) - (before.get(name) ?? 0);
    if (!change) continue;
    total += change;
    const [kind = name, componentCode] = name.split(" ");
    children.push({ code: kind, params: componentCode ? { componentCode } : {}, value: toMoney(change, currency) });
  }
  return { code, params: {}, value: toMoney(total, currency), children };
}
