/*
 * Turns a payroll run into the printable or exportable sheets that a wish asks for. A wish is
 * first narrowed to the people it covers, then sheetOf picks a branch by kind: bank and Sham Cash
 * files go through paymentFile and a template, while cash, insurance, tax and summary sheets are
 * built here as plain columns and rows. Figures come from the run's calculated results and are not
 * worked out again. Amount cells travel as hundredths until a writer formats them. The caller gets
 * a sheet, null for an empty list, or a failure with a code from the payment files.
 */
import type { PayrollOutput } from "../../src/contracts/payroll-outputs";
import type { Currency } from "../../src/contracts/values";
import type { Language } from "../core/server";
import type { WithRuns } from "./area";
import { toCents } from "./cents";
import { type FileFailure, generalSpec, paymentSheet } from "./payment-file";
import { employerCost, inPounds, isTax, type PaidPerson } from "./run-figures";
import type { RunRow } from "./runs";
import { type PaySheet, type SheetColumn, totalsByCurrency } from "./sheet";

/**
 * The part of an output request that decides who and what goes into a sheet. Where currency is
 * missing the code falls back to SYP, and where locale is missing to Arabic.
 */
export type SheetWish = Pick<
  PayrollOutput,
  "kind" | "currency" | "locale" | "institutionCode" | "branchId" | "employeeIds"
>;

/**
 * Both languages must keep the same keys, because the code indexes by language first and then
 * reads the same key. The titles are keyed by output kind, so a new kind needs a title in each
 * language.
 */
const heads = {
  ar: {
    code: "الرقم",
    name: "الاسم",
    nationalId: "الرقم الوطني",
    amount: "المبلغ",
    signature: "التوقيع",
    insuredShare: "حصة الموظف",
    employerShare: "حصة الشركة",
    sum: "المجموع",
    taxed: "الدخل",
    tax: "الضريبة",
    department: "القسم",
    people: "الموظفين",
    earnings: "الاستحقاقات",
    deductions: "الاستقطاعات",
    cost: "كلفة الشركة",
    others: "أقسام أخرى",
    inPounds: "المبالغ بالليرة السورية",
    titles: {
      bank_file: "ملف البنك",
      sham_cash_file: "كشف شام كاش",
      cash_sheet: "كشف الرواتب النقدية",
      insurance_sheet: "كشف التأمينات الاجتماعية",
      tax_sheet: "كشف ضريبة الدخل",
      management_summary: "ملخص الرواتب للإدارة",
      payslip_bundle: "كتاب القسائم",
    },
  },
  en: {
    code: "Code",
    name: "Name",
    nationalId: "National ID",
    amount: "Amount",
    signature: "Signature",
    insuredShare: "Employee's share",
    employerShare: "Company's share",
    sum: "Total",
    taxed: "Income",
    tax: "Tax",
    department: "Department",
    people: "Employees",
    earnings: "Earnings",
    deductions: "Deductions",
    cost: "Cost to the company",
    others: "Other departments",
    inPounds: "Amounts in Syrian pounds",
    titles: {
      bank_file: "Bank file",
      sham_cash_file: "Sham Cash sheet",
      cash_sheet: "Cash salaries",
      insurance_sheet: "Social insurance",
      tax_sheet: "Income tax",
      management_summary: "Payroll summary",
      payslip_bundle: "Payslips",
    },
  },
};
/**
 * The two invisible characters isolate the month as left-to-right text, so "2026-05" keeps its
 * order of digits inside an Arabic title.
 */
export const titleOf = (kind: PayrollOutput["kind"], month: string, language: Language) =>
  `${heads[language].titles[kind]} \u2066${month}\u2069`;

/** Lays out what a run gives out. Its figures are the run's own lines and payments. */
export function makeRunSheets(company: WithRuns) {
  const { employees, branches, departments, paymentAccounts, paymentTemplates, legalEntities, pay, setting } = company;
  // An empty name counts as missing here, because || passes over it to the name in the other
  // language. A missing row gives an empty text instead of an error, so callers may pass the
  // result of a peek.
  const named = (row: { nameAr: string | null; nameEn: string | null } | undefined, language: Language) =>
    (language === "ar" ? row?.nameAr || row?.nameEn : row?.nameEn || row?.nameAr) ?? "";

  // The two filters add up: a person must pass both. Leaving out employeeIds means no restriction,
  // whereas an empty list lets nobody through. The branch is the one on the employee's record now,
  // not one stored with the run.
  const peopleFor = (run: RunRow, { branchId, employeeIds }: SheetWish) =>
    pay
      .peopleIn(run)
      .filter(({ employeeId }) => !employeeIds || employeeIds.includes(employeeId))
      .filter(({ employeeId }) => !branchId || employees.get(employeeId).branchId === branchId);

  // Gives one entry per matching payment, not per person, so somebody paid into two accounts by
  // the same method appears twice. A person whose calculation has no result adds nothing. The
  // account may be absent, which is why later code reads it with a question mark.
  const paymentsOf = (people: PaidPerson[], method: string, currency: Currency) =>
    people.flatMap(({ employeeId, result }) =>
      (result?.payments ?? [])
        .filter((payment) => payment.method === method && payment.amount.currency === currency)
        .map(({ amount, accountId }) => ({
          employee: employees.get(employeeId),
          account: paymentAccounts.peek(accountId),
          amount,
        })),
    );

  // Collects the payments of one channel and currency, chooses a template, lets paymentSheet lay
  // them out, and checks the total before handing the sheet over.
  function paymentFile(run: RunRow, wish: SheetWish, language: Language): PaySheet | FileFailure | null {
    const channel = wish.kind === "bank_file" ? "bank" : "sham_cash";
    const currency = wish.currency ?? "SYP";
    const all = paymentsOf(peopleFor(run, wish), channel, currency);
    // Without an institution in the wish the payments of the whole channel stay in. With one, a
    // payment that has no account drops out, since its institution cannot match.
    const payments = all.filter(
      ({ account }) => !wish.institutionCode || account?.institutionCode === wish.institutionCode,
    );
    if (!payments.length) return null;
    // A template without a currency fits whichever is asked for, and one without a legal entity
    // fits the run's own. The institution must be equal in the strict sense. When several fit, the
    // last one in the table's order wins; when none does, the general layout of the channel is
    // used.
    const template = paymentTemplates
      .where(({ archivedAt }) => !archivedAt)
      .filter((one) => one.channel === channel && one.institutionCode === wish.institutionCode)
      .filter(
        (one) =>
          (!one.currency || one.currency === currency) &&
          (one.legalEntityId ?? run.legalEntityId) === run.legalEntityId,
      )
      .at(-1);
    const sheet = paymentSheet(
      titleOf(wish.kind, run.month, language),
      template?.spec ?? generalSpec(channel, "ar"),
      payments,
      {
        month: run.month,
        payDate: run.payDate,
        reference: `PR-${run.month}`,
        legalEntity: legalEntities.get(run.legalEntityId),
        debitAccount: template?.debitAccount ?? null,
      },
    );
    // Only the failure is expected to carry a code, so this test tells the two results apart and
    // passes the failure on unchanged.
    if ("code" in sheet) return sheet;
    // A file that pays another sum than the run does must not reach a bank.
    const due = totalsByCurrency(payments.map(({ amount }) => amount));
    // The totals are compared as text, so the currencies must come in the same order and the
    // amounts in the same written form. Payments of 100.10 and 200.20 must come back as one total
    // of 300.30. A mismatch belongs to no single person, hence the empty list.
    return JSON.stringify(due) === JSON.stringify(sheet.totals) ? sheet : { code: "INTERNAL_ERROR", employeeIds: [] };
  }

  /** Null where there is nothing to list. */
  function sheetOf(run: RunRow, wish: SheetWish): PaySheet | FileFailure | null {
    const language = wish.locale ?? "ar";
    const texts = heads[language];
    // The payment files leave here because their columns come from a template, not from the fixed
    // ones below.
    if (wish.kind === "bank_file" || wish.kind === "sham_cash_file") return paymentFile(run, wish, language);
    const people = peopleFor(run, wish);
    const frame = {
      title: titleOf(wish.kind, run.month, language),
      facts: [named(legalEntities.get(run.legalEntityId), language)],
      language,
      sum: texts.sum,
    };
    // Widths are shares of the paper, not units. On the cash sheet they add up to 0.4 + 0.6 + 2 +
    // 1.1 + 1.6 = 5.7, so the name gets 2 / 5.7, about 35 percent of the line.
    const number: SheetColumn = { header: "#", kind: "number", width: 0.4 };
    const code: SheetColumn = { header: texts.code, kind: "text", width: 0.6 };
    const name: SheetColumn = { header: texts.name, kind: "text", width: 2 };
    const nationalId: SheetColumn = { header: texts.nationalId, kind: "text", width: 1.2 };
    const amount = (header: string): SheetColumn => ({ header, kind: "amount", width: 1.1 });

    if (wish.kind === "cash_sheet") {
      const currency = wish.currency ?? "SYP";
      const payments = paymentsOf(people, "cash", currency);
      // With the setting on there is one part for each branch that has a payment, in the order the
      // branches first turn up. Otherwise the single null stands for one untitled part with every
      // payment.
      const places = setting("cashSheetByBranch") ? new Set(payments.map(({ employee }) => employee.branchId)) : [null];
      // The index is taken after the filter, so numbering starts again at 1 in each part. The null
      // at the end of a row leaves the signature cell empty for a pen.
      const parts = [...places].map((branchId) => ({
        title: branchId && named(branches.peek(branchId), language),
        rows: payments
          .filter(({ employee }) => !branchId || employee.branchId === branchId)
          .map((one, index) => [
            index + 1,
            one.employee.employeeCode,
            named(one.employee, language),
            toCents(one.amount.amount),
            null,
          ]),
      }));
      // With no payments the left side is false and the result becomes null, so no empty sheet is
      // made.
      return (
        (payments.length > 0 && {
          ...frame,
          facts: [...frame.facts, currency],
          columns: [number, code, name, amount(texts.amount), { header: texts.signature, kind: "text", width: 1.6 }],
          parts,
          totals: totalsByCurrency(payments.map((one) => one.amount)),
        }) ||
        null
      );
    }

    // Adds up the lines that pass the test, in hundredths of a pound. A person without a result
    // counts as 0.
    const poundsOf = ({ result }: PaidPerson, test: (line: { code: string; effect: string }) => boolean) =>
      (result?.lines ?? []).reduce((sum, line) => sum + (test(line) ? inPounds(line) : 0), 0);
    // Goes back from hundredths to a money value, so these totals have the same form as those of
    // the payments. A sum of 0 gives an empty list.
    const inSum = (cents: number) => totalsByCurrency([{ amount: String(cents / 100), currency: "SYP" }]);
    const inPoundsFrame = { ...frame, facts: [...frame.facts, texts.inPounds] };

    if (wish.kind === "insurance_sheet" || wish.kind === "tax_sheet") {
      const isInsurance = wish.kind === "insurance_sheet";
      // Each person gets a pair of figures: employee's and company's share for insurance, or
      // income and tax for the tax sheet.
      const listed = people.flatMap((person) => {
        const shares = isInsurance
          ? (["insurance_employee", "insurance_employer"] as const).map((share) =>
              poundsOf(person, (line) => line.code === share),
            )
          : [poundsOf(person, ({ effect }) => effect === "earning"), poundsOf(person, isTax)];
        // The second figure decides who is listed. Somebody with an income of 500000 and a tax of
        // 0 is left out of the tax sheet.
        return shares.at(-1) ? [{ employee: employees.get(person.employeeId), shares }] : [];
      });
      if (!listed.length) return null;
      const [first = "", second = ""] = isInsurance
        ? [texts.insuredShare, texts.employerShare]
        : [texts.taxed, texts.tax];
      // The total differs by kind. Shares of 700 and 1700 add 2400 to an insurance total, but an
      // income of 100000 with a tax of 5000 adds only the 5000.
      return {
        ...inPoundsFrame,
        columns: [number, code, name, nationalId, amount(first), amount(second)],
        parts: [
          {
            title: null,
            rows: listed.map(({ employee, shares }, index) => [
              index + 1,
              employee.employeeCode,
              named(employee, language),
              employee.nationalId ?? employee.passportNumber ?? null,
              ...shares,
            ]),
          },
        ],
        totals: inSum(
          listed.reduce((sum, { shares }) => sum + (isInsurance ? (shares[0] ?? 0) : 0) + (shares[1] ?? 0), 0),
        ),
      };
    }

    // By department. What only a few people earn is not told apart.
    const groups = new Map<string | null, PaidPerson[]>();
    // Appends to a group or starts it. The null key gathers people without a department and,
    // later, the members of small ones.
    const join = (id: string | null, members: PaidPerson[]) => groups.set(id, [...(groups.get(id) ?? []), ...members]);
    for (const person of people) join(employees.get(person.employeeId).departmentId, [person]);
    // Loops over a copy, because the body removes groups and may add the null one. With a minimum
    // of 3, departments of 5, 2 and 1 people become one row of 5 and one of 3 for the others.
    for (const [id, members] of [...groups])
      if (id && members.length < setting("payrollSummaryMinGroupSize")) {
        groups.delete(id);
        join(null, members);
      }
    // The head count includes people without a result, though they add 0 to the sums. The order of
    // the cells must follow the columns below.
    const rows = Array.from(groups, ([id, members]) => {
      const sum = (of: (person: PaidPerson) => number) => members.reduce((total, person) => total + of(person), 0);
      const earned = sum((person) => poundsOf(person, ({ effect }) => effect === "earning"));
      const taken = sum((person) => poundsOf(person, ({ effect }) => effect === "deduction"));
      const cost = sum(({ result }) => (result ? employerCost(result) : 0));
      return [id ? named(departments.peek(id), language) : texts.others, members.length, earned, taken, cost];
    });
    // The total is the cost to the company, the fifth cell of each row, and not the earnings.
    return {
      ...inPoundsFrame,
      columns: [
        { header: texts.department, kind: "text", width: 2 },
        { header: texts.people, kind: "number", width: 0.7 },
        amount(texts.earnings),
        amount(texts.deductions),
        amount(texts.cost),
      ],
      parts: [{ title: null, rows }],
      totals: inSum(rows.reduce((sum, row) => sum + Number(row[4]), 0)),
    };
  }
  return { sheetOf, peopleFor };
}
