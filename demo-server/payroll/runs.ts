/*
 * Keeps the payroll runs and calculates their people on demand, holding results in memory by run
 * and employee. begin clears a run's results, goOn then fills them bit by bit as time passes, and
 * peopleIn or personIn fill whatever is still unknown for a run that already has figures. Totals,
 * health and staleness are derived from those results in figuresOf. Before pay data changes,
 * settle has to be called so that earlier results are fixed from the old data.
 */
import type { RunApproval } from "../../src/contracts/payroll-run-details";
import type { PayrollRun } from "../../src/contracts/payroll-runs";
import type { WithAttendance } from "../attendance/area";
import type { MakeTable, Stored } from "../core/table";
import { toCents } from "./cents";
import { calculatePay } from "./engine";
import { lastDayOf, makeMonthInputs } from "./month-inputs";
import type { makePayrollRecords } from "./records";
import { type HealthCode, healthOf, type PaidPerson, totalsOf, whatChanged } from "./run-figures";

/** What follows from the people's lines is worked out when it is asked for. */
export type RunRow = Stored & Omit<PayrollRun, "health" | "totals" | "stale" | "progress" | "visibility">;
export type DecisionRow = Stored & RunApproval & { runId: string };

type Records = ReturnType<typeof makePayrollRecords>;

/**
 * Locked and paid runs count as final: their figures are remembered, and later changes no longer
 * mark them as stale.
 */
export const isFinal = ({ status }: Pick<RunRow, "status">) => status === "locked" || status === "paid";
/**
 * A run in one of these three statuses shows no people and no totals, even if some results are
 * already held.
 */
const hasFigures = ({ status }: RunRow) => !["draft", "calculating", "cancelled"].includes(status);
/**
 * In whole pounds, unlike the amounts in hundredths elsewhere, because check compares it with
 * amounts that have not gone through toCents.
 */
const minimumWage = 7500;

/** The runs and what they have worked out. A past one is worked out when somebody first looks, or before anything changes. */
export function makeRuns(table: MakeTable, company: WithAttendance & Records) {
  const { clock, employees, setting, payrollRecords } = company;
  const payrollRuns = table<RunRow>("payroll-runs", "PAYROLL_RUN_NOT_FOUND");
  const decisions = table<DecisionRow>("payroll-decisions", "NOT_FOUND");
  const inputs = makeMonthInputs(company, payrollRecords.itemsOf, payrollRecords.formulasOf);

  // Results by run id and then by employee id. A map in here may be partly filled; the set named
  // complete tells whether everybody is in.
  const results = new Map<string, Map<string, PaidPerson>>();
  // Hands out the live map, not a copy, and creates it on first use, so what work adds is seen by
  // everyone who reads it.
  const keptIn = (run: RunRow) => {
    const kept = results.get(run.id) ?? new Map<string, PaidPerson>();
    results.set(run.id, kept);
    return kept;
  };
  const readerOf = ({ month, payDate, exchangeRate }: RunRow) =>
    inputs.reader({ month, payDate, rate: exchangeRate?.rate ?? null });
  // The id is put together from the two ids, so the same person in the same run keeps it when the
  // run is calculated again.
  const idOf = (run: RunRow, employeeId: string) =>
    `${employeeId.slice(0, 8)}-${run.id.slice(-4)}-4000-8000-${employeeId.slice(-12)}`;

  /** Works out the people of a run that it does not know yet. */
  function work(run: RunRow, people = inputs.peopleOf(run.legalEntityId, run.month)) {
    const kept = keptIn(run);
    // People already held are passed over, never recalculated. That makes repeated calls cheap,
    // and it keeps old results standing after the data behind them has changed.
    const missing = people.filter(({ id }) => !kept.has(id));
    if (missing.length) {
      const read = readerOf(run);
      for (const employee of missing) {
        const input = read(employee);
        kept.set(employee.id, { id: idOf(run, employee.id), employeeId: employee.id, input, ...calculatePay(input) });
      }
    }
    return kept;
  }

  // Runs whose people have all been worked out. Without it a map filled for one person could be
  // taken for the whole run.
  const complete = new Set<string>();
  function peopleIn(run: RunRow): PaidPerson[] {
    if (!hasFigures(run)) return [];
    if (!complete.has(run.id)) {
      work(run);
      complete.add(run.id);
    }
    return [...keptIn(run).values()];
  }

  /** One person of a run, without working out the others. */
  function personIn(run: RunRow, employeeId: string): PaidPerson | undefined {
    // An unknown employee, or a run without figures, gives undefined.
    const employee = employees.peek(employeeId);
    if (!employee || !hasFigures(run)) return undefined;
    // Works out just this person and leaves the run incomplete. In a complete run nobody is added
    // any more, so somebody who joined later stays undefined.
    if (!complete.has(run.id) && inputs.isPaidBy(employee, run.legalEntityId, run.month)) work(run, [employee]);
    return keptIn(run).get(employeeId);
  }

  // Months are written as year and month, so comparing them as text gives their order. The nearest
  // earlier run with figures is taken, which may lie more than one month back; of two for the same
  // month the later in the table wins.
  const previousOf = ({ legalEntityId, month }: Pick<RunRow, "legalEntityId" | "month">) =>
    payrollRuns
      .where((run) => run.legalEntityId === legalEntityId && run.month < month && hasFigures(run))
      .reduce<RunRow | undefined>((last, run) => (last && last.month > run.month ? last : run), undefined);

  /** Who of a calculated run would be paid differently now, and why. */
  const changedIn = table.remembering((runId) => {
    const run = payrollRuns.get(runId);
    const kept = keptIn(run);
    const people = inputs.peopleOf(run.legalEntityId, run.month);
    const read = readerOf(run);
    const changed = new Map<string, ReturnType<typeof whatChanged>>();
    for (const employee of people) {
      const before = kept.get(employee.id);
      // Somebody without kept results has nothing to compare and is reported as moved instead.
      const reasons = before ? whatChanged(before.input, read(employee)) : [];
      if (reasons.length) changed.set(employee.id, reasons);
    }
    const now = new Set(people.map(({ id }) => id));
    // Holds both directions: people who belong to the run now but were not calculated, and people
    // who were calculated but no longer belong.
    const moved = [
      ...people.flatMap(({ id }) => (kept.has(id) ? [] : id)),
      ...[...kept.keys()].filter((id) => !now.has(id)),
    ];
    return { changed, moved };
  });

  function check(run: RunRow, people: PaidPerson[]) {
    const found: [HealthCode, string[]][] = [];
    const before = previousOf(run);
    // Without an earlier run the map stays empty. Its values are hundredths of a pound, with
    // dollars converted at the rate of the run they belong to.
    const nets = new Map(before && peopleIn(before).map((one) => [one.employeeId, takenHome(one)]));
    const limit = Number(setting("payrollHealthNetChangeRate"));
    for (const person of people) {
      const { employeeId, result, input } = person;
      const add = (code: HealthCode) => found.push([code, [employeeId]]);
      // Without a result none of the later checks has figures to work on, so the person gets this
      // one finding.
      if (!result) {
        add("ENGINE_INPUT_ERROR");
        continue;
      }
      for (const { code } of result.warnings) add(code as HealthCode);
      const net = takenHome(person);
      const last = nets.get(employeeId);
      const { endDate } = employees.get(employeeId);
      // Somebody whose last day is the last day of the month already counts as leaving.
      const isLeaving = Boolean(endDate && endDate <= lastDayOf(run.month));
      if (net === 0 && !isLeaving) add("ZERO_NET");
      // The limit is a fraction of the earlier pay. With 0.2, a change from 1000000 to 1250000 is
      // 250000 and passes the allowed 200000. An earlier net of 0 is skipped, as there is nothing
      // to measure against.
      if (last && Math.abs(net - last) > last * limit) add("NET_CHANGE_LARGE");
      // Compared with undefined on purpose: somebody who was in the earlier run with a net of 0 is
      // not new.
      if (before && last === undefined) add("NEW_EMPLOYEE");
      if (isLeaving && !input.items.some(({ code }) => code === "end_of_service")) add("LEAVER_WITHOUT_SETTLEMENT");
      // Takes the last part of each basic component, so a raise within the month counts in full.
      // At a rate of 120, a basic of 60 dollars is 7200 pounds and falls below the minimum.
      const basic = input.components
        .filter(({ code }) => code === "basic")
        .reduce((sum, { parts, currency }) => {
          const amount = Number(parts.at(-1)?.amount ?? 0);
          return sum + (currency === "USD" ? amount * Number(input.rate) : amount);
        }, 0);
      if (basic < minimumWage) add("BELOW_MINIMUM_WAGE");
    }
    return found;
  }

  // What final runs add up to does not change any more; of the others, every look works it out.
  const known = new Map<string, Pick<PayrollRun, "health" | "totals" | "stale">>();
  function figuresOf(run: RunRow) {
    if (!hasFigures(run)) return { health: null, totals: null, stale: false };
    const settled = known.get(run.id);
    if (settled && isFinal(run)) return settled;
    // Has to come before changedIn, because it fills the results that the comparison reads.
    const people = peopleIn(run);
    const found = check(run, people);
    // A final run skips the comparison altogether, so later changes leave it neither stale nor
    // marked.
    const { changed, moved } = isFinal(run)
      ? { changed: new Map(), moved: [] }
      : changedIn(run.id, String(run.version));
    found.push(["INPUTS_CHANGED_SINCE_FREEZE", [...changed.keys()]], ["EMPLOYEE_SET_CHANGED", moved]);
    const figures = {
      health: healthOf(found),
      totals: totalsOf(people),
      stale: changed.size + moved.length > 0,
    };
    if (isFinal(run)) known.set(run.id, figures);
    return figures;
  }

  // A calculation takes its time, and goes on before each answer.
  const working = new Map<string, { started: number; lasts: number; people: ReturnType<typeof inputs.peopleOf> }>();
  function begin(run: RunRow) {
    // Both must go: leftover results would be passed over by work, and the complete mark would
    // keep new ones from being worked out.
    results.delete(run.id);
    complete.delete(run.id);
    const people = inputs.peopleOf(run.legalEntityId, run.month);
    // Two seconds plus one millisecond per person, with at most one second added. 250 people take
    // 2250 milliseconds.
    working.set(run.id, { started: Date.now(), lasts: 2000 + Math.min(people.length, 1000), people });
  }
  // Gives undefined when no calculation is under way.
  function progressOf(run: RunRow) {
    const work = working.get(run.id);
    return work && { done: keptIn(run).size, total: work.people.length };
  }
  function goOn() {
    for (const [runId, { started, lasts, people }] of working) {
      const run = payrollRuns.get(runId);
      const share = Math.min((Date.now() - started) / lasts, 1);
      // The slice grows with time and work skips those already held. After 900 of 2250
      // milliseconds the share is 0.4, so the first 100 of 250 people are done.
      work(run, people.slice(0, Math.ceil(people.length * share)));
      if (share < 1) continue;
      working.delete(runId);
      // Marked before the status changes, so that the first look at the figures does not start
      // another round of work.
      complete.add(runId);
      table.quietly(() => payrollRuns.set(runId, { status: "calculated", lastErrorCode: null }));
    }
  }

  return {
    payrollRuns,
    decisions,
    pay: {
      inputs,
      peopleIn,
      personIn,
      previousOf,
      changedIn: (run: RunRow) => changedIn(run.id, String(run.version)),
      /** For what changes nobody's pay: a run that moves on, a file that is made. */
      quietly: table.quietly,
      figuresOf,
      progressOf,
      begin,
      goOn,
      readerOf,
      /** What a person was paid for a month, once it is final. */
      finalRunOf: (employeeId: string, month: string) =>
        payrollRuns.find((run) => run.month === month && isFinal(run) && personIn(run, employeeId)),
      /** Keeps what was paid before somebody changes what it followed from. Without a person: everybody's. */
      settle: (employeeId?: string) => {
        for (const run of payrollRuns.where(hasFigures)) {
          // A complete run needs nothing more, and one whose freezing time is still ahead is left
          // alone. A run without that time counts as already frozen.
          if (complete.has(run.id) || (run.frozenAt ?? "") > clock.now()) continue;
          // With a person named, just that result is fixed and the rest of the run stays open for
          // later.
          if (employeeId) personIn(run, employeeId);
          else peopleIn(run);
        }
      },
    },
  };
}
export type Runs = ReturnType<typeof makeRuns>;

/** What somebody takes home, in pounds. */
const takenHome = ({ result, input }: PaidPerson) =>
  result ? toCents(result.net.SYP.amount) + toCents(result.net.USD.amount) * Number(input.rate) : 0;
