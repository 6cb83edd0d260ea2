/*
 * Turns payments into the sheet that a bank or a wallet service takes in, following a template's
 * columns, date form and decimals. paymentSheet checks the account numbers first and the amounts
 * second, and returns a failure naming the employees instead of a sheet if either check finds
 * somebody. Otherwise it fills the rows and adds up what stands in them. Amounts are in cents
 * inside the rows and become units again for the totals. generalSpec supplies a plain layout to
 * use or to build a template on.
 */
import type { Employee } from "../../src/contracts/employees";
import type { PaymentAccount } from "../../src/contracts/payment-accounts";
import {
  defaultPaymentFileSpec,
  type PaymentFileColumn,
  type PaymentFileSpec,
} from "../../src/contracts/payment-files";
import type { Money } from "../../src/contracts/values";
import type { Language } from "../core/server";
import { toCents } from "./cents";
import { type PaySheet, totalsByCurrency } from "./sheet";

/** One payment to an account, with what a bank may want to know of it. */
export type FilePayment = {
  employee: Employee;
  /**
   * May be missing; that stops the file only if the template has a column for an account number.
   */
  account: Partial<PaymentAccount> | undefined;
  amount: Money;
};
/**
 * What is the same for every row of a file.
 */
export type FileFrame = {
  month: string;
  payDate: string;
  reference: string;
  legalEntity: { nameAr: string | null; nameEn: string | null };
  debitAccount: string | null;
};

/** Why a file cannot be made, and because of whom. */
export type FileFailure = {
  code: "PAYROLL_OUTPUT_ACCOUNT_MISSING" | "PAYROLL_OUTPUT_AMOUNT_PRECISION" | "INTERNAL_ERROR";
  /**
   * Everybody whom the failed check found, not just the first.
   */
  employeeIds: string[];
};

const text = (header: string, source: PaymentFileColumn["source"]): PaymentFileColumn => ({ header, source });
/** For a bank that has no template. */
export const generalSpec = (channel: "bank" | "sham_cash", language: Language): PaymentFileSpec => {
  // The headings and the names in the rows follow the same language.
  const [name, account, amount, currency] =
    language === "ar" ? ["الاسم", "رقم الحساب", "المبلغ", "العملة"] : ["Name", "Account", "Amount", "Currency"];
  // The channel decides which number fills the account column: a bank's account number or the
  // wallet's.
  return {
    ...defaultPaymentFileSpec,
    nameLocale: language,
    columns: [
      text("#", "sequence"),
      text(name ?? "", "employee.name"),
      text(account ?? "", channel === "bank" ? "account.number" : "account.walletNumber"),
      text(amount ?? "", "payment.amount"),
      text(currency ?? "", "payment.currency"),
    ],
  };
};

/**
 * These must be filled in and are not cut to a column's length, since a shortened number would
 * point to another account or to none.
 */
const accountSources = new Set<PaymentFileColumn["source"]>(["account.number", "account.iban", "account.walletNumber"]);

/** Lays payments out as a template says. An account number or an amount is never shortened: then there is no file. */
export function paymentSheet(
  title: string,
  spec: PaymentFileSpec,
  payments: FilePayment[],
  frame: FileFrame,
): PaySheet | FileFailure {
  const language = spec.nameLocale;
  // An empty name counts as missing, so the other language steps in; with neither the cell is an
  // empty text.
  const named = ({ nameAr, nameEn }: { nameAr: string | null; nameEn: string | null }) =>
    (language === "ar" ? nameAr || nameEn : nameEn || nameAr) ?? "";
  // 2026-06-07 becomes 07/06/2026 or 20260607; for any other setting it stays as it is.
  const day = (date: string) => {
    const [year, month, date2] = date.split("-");
    if (spec.date === "DD/MM/YYYY") return `${date2}/${month}/${year}`;
    return spec.date === "YYYYMMDD" ? `${year}${month}${date2}` : date;
  };
  // Works out every possible value for a payment and picks the one that the column asks for.
  // First, father's and family name are the Arabic ones whatever the language.
  const cellOf = ({ source, constant = "" }: PaymentFileColumn, one: FilePayment, index: number) => {
    const { employee, account, amount } = one;
    const values: Record<PaymentFileColumn["source"], string | number | null | undefined> = {
      sequence: index + 1,
      "employee.code": employee.employeeCode,
      "employee.name": named(employee),
      "employee.firstName": employee.firstNameAr,
      "employee.fatherName": employee.fatherNameAr,
      "employee.familyName": employee.familyNameAr,
      "employee.nationalId": employee.nationalId,
      "account.number": account?.accountNumber,
      "account.iban": account?.iban,
      "account.walletNumber": account?.walletNumber,
      "account.institutionCode": account?.institutionCode,
      "account.institutionName": account?.institutionName,
      "payment.amount": toCents(amount.amount),
      "payment.currency": amount.currency,
      "run.period": frame.month,
      "run.payDate": day(frame.payDate),
      "run.reference": frame.reference,
      "company.debitAccount": frame.debitAccount,
      "legalEntity.name": named(frame.legalEntity),
      constant,
    };
    // A value that is not known becomes null, an empty cell.
    return values[source] ?? null;
  };

  const fail = (code: FileFailure["code"], who: FilePayment[]): FileFailure => ({
    code,
    employeeIds: who.map(({ employee }) => employee.id),
  });
  // One bad number fails the whole file. With a column of at most 10 characters, a 12-digit
  // account is reported and not cut; without a set length the limit is 200.
  const unreadable = payments.filter((one, index) =>
    spec.columns.some((column) => {
      if (!accountSources.has(column.source)) return false;
      const number = String(cellOf(column, one, index) ?? "");
      return !number || number.length > (column.maxLength ?? 200);
    }),
  );
  if (unreadable.length) return fail("PAYROLL_OUTPUT_ACCOUNT_MISSING", unreadable);
  // In cents 1250.50 is 125050, which leaves 50 when divided by 100, so a template without
  // decimals refuses it. 1250.00 leaves nothing and passes.
  const uneven = payments.filter(({ amount }) => spec.amount.decimals === 0 && toCents(amount.amount) % 100 !== 0);
  if (uneven.length) return fail("PAYROLL_OUTPUT_AMOUNT_PRECISION", uneven);

  const rows = payments.map((one, index) =>
    spec.columns.map((column) => {
      const value = cellOf(column, one, index);
      // Only texts are cut, and an amount is spared whatever length its column has.
      const mayCut = column.maxLength && column.source !== "payment.amount" && !accountSources.has(column.source);
      return mayCut && typeof value === "string" ? value.slice(0, column.maxLength) : value;
    }),
  );
  // Gives -1 for a template without an amount column; the totals then come from the payments
  // themselves.
  const amountAt = spec.columns.findIndex(({ source }) => source === "payment.amount");
  // Rows and payments have the same order, so a row's place finds its currency. A cell of 125050
  // counts as 1250.5 in the totals.
  return {
    title,
    facts: [],
    language,
    columns: spec.columns.map(({ header, source }) => ({
      header,
      kind: source === "payment.amount" ? "amount" : source === "sequence" ? "number" : "text",
      decimals: spec.amount.decimals === 0 ? 0 : 2,
    })),
    parts: [{ title: null, rows }],
    sum: spec.totalsRow?.label ?? null,
    // Of what stands in the file, so that it can be held against what the run pays.
    totals: totalsByCurrency(
      amountAt < 0
        ? payments.map(({ amount }) => amount)
        : rows.map((row, index) => ({
            amount: String(Number(row[amountAt]) / 100),
            currency: payments[index]?.amount.currency ?? "SYP",
          })),
    ),
    layout: spec,
  };
}
