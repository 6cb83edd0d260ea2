/*
 * Fills the standard demo company with a payroll past: one-off entries, advances with their
 * ledgers, a bank file template, an unfinished formula and daily mission rates. Months are counted
 * back from the company's clock, so the data moves along with the day it is seeded. The two lists
 * name people by place, and seedInputs turns each place into an employee id. Payroll runs have to
 * be there before it is called, because the repayments of the advances are written against locked
 * runs; without them an advance gets no installments.
 */
import { nextMonth } from "../../src/contracts/deduction-plan";
import type { Company } from "../company";
import { addDays } from "../core/clock";
import { money } from "../core/money";
import { lastDayOf } from "./month-inputs";
import { generalSpec } from "./payment-file";
import type { AdvanceRow, EntryRow } from "./records";

/**
 * Whatever an entry names beyond its place and age replaces the defaults that seedInputs lays
 * under it.
 */
type Entry = Partial<EntryRow> & { to: number; ago: number; amount: EntryRow["amount"] };
const pounds = (amount: number) => money(String(amount), "SYP");

/** Bonuses, deductions and what else came into single months, by place of the person and how many months ago. */
const entries: Entry[] = [
  { to: 26, ago: 1, code: "commission", amount: pounds(6500) },
  { to: 23, ago: 1, code: "bonus", amount: pounds(4000), reasonCode: "performance" },
  { to: 41, ago: 1, kind: "deduction", code: "damage", amount: pounds(1250), reasonCode: "damage" },
  { to: 22, ago: 2, code: "incentive", amount: pounds(9000), taxTreatment: "regular", reasonCode: "agreement" },
  { to: 23, ago: 2, code: "bonus", amount: pounds(3000), reasonCode: "performance" },
  { to: 23, ago: 3, code: "bonus", amount: pounds(3000), status: "voided", voidReasonCode: "mistake" },
  { to: 17, ago: 3, code: "bonus", amount: money("50", "USD"), reasonCode: "performance" },
  { to: 8, ago: 6, code: "allowance_adjustment", amount: pounds(5000), taxable: false, reasonCode: "correction" },
  // Not whole, as the bank's template below wants it.
  { to: 55, ago: 4, code: "incentive", amount: money("1250.50", "SYP"), reasonCode: "performance" },
  {
    to: 60,
    ago: 2,
    kind: "deduction",
    code: "loan_repayment_external",
    amount: pounds(45_000),
    reasonCode: "agreement",
  },
];

/**
 * Both sum and part are whole pounds: what was handed over, and what one month's pay gives back.
 */
type Given = Partial<AdvanceRow> & { to: number; ago: number; sum: number; part: number };
/** Money given ahead of pay: still owed, paid back, written off, called off. */
const given: Given[] = [
  { to: 23, ago: 4, sum: 24_000, part: 4000 },
  { to: 27, ago: 9, sum: 15_000, part: 3000, status: "settled" },
  { to: 33, ago: 3, sum: 30_000, part: 5000, disbursementMethod: "transfer" },
  { to: 65, ago: 8, sum: 12_000, part: 2000, status: "written_off" },
  { to: 40, ago: 2, sum: 8000, part: 2000, status: "cancelled" },
];

/** A bank's layout without decimals: the month that has some gets no file. */
function seedTemplates({ clock, legalEntities, paymentTemplates }: Company) {
  // Zero decimals replace what generalSpec sets, and this is what makes paymentSheet refuse a
  // whole file over one amount such as 1250.50.
  clock.at(`${addDays(clock.today(), -200)}T08:00:00.000Z`, () =>
    paymentTemplates.add({
      nameAr: "ملف مصرف النخيل",
      nameEn: "Nakheel Bank file",
      channel: "bank",
      format: "xlsx",
      spec: {
        ...generalSpec("bank", "ar"),
        amount: { decimals: 0, decimalSeparator: ".", thousandsSeparator: "" },
        totalsRow: { label: "المجموع" },
      },
      institutionCode: null,
      legalEntityId: legalEntities.idAt(2),
      currency: "SYP",
      presetKey: null,
      debitAccount: "100200417755",
      debitAccountMasked: "••••7755",
      archivedAt: null,
    }),
  );
}

export function seedInputs(company: Company) {
  const { clock, options, employees, payrollEntries, advances, payrollRuns, missionPolicies, somebody } = company;
  if (options.company !== "standard") return;
  const by = somebody("hr").user.id;
  const thisMonth = clock.today().slice(0, 7);
  const at = (month: string, day: string) => `${month}-${day}T08:30:00.000Z`;

  // The place and the age are taken out here so that the spread at the end does not carry them
  // into the stored row.
  for (const { to, ago, ...entry } of entries) {
    const employee = employees.get(employees.idAt(to));
    // A negative step goes back: with 2026-06 as this month, an entry of 2 months ago lands in
    // 2026-04.
    const month = nextMonth(thisMonth, -ago);
    const isVoided = entry.status === "voided";
    // The entry is spread last, so its own kind, code or status wins over the defaults. Tax
    // follows from the kind: a deduction is not taxable and has no treatment, anything else is
    // taxed as one-time unless the entry says otherwise, as the allowance adjustment does.
    payrollEntries.add({
      employeeId: employee.id,
      employeeCode: employee.employeeCode,
      month,
      kind: "one_time_earning",
      code: "bonus",
      days: null,
      taxable: entry.kind !== "deduction",
      taxTreatment: entry.kind === "deduction" ? null : "one_time",
      sourceType: "manual",
      sourceId: null,
      reasonCode: "other",
      note: null,
      status: "active",
      voidedAt: isVoided ? at(month, "21") : null,
      voidedBy: isVoided ? by : null,
      voidReasonCode: null,
      createdBy: by,
      createdAt: at(month, "20"),
      updatedAt: at(month, "20"),
      ...entry,
    });
  }

  // The status is pulled out with a default because the ledger and the reason below depend on it.
  for (const { to, ago, sum, part, status = "active", ...advance } of given) {
    const employeeId = employees.idAt(to);
    const month = nextMonth(thisMonth, -ago);
    const ledger: AdvanceRow["ledger"] = [];
    // An id is the first 24 characters of the employee's id and a 12-digit counter that starts
    // anew with each advance. The ids differ only as long as nobody stands twice in the list
    // above.
    const write = (
      kind: (typeof ledger)[number]["kind"],
      amount: number,
      onDate: string,
      payrollRunId: string | null,
    ) =>
      ledger.push({
        id: `${employeeId.slice(0, 24)}${String(ledger.length + 1).padStart(12, "0")}`,
        kind,
        amount: pounds(amount),
        payrollRunId,
        onDate,
        reversesId: null,
        createdAt: `${onDate}T09:00:00.000Z`,
      });
    const { legalEntityId } = employees.get(employeeId);
    // Repayment starts the month after the money was given and stops before the current month. For
    // 24,000 given 4 months ago that is at most three installments of 4000, so 12,000 is still
    // owed; the settled 15,000 reaches zero after five.
    let left = sum;
    // What the final runs have taken.
    for (let later = 1; later < ago && left > 0 && status !== "cancelled"; later++) {
      const paid = nextMonth(month, later);
      const run = payrollRuns.find((one) => one.month === paid && one.legalEntityId === legalEntityId && one.lockedAt);
      // The first month without a locked run of the same legal entity ends the repayments, so the
      // ledger has no gaps. A written-off advance stops after three: 12,000 less 3 × 2000 leaves
      // 6000 for the write-off entry.
      if (!run || (status === "written_off" && later > 3)) break;
      // The smaller of the two keeps a last installment from taking more than is owed.
      write("installment", Math.min(part, left), lastDayOf(paid), run.id);
      left -= part;
    }
    if (status === "written_off") write("write_off", left, addDays(clock.today(), -50), null);
    // The ledger has to be complete by now, as it goes in with the row.
    advances.add({
      employeeId,
      amount: pounds(sum),
      installmentAmount: pounds(part),
      firstMonth: nextMonth(month, 1),
      disbursedOn: `${month}-18`,
      disbursementMethod: "cash",
      orderNo: 1,
      purpose: "salary",
      requestId: null,
      status,
      reasonCode: status === "cancelled" ? "request" : null,
      note: null,
      ledger,
      adjustments: [],
      createdAt: at(month, "18"),
      updatedAt: at(month, "18"),
      ...advance,
    });
  }

  seedTemplates(company);
  // A formula that somebody left unfinished: the run of the trouble's month cannot count its employee.
  company.payFormulas.follow({
    employeeId: employees.idAt(57),
    payComponentId: company.payComponents.find(({ code }) => code === "sales_commission")?.id ?? "",
    formula: "basic * (0.1",
    currency: "SYP",
    validFrom: `${nextMonth(thisMonth, -2)}-01`,
    createdBy: by,
  });
  // Twelve months back is earlier than the oldest record above, which is nine months old.
  const since = `${nextMonth(thisMonth, -12)}-01`;
  for (const [category, dailyAmount] of [
    ["domestic", pounds(900)],
    ["abroad", money("40", "USD")],
  ] as const)
    missionPolicies.follow({
      category,
      dailyAmount,
      partialDayRate: "0.5",
      taxable: false,
      validFrom: since,
      createdBy: by,
    });
}
