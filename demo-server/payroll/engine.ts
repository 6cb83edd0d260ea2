/*
 * Turns one person's month of pay input into rounded lines, a net in each currency and the
 * payments that settle it. calculatePay first lets wrongInputs refuse bad input, then pushes lines
 * to one shared array: components, items, insurance, tax and, last, advance installments. The
 * order matters, because tax and installments are worked out from the lines already there. Sums
 * stay in cents until the end, when each line becomes money with its explanation. Where one
 * currency falls short, coverShortfall moves some of the other before splitPay divides the net.
 * explainNet builds its tree only when the explanation is read.
 */
import type { ExplanationNode } from "../../src/contracts/explanation";
import type { PaymentPlan } from "../../src/contracts/payment-plans";
import type { EngineLine, EngineResult } from "../../src/contracts/payroll-run-details";
import type { Currency } from "../../src/contracts/values";
import type { PayInput } from "../core/pay-inputs";
import { type CentsPair, rounded, toCents, toMoney, toMoneyPair } from "./cents";
import { formulaNames, formulaValue } from "./formula";
import type { PayRules } from "./rules";
import { splitPay } from "./split-pay";

type Label = NonNullable<EngineLine["label"]>;

/** A pay component as it held in the month: one part for each amount that it had. */
export type PaidComponent = Label & {
  id: string;
  currency: Currency;
  effect: "earning" | "deduction";
  taxable: boolean;
  /**
   * The last part's full amount then goes into the day rate, however few days the person was
   * employed.
   */
  inDayRateBase: boolean;
  prorate: boolean;
  /**
   * In order of time: the last one is taken as the amount that holds now, for the day rate, for
   * formulas and for pay without proration.
   */
  parts: { amount: string; days: number }[];
  /** In place of the parts. */
  formula?: string;
};

/** What changes the pay of a month, with what only payroll's own records say of it. */
export type PayItem = PayInput & {
  /** What an hour or day of it counts, such as 1.5 for overtime. */
  factor?: string;
  label?: Label;
  /** The one that it belongs to, when that is another. */
  month?: string;
  /**
   * Null or left out, the code decides: overtime and one-time earnings are taxable, the rest are
   * not.
   */
  taxable?: boolean | null;
  taxTreatment?: "one_time" | "regular" | null;
};

/** Everything that a person's pay of one month follows from. */
export type EngineInput = {
  month: string;
  monthDays: number;
  employedDays: number;
  /** Pounds for a dollar. */
  rate: string | null;
  rules: PayRules;
  components: PaidComponent[];
  /**
   * Null means no insurance lines at all. An object with a null insuredWage still gives them,
   * worked out from the day rate base.
   */
  insurance: { insuredWage: { amount: string; currency: Currency } | null } | null;
  /**
   * Null does not mean untaxed: the tax is still worked out, with no family allowance and with the
   * employee bearing it.
   */
  tax: { spouseAllowance: boolean; childrenCount: number; taxBearer: "employee" | "employer" } | null;
  items: PayItem[];
  /** The payment plan that holds on the pay date, and the method of a newer one that cannot be used yet. */
  plan: { id: string | null; lines: PaymentPlan["lines"]; fallbackFrom: string | null };
};

export type Issue = { path: string; code: string };
type Warning = EngineResult["warnings"][number];
/**
 * A line while the sums are still being done, in whole cents and without the value of its
 * explanation. Both are filled in when calculatePay makes the final lines.
 */
type Line = Omit<EngineLine, "amount" | "sypEquivalent" | "explanation"> & {
  cents: number;
  currency: Currency;
  /** Counts as a one-time payment for the tax. */
  isOneTime?: boolean;
  explanation: Omit<ExplanationNode, "value">;
};

/**
 * Items with other codes are deductions, except a retro above zero, which counts as an earning.
 */
const earnings = new Set(["one_time_earning", "overtime", "end_of_service", "leave_encashment"]);

/** A person's pay of a month: rounded lines, what they add up to, and how it is paid; or what is wrong with the input. */
export function calculatePay(
  input: EngineInput,
): { result: EngineResult; issues: [] } | { result: null; issues: Issue[] } {
  const issues = wrongInputs(input);
  if (issues.length) return { result: null, issues };

  const { month, monthDays, employedDays, rules, items, plan } = input;
  // A null rate becomes 0 here. wrongInputs has by now refused a missing rate wherever a component
  // or an item is in dollars, so that zero meets only sums in pounds.
  const rate = Number(input.rate);
  const toPounds = (cents: number, currency: Currency) => (currency === "USD" ? cents * rate : cents);
  // What payroll itself prices is paid and taken in the currency of the salary, in pounds where there are both.
  const home: Currency = input.components.some(({ currency }) => currency === "SYP") ? "SYP" : "USD";
  // Takes cents of a pound and gives rounded cents of the home currency. Rates and bases stay
  // unrounded in pounds, so rounding comes once, at the end of each sum.
  const atHome = (pounds: number) => rounded(home === "USD" ? pounds / rate : pounds, home);
  const lines: Line[] = [];
  const warnings: Warning[] = [];
  const warn = (code: string, refId: string | null = null) =>
    warnings.push({ code, severity: "info", refId, params: {} });

  const blank = { refId: null, basis: null, taxable: false, label: null };
  // With a currency it adds up only the lines in it, in that currency's own cents. Without one it
  // adds up all that pass the test, turned into pounds. It reads the lines as they stand at the
  // moment of the call.
  const sumOf = (test: (line: Line) => unknown, currency?: Currency) =>
    lines.reduce((sum, line) => {
      if (!test(line) || (currency && currency !== line.currency)) return sum;
      return sum + (currency ? line.cents : toPounds(line.cents, line.currency));
    }, 0);

  for (const component of input.components) lines.push(componentLine(component, input));

  // In cents of a pound and unrounded, whatever the home currency. The hour rate, the penalty cap
  // and the default insured wage all follow from it.
  const dayRate = dayRateOf(input, toPounds) / rules.dayDivisor;
  const hourRate = dayRate / rules.hoursPerDay;
  const dayRateNode: ExplanationNode = {
    code: "payroll.day_rate",
    params: {
      dayRate: toMoney(atHome(dayRate), home),
      dayRateBase: toMoney(atHome(dayRate * rules.dayDivisor), home),
      dayDivisor: rules.dayDivisor,
      hourRate: toMoney(atHome(hourRate), home),
      hoursPerDay: rules.hoursPerDay,
    },
  };

  const penaltyCap = atHome(dayRate * rules.penaltyCapDays);
  let penalties = 0;
  for (const { code, value, source, factor, label, month: ofMonth, taxable, taxTreatment } of items) {
    // Installments may take only what is left of the net, which is not known until insurance and
    // tax have their lines.
    if (code === "advance_installment") continue; // the last to be taken: see below
    const times = code === "overtime" ? Number(factor ?? rules.overtimeFactor) : Number(factor ?? 1);
    // Minutes become hours: 90 minutes of overtime are 1.5 hours, and at 10000 cents an hour and a
    // factor of 1.5 they give 1.5 × 10000 × 1.5 = 22500 cents before rounding.
    const quantity = "minutes" in value ? value.minutes / 60 : "days" in value ? Number(value.days) : 0;
    const price = "minutes" in value ? hourRate : dayRate;
    const currency = "amount" in value ? value.currency : home;
    let cents = "amount" in value ? toCents(value.amount) : atHome(quantity * price * times);
    // The sign of a retro decides its side, so this has to come before the sign is dropped below.
    // After that, cents are positive and effect alone says which way a line counts.
    const isEarning = earnings.has(code) || (code === "retro" && cents > 0);
    cents = Math.abs(cents);
    // The cap holds for the month's penalties together. With a cap of 50000 and 30000 already
    // taken, a penalty of 40000 is cut to 20000. Once the cap is used up, later ones come down to
    // 0: they still warn but give no line.
    if (code === "penalty" && penalties + cents > penaltyCap) {
      cents = penaltyCap - penalties;
      warn("PENALTY_CAPPED", source.entityId);
    }
    if (code === "penalty") penalties += cents;
    if (code === "retro") warn("RETRO_INCLUDED", source.entityId);
    if (cents === 0) continue;
    lines.push({
      ...blank,
      code,
      refId: source.entityId,
      cents,
      currency,
      effect: isEarning ? "earning" : "deduction",
      taxable: taxable ?? (code === "overtime" || code === "one_time_earning"),
      isOneTime: code === "one_time_earning" && taxTreatment !== "regular",
      label: label ?? null,
      explanation: {
        code: `payroll.${code}`,
        params: {
          ...("minutes" in value && (code === "lateness" ? { minutes: value.minutes } : { quantity })),
          ...("days" in value && { days: value.days }),
          ...(code === "overtime" && { quantity, multiplier: times }),
          ...(ofMonth && { month: ofMonth }),
        },
        source,
        children: "amount" in value ? undefined : [dayRateNode],
      },
    });
  }

  // A given wage is read as pounds, since wrongInputs refuses one in dollars. Otherwise the whole
  // day rate base serves, which is in pounds too. A wage of 0 gives no lines.
  const insuredWage =
    input.insurance &&
    (input.insurance.insuredWage ? toCents(input.insurance.insuredWage.amount) : dayRate * rules.dayDivisor);
  if (insuredWage) {
    // The wage counts for the days employed: 15 of 30 days give half the share. The employer's
    // part has an effect of its own, which netIn leaves out, so it shows as a line without
    // lowering the pay.
    const share = (part: "employee" | "employer"): Line => ({
      ...blank,
      code: `insurance_${part}`,
      cents: atHome((insuredWage * rules.insurance[part] * employedDays) / monthDays),
      currency: home,
      effect: part === "employee" ? "deduction" : "employer",
      explanation: { code: `payroll.insurance_${part}`, params: {} },
    });
    lines.push(share("employee"), share("employer"));
  }

  const bearer = input.tax?.taxBearer ?? "employee";
  // Gives no line for a tax of zero or less. When the employer bears it, the code gets the ending
  // _employer and the effect keeps it out of the net.
  const addTax = (code: string, tax: { cents: number; children?: ExplanationNode[] }) => {
    if (tax.cents <= 0) return;
    const name = bearer === "employer" ? `${code}_employer` : code;
    lines.push({
      ...blank,
      code: name,
      cents: tax.cents,
      currency: home,
      effect: bearer === "employer" ? "employer" : "deduction",
      explanation: { code: `payroll.${name}`, params: {}, children: tax.children },
    });
  };
  // Deductions that lower the taxed pay. The other ones, such as penalties, come off the net but
  // leave the tax as it is.
  const missed = new Set(["absence", "unpaid_leave", "lateness", "insurance_employee"]);
  const { spouse, child } = rules.familyAllowance;
  const allowance = input.tax ? (input.tax.spouseAllowance ? spouse : 0) + input.tax.childrenCount * child : 0;
  const regular = sumOf((line) => line.effect === "earning" && line.taxable && !line.isOneTime);
  // The allowance is in whole pounds and the sums are in cents, hence the 100. The result can fall
  // below zero, which incomeTax treats as nothing to tax.
  const taxed = regular - sumOf((line) => missed.has(line.code)) - allowance * 100;
  // Kept out of the regular pay above, so that it is taxed at its own flat rate and does not push
  // the salary into a higher bracket.
  const oneTime = sumOf((line) => line.taxable && line.isOneTime);
  addTax("income_tax", incomeTax(taxed, rules, atHome, home));
  addTax("income_tax_one_time", { cents: atHome(oneTime * rules.oneTimeTaxRate) });
  if (bearer === "employer" && taxed > 0) warn("TAX_EMPLOYER_BORNE");

  const netIn = (currency: Currency) =>
    sumOf((line) => line.effect === "earning", currency) - sumOf((line) => line.effect === "deduction", currency);
  for (const { code, value, source } of items) {
    if (code !== "advance_installment" || !("amount" in value)) continue;
    const due = toCents(value.amount);
    // netIn reads the lines again for each installment, so one already taken lowers what the next
    // may take. With 500 due and 300 left, 300 is taken with a warning. With nothing left there is
    // a warning and no line.
    const cents = Math.min(due, Math.max(netIn(value.currency), 0));
    if (cents < due) warn("ADVANCE_INSTALLMENT_REDUCED", source.entityId);
    if (cents > 0)
      lines.push({
        ...blank,
        code,
        refId: source.entityId,
        cents,
        currency: value.currency,
        effect: "deduction",
        explanation: { code: "payroll.advance_installment", params: {}, source },
      });
  }

  const net: CentsPair = { SYP: netIn("SYP"), USD: netIn("USD") };
  // The transfer changes the net in place, so it must come before the check for a negative net and
  // before splitPay. What is still below zero afterwards is what one currency could not cover for
  // the other.
  const transfer = coverShortfall(net, rate);
  if (transfer) {
    net[transfer.from] -= transfer.given;
    net[transfer.to] += transfer.received;
  }
  if (net.SYP < 0 || net.USD < 0)
    warnings.push({ code: "NET_NEGATIVE", severity: "blocking", refId: null, params: {} });
  const { payments, isFixedTooLarge } = splitPay(net, plan);
  if (isFixedTooLarge) warn("PAYMENT_FIXED_EXCEEDS_NET", plan.id);
  if (plan.fallbackFrom) warn("PAYMENT_ACCOUNT_NOT_CONFIRMED");

  // The explanation gets the very amount of its line, so the two cannot differ. sypEquivalent is
  // filled for dollar lines only: 1050 cents at a rate of 118 are 123900 cents of a pound before
  // rounding.
  const made = lines.map((line): EngineLine => {
    const { code, refId, cents, currency, effect, basis, taxable, label } = line;
    const amount = toMoney(cents, currency);
    const sypEquivalent = currency === "USD" ? toMoney(rounded(cents * rate, "SYP"), "SYP") : null;
    const explanation = { ...line.explanation, value: amount };
    return { code, refId, amount, effect, sypEquivalent, basis, taxable, explanation, label };
  });
  return {
    issues: [],
    result: {
      engineVersion: "demo-1",
      rulesFingerprint: rules.version,
      month,
      monthDays,
      employedDays,
      lines: made,
      totals: { insuredWage: insuredWage ? toMoney(atHome(insuredWage), home) : null, transfer },
      net: toMoneyPair(net),
      payments,
      /** Made when somebody asks: a run counts hundreds of people whom nobody asks about. */
      get explanation() {
        return explainNet(made, net, transfer);
      },
      warnings,
      pendingRuleKeys: [],
    },
  };
}

/** Then the month needs an exchange rate. */
export const isInDollars = ({ components, items }: Pick<EngineInput, "components" | "items">) =>
  components.some(({ currency }) => currency === "USD") ||
  items.some(({ value }) => "currency" in value && value.currency === "USD");

/**
 * Gathers all the issues instead of stopping at the first, so that they can be put right in one
 * go. An empty list lets the calculation start.
 */
function wrongInputs(input: EngineInput): Issue[] {
  const { components, insurance, rate } = input;
  const issues: Issue[] = [];
  const refuse = (path: string, code: string) => issues.push({ path, code });
  if (!components.length) refuse("components", "VALIDATION_FAILED");
  if (!rate && isInDollars(input)) refuse("exchangeRate", "EXCHANGE_RATE_REQUIRED");
  if (insurance?.insuredWage?.currency === "USD") refuse("insurance.insuredWage", "INSURED_WAGE_NOT_SYP");
  for (const [index, { formula, inDayRateBase, prorate }] of components.entries()) {
    if (!formula) continue;
    const refuseFormula = (code: string) => refuse(`components.${index}.formula`, code);
    // The day rate is read from the parts, and a formula stands in their place, so it would have
    // no amount to give there.
    if (inDayRateBase) refuseFormula("FORMULA_IN_DAY_RATE_BASE");
    // componentLine returns a formula's value before it gets to proration. A formula that depends
    // on the days can name days and month_days itself.
    if (prorate) refuseFormula("FORMULA_PRORATED");
    // A trial with every name set to 1. It finds bad syntax and unknown names before any line is
    // made.
    if (formulaValue(formula, formulaNames) === null) refuseFormula("FORMULA_FAILED");
  }
  return issues;
}

/** What a day's pay is worked out from: a month of the components that count for it, in pounds. */
const dayRateOf = ({ components }: EngineInput, toPounds: (cents: number, currency: Currency) => number) =>
  components
    .filter(({ inDayRateBase }) => inDayRateBase)
    .reduce((sum, { parts, currency }) => sum + toPounds(toCents(parts.at(-1)?.amount ?? "0"), currency), 0);

function componentLine(component: PaidComponent, { components, monthDays, employedDays }: EngineInput): Line {
  const { id, code, nameAr, nameEn, currency, effect, taxable, prorate, parts, formula } = component;
  const shared = {
    code: effect === "earning" ? "earning" : "deduction",
    refId: id,
    currency,
    effect,
    taxable,
    label: { code, nameAr, nameEn },
  };
  if (formula) {
    // Looks for the basic component in the same currency, so a formula never mixes two. Without
    // one, basic counts as 0.
    const basic = components.find((one) => one.code === "basic" && one.currency === currency)?.parts.at(-1)?.amount;
    const value = formulaValue(formula, { basic: Number(basic ?? 0), days: employedDays, month_days: monthDays }) ?? 0;
    const explanation = { code: "payroll.earning_formula", params: { componentCode: code, formula } };
    // A formula works in whole units, not cents: a basic of 500000 times 0.1 gives 50000, which is
    // 5000000 cents.
    return { ...shared, cents: rounded(value * 100, currency), basis: null, explanation };
  }
  // Each part is rounded by itself, so that the segments in the explanation add up to the line. An
  // amount of 300.00 for 10 of 30 days gives 10000 cents, then 600.00 for the other 20 gives
  // 40000, together 50000.
  const amounts = parts.map(({ amount, days }) =>
    rounded(prorate ? (toCents(amount) * days) / monthDays : toCents(amount), currency),
  );
  // Without proration the amount that held last is paid whole.
  const cents = prorate ? amounts.reduce((sum, each) => sum + each, 0) : (amounts.at(-1) ?? 0);
  const [only] = parts;
  // A single part that covers the month, or pay without proration, needs no segments to explain
  // it.
  const isWhole = parts.length === 1 && (!prorate || only?.days === monthDays);
  return {
    ...shared,
    cents,
    basis:
      only && parts.length === 1 && prorate
        ? { monthlyAmount: toMoney(toCents(only.amount), currency), days: only.days, monthDays }
        : null,
    explanation: {
      code: effect === "earning" ? "payroll.earning" : "payroll.deduction",
      params: { componentCode: code },
      children:
        isWhole || !prorate
          ? undefined
          : parts.map(({ days }, index) => ({
              code: "payroll.earning_segment",
              params: { days },
              value: toMoney(amounts[index] ?? 0, currency),
            })),
    },
  };
}

function incomeTax(taxed: number, { taxBrackets }: PayRules, atHome: (pounds: number) => number, home: Currency) {
  const children: ExplanationNode[] = [];
  let cents = 0;
  for (const [index, { from, rate }] of taxBrackets.entries()) {
    // A bracket ends where the next one starts, and the last has no end, so the brackets must be
    // in rising order of from.
    const to = taxBrackets[index + 1]?.from ?? Number.POSITIVE_INFINITY;
    // Only the pay inside the bracket is taxed at its rate. With 2500 pounds taxed, brackets from
    // 0 at 0 and from 1000 at 0.1 give 250000 - 100000 = 150000 cents in the second, so 15000 of
    // tax.
    const inBracket = Math.min(taxed, to * 100) - from * 100;
    const tax = atHome(Math.max(inBracket, 0) * rate);
    if (tax <= 0) continue;
    cents += tax;
    const params = {
      from: toMoney(from * 100, "SYP"),
      taxedAmount: toMoney(rounded(inBracket, "SYP"), "SYP"),
      rate: `${rate * 100}%`,
    };
    children.push({ code: "payroll.tax_bracket", params, value: toMoney(tax, home) });
  }
  return { cents, children };
}

/**
 * Both sums are cents, given in the from currency and received in the to currency.
 */
export type Transfer = { from: Currency; to: Currency; given: number; received: number };

/** Where one currency does not cover what is taken in it, the other one helps out. */
function coverShortfall(net: CentsPair, rate: number): Transfer | null {
  const to = net.SYP < 0 ? "SYP" : net.USD < 0 ? "USD" : null;
  if (!to || !rate) return null;
  const from = to === "SYP" ? "USD" : "SYP";
  // This also ends the case where both are below zero: pounds are then the ones to be helped, and
  // dollars have nothing to give.
  if (net[from] <= 0) return null;
  // Rounded up so that the gap closes fully: 100000 cents of a pound short at a rate of 118 take
  // 848 cents of a dollar, not 847. The other way it goes up to a whole pound: 1001 cents of a
  // dollar need 118118, so 118200 is given.
  const wanted = to === "SYP" ? Math.ceil(-net.SYP / rate) : Math.ceil((-net.USD * rate) / 100) * 100;
  const given = Math.min(wanted, net[from]);
  const worth = to === "SYP" ? given * rate : given / rate;
  // When the full amount could be given, exactly the shortfall is received, which brings that net
  // to 0 with no remainder from rounding. Otherwise the worth of what there was is all that comes
  // over.
  return { from, to, given, received: given === wanted ? -net[to] : rounded(worth, to) };
}

/** Under the net of each currency all that it is made of, with its sign. */
function explainNet(lines: EngineLine[], net: CentsPair, transfer: Transfer | null): ExplanationNode {
  const children = (["SYP", "USD"] as const).flatMap((currency): ExplanationNode[] => {
    const own = lines.filter(({ amount, effect }) => amount.currency === currency && effect !== "employer");
    const moved = transfer?.to === currency ? transfer.received : transfer?.from === currency ? -transfer.given : 0;
    // A currency with neither lines nor a transfer gets no node, rather than a net of zero.
    if (!own.length && !moved) return [];
    const parts = own.map(({ explanation, effect }) => (effect === "earning" ? explanation : negated(explanation)));
    if (moved) parts.push({ code: "payroll.currency_transfer", params: {}, value: toMoney(moved, currency) });
    return [{ code: "payroll.net", params: {}, value: toMoney(net[currency], currency), children: parts }];
  });
  return { code: "payroll.result", params: {}, children };
}

/**
 * Turns the sign of a whole tree, so that the parts of a deduction still add up to it. A node
 * without a value stays without one.
 */
export function negated({ value, children, ...node }: ExplanationNode): ExplanationNode {
  const turned =
    typeof value === "object" ? toMoney(-toCents(value.amount), value.currency) : value === undefined ? value : -value;
  return { ...node, value: turned, children: children?.map(negated) };
}
