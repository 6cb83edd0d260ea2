import type { EngineLine } from "../../src/contracts/payroll-run-details";
import type { Payslip } from "../../src/contracts/payslips";
import type { Money } from "../../src/contracts/values";
import { Refusal } from "../core/refusal";
import type { WithRuns } from "./area";
import { toCents, toMoney } from "./cents";
import type { Transfer } from "./engine";
import { lastDayOf } from "./month-inputs";
import { isTax, type PaidPerson } from "./run-figures";
import type { RunRow } from "./runs";

type Line = Payslip["earnings"][number];

/** The currencies in which there is something; pounds where there is nothing at all. */
function amountsOf(lines: { amount: Money }[]): Money[] {
  const sums = { SYP: 0, USD: 0 };
  for (const { amount } of lines) sums[amount.currency] += toCents(amount.amount);
  const filled = (["SYP", "USD"] as const).filter((currency) => sums[currency]);
  return (filled.length ? filled : (["SYP"] as const)).map((currency) => toMoney(sums[currency], currency));
}
export const netOf = ({ result }: PaidPerson) =>
  result ? amountsOf([{ amount: result.net.SYP }, { amount: result.net.USD }]) : [];

function slipLine({ code, refId, label, amount, basis, explanation: { params } }: EngineLine): Line {
  const [quantity = null, unit = null] = (
    basis && basis.days < basis.monthDays
      ? [basis.days, "days"]
      : "days" in params
        ? [params.days, "days"]
        : "minutes" in params
          ? [params.minutes, "minutes"]
          : "quantity" in params
            ? [params.quantity, "hours"]
            : []
  ) as [unknown?, Line["unit"]?];
  return {
    lineCode: code,
    refId,
    labelAr: label?.nameAr ?? null,
    labelEn: label?.nameEn ?? null,
    quantity: quantity === null ? null : String(quantity),
    unit,
    month: typeof params.month === "string" ? params.month : null,
    amount,
  };
}

const masked = (number: string | null | undefined) => (number ? `••••${number.slice(-4)}` : null);

/** What a person reads of their pay. */
export function payslipOf(company: WithRuns, run: RunRow, person: PaidPerson): Payslip {
  const { employees, jobTitles, departments, branches, paymentAccounts, advances, setting } = company;
  const { result, employeeId } = person;
  if (!result) throw new Refusal("PAYSLIP_NOT_FOUND");
  const employee = employees.get(employeeId);
  const [title, department, branch] = [
    jobTitles.peek(employee.jobTitleId),
    departments.peek(employee.departmentId),
    branches.peek(employee.branchId),
  ];
  const linesOf = (test: (line: EngineLine) => boolean) => result.lines.filter(test);
  const earnings = linesOf(({ effect }) => effect === "earning");
  const deductions = linesOf(({ effect }) => effect === "deduction");
  const { insuredWage, transfer } = result.totals as { insuredWage: Money | null; transfer: Transfer | null };
  const isInDollars = result.lines.some(({ amount }) => amount.currency === "USD");
  return {
    payrollRunId: run.id,
    period: run.month,
    payDate: run.paidOn ?? run.payDate,
    referenceNo: `PS-${run.month}-${employee.employeeCode}`,
    employee: {
      employeeId,
      employeeCode: employee.employeeCode,
      nameAr: employee.nameAr,
      nameEn: employee.nameEn,
      jobTitleAr: title?.nameAr ?? null,
      jobTitleEn: title?.nameEn ?? null,
      departmentAr: department?.nameAr ?? null,
      departmentEn: department?.nameEn ?? null,
      branchAr: branch?.nameAr ?? null,
      branchEn: branch?.nameEn ?? null,
      hireDate: employee.hireDate,
    },
    exchangeRate:
      run.exchangeRate && isInDollars ? { rate: run.exchangeRate.rate, source: run.exchangeRate.source.kind } : null,
    earnings: earnings.map(slipLine),
    deductions: deductions.map(slipLine),
    employerBorneTax: linesOf((line) => isTax(line) && line.effect === "employer").map(slipLine),
    totals: { earnings: amountsOf(earnings), deductions: amountsOf(deductions), net: netOf(person) },
    currencyTransfer: transfer && {
      from: transfer.from,
      to: transfer.to,
      shortfall: toMoney(transfer.received, transfer.to),
      converted: toMoney(transfer.given, transfer.from),
    },
    payments: result.payments.map(({ method, accountId, amount, fallbackFrom }) => {
      const account = paymentAccounts.peek(accountId);
      return {
        method,
        institutionName: account?.institutionName ?? null,
        accountMasked: masked(account?.accountNumber ?? account?.iban ?? account?.walletNumber),
        amount,
        temporary: fallbackFrom !== null,
      };
    }),
    advances: deductions
      .filter(({ code }) => code === "advance_installment")
      .map(({ refId, amount }) => {
        const { amount: given, ledger } = advances.get(refId ?? "");
        const until = ledger.filter(({ onDate }) => onDate <= lastDayOf(run.month));
        const left = until.reduce((rest, line) => rest - toCents(line.amount.amount), toCents(given.amount));
        return { advanceId: refId ?? "", installment: amount, remainingAfter: toMoney(left, given.currency) };
      }),
    insuredWage: setting("payslipShowsInsuredWage") ? insuredWage : null,
    explanation: result.explanation,
  };
}
