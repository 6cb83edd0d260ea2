/*
 * Fills the demo company with payroll runs of past months and with the dollar rates of that time.
 * seedRuns walks each legal entity from the oldest month to the latest, picks how far the run has
 * come, and adds the times, people and decisions that go with that status. seedRates lays down the
 * month starts and the recent working days. All dates are counted back from today's clock, so the
 * history keeps its shape whenever it is made. An empty company gets neither.
 */
import { nextMonth } from "../../src/contracts/deduction-plan";
import type { Company } from "../company";
import { addDays } from "../core/clock";
import { daysIn, lastDayOf } from "./month-inputs";
import { payRules } from "./rules";
import { blankRun } from "./run-routes";
import type { RunRow } from "./runs";

type Status = RunRow["status"];

/** How far the runs of the last months have come, the latest first; those before are paid. Null: there is none yet. */
const lastRuns: (Status | null)[][] = [
  [null, "paid"],
  ["draft", "calculated", "finance_review", "locked"],
];
const monthsOfHistory = 15;

/**
 * The order is what counts: a run has reached each step up to its own status, and the seeded
 * fields follow from that.
 */
const road: Status[] = [
  "draft",
  "calculated",
  "hr_review",
  "finance_review",
  "executive_review",
  "approved",
  "locked",
  "paid",
];

/** The months that were paid before today. What they paid is worked out when somebody looks. */
export function seedRuns(company: Company) {
  const { clock, options, legalEntities, payrollRuns, decisions, payrollRecords, somebody } = company;
  if (options.company === "empty") return;
  // For ten thousand people one month is enough, and one that is over and done with.
  const [first, last] = options.company === "large" ? [6, 6] : [monthsOfHistory, 1];
  const [hr, finance, executive] = ["hr", "finance", "executive"].map((name) => somebody(name).user.id);
  const thisMonth = clock.today().slice(0, 7);

  // The place of the legal entity picks its row in lastRuns. An entity beyond the last row has
  // paid runs only.
  for (const [place, { id: legalEntityId }] of legalEntities.all().entries())
    for (let ago = first; ago >= last; ago--) {
      // Null and undefined differ here: null means no run yet, and undefined means older than the
      // list, so paid. With ?? the two would fall together. For the second entity, one month ago
      // is a draft, four months ago is locked and five months ago is paid.
      const status = lastRuns[place]?.[ago - 1] === undefined ? "paid" : lastRuns[place][ago - 1];
      if (!status) continue;
      const month = nextMonth(thisMonth, -ago);
      const rate = payrollRecords.rateOn(lastDayOf(month));
      const reached = (step: Status) => road.indexOf(status) >= road.indexOf(step);
      // Days are counted from the last day of the month, so day 1 is the first of the next month.
      const on = (day: number, hour = "08") => `${addDays(lastDayOf(month), day)}T${hour}:20:00.000Z`;
      // Makes a pair of fields from the name, such as frozenAt and frozenBy, and nothing when the
      // run has not come so far. Those fields then keep what blankRun gives them.
      const stamp = <Name extends string>(step: Status, name: Name, day: number, by = hr) =>
        (reached(step) ? { [`${name}At`]: on(day), [`${name}By`]: by } : {}) as Partial<RunRow>;
      const isBack = ago === 5; // its first round was returned
      const run = payrollRuns.add({
        ...blankRun,
        legalEntityId,
        month,
        payDate: lastDayOf(month),
        status,
        round: isBack ? 2 : 1,
        approvalSteps: ["hr", "finance", "executive"],
        createdAt: on(1, "07"),
        updatedAt: on(4),
        ...(reached("calculated") && {
          rulePack: { id: "demo", version: payRules.version, sha256: "demo" },
          rulesFingerprint: payRules.version,
          engineVersion: "demo-1",
          exchangeRate: rate && {
            base: "USD",
            quote: "SYP",
            rate: rate.rate,
            source: { kind: rate.kind, id: rate.id, effectiveOn: rate.validFrom },
          },
        }),
        ...stamp("calculated", "frozen", 1),
        ...stamp("hr_review", "submitted", 2),
        ...stamp("locked", "locked", 3, finance),
        ...stamp("paid", "paid", 4, finance),
        paidOn: reached("paid") ? addDays(lastDayOf(month), 4) : null,
        lastErrorCode: status === "draft" ? "calculation_failed" : null,
      });
      const decide = (round: number, step: "hr" | "finance" | "executive", by: string | undefined, hour: string) =>
        decisions.add({
          runId: run.id,
          round,
          step,
          decision: "approved",
          actorUserId: by ?? "",
          reasonCode: null,
          note: null,
          sameApprover: false,
          createdAt: on(2, hour),
        });
      // The first round is added as approved, like any other decision, and then turned into a
      // return with its reason. It stands at hour 09, ahead of the second round's approval at 10.
      if (isBack && reached("finance_review")) {
        const { id } = decide(1, "hr", hr, "09");
        decisions.set(id, { decision: "returned", reasonCode: "missing_employee", createdAt: on(2, "09") });
      }
      // A step is decided once the run has moved past it, so a run in finance_review has only the
      // decision of hr. The hours 10, 11 and 12 keep the decisions of one day in order.
      if (reached("finance_review")) decide(run.round, "hr", hr, "10");
      if (reached("executive_review")) decide(run.round, "finance", finance, "11");
      if (reached("approved")) decide(run.round, "executive", executive, "12");
    }
}

/** What a dollar was worth: a rate at each month's start, and each working day of the last two weeks but today. */
export function seedRates({ clock, options, exchangeRates, somebody }: Company) {
  if (options.company === "empty") return;
  const by = somebody("hr").user.id;
  const today = clock.today();
  // Sixteen month starts, from fifteen months ago up to this month.
  const days = Array.from(
    { length: monthsOfHistory + 1 },
    (_, index) => `${nextMonth(today.slice(0, 7), index - monthsOfHistory)}-01`,
  );
  for (let ago = 14; ago > 0; ago--) days.push(addDays(today, -ago));
  // Friday and Saturday are the days off.
  const isWorked = (day: string) => ![5, 6].includes(new Date(day).getUTCDay());
  // A month start can also be one of the last fourteen days, and the set keeps it from getting two
  // rates. Dates written this way sort by time, so the index rises with the date.
  for (const [index, validFrom] of [...new Set(days)].sort().entries()) {
    // Days off are left out only within the last two weeks. Older month starts get their rate on
    // any weekday.
    if (validFrom >= today || (validFrom > addDays(today, -15) && !isWorked(validFrom))) continue;
    // The rate falls by half a pound with each index up to 16, with a small wave on top: index 0
    // gives 118, index 4 gives 118 - 2 + 0.25 = 116.25, and index 20 gives 118 - 8 + 0.5 = 110.5.
    // Nothing is random, so the same day gives the same rates.
    clock.at(`${validFrom}T06:10:00.000Z`, () =>
      exchangeRates.follow({
        base: "USD",
        quote: "SYP",
        rate: String(118 - Math.min(index, 16) * 0.5 + (index % 3) * 0.25),
        kind: index % 7 === 3 ? "central_bank" : "company_rate",
        note: null,
        createdBy: by,
        validFrom,
      }),
    );
  }
}
export { daysIn };
