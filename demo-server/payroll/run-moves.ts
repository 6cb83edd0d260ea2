/*
 * Takes a payroll run from its calculation through the reviews to lock and payment, and handles
 * returns, cancelling and a new pay date. Each method checks the run's status before it writes
 * anything, then goes through move, which records the change with an audit entry, closes the run's
 * tasks and raises new ones for those who can act next. Locking also settles the advances and
 * retro items that the run contains. The checks look at the row that is passed in, so callers have
 * to pass the current one.
 */
import type { AuditedAction } from "../../src/contracts/audited-actions";
import type { ReasonInput } from "../../src/contracts/body";
import type { Permission } from "../../src/contracts/permissions";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { Refusal } from "../core/refusal";
import { isInDollars } from "./engine";
import { lastDayOf } from "./month-inputs";
import { readinessOf } from "./readiness";
import { payRules } from "./rules";
import { isFinal, type RunRow } from "./runs";

type Stage = RunRow["approvalSteps"][number];
/**
 * An approved run can be returned instead of locked, so "lock" is a step for sendBack without
 * being a stage of approval.
 */
type Step = Stage | "lock";

const names = { hr: "Hr", finance: "Finance", executive: "Executive" } as const;
/**
 * "finance_review" gives "finance"; a status outside the reviews, such as "draft", gives
 * undefined.
 */
const stageOf = ({ status }: RunRow) => /^(hr|finance|executive)_review$/.exec(status)?.[1] as Stage | undefined;

/** Who moves a run on from where it is. */
const nextMover: Partial<Record<RunRow["status"], Permission>> = {
  calculated: "payrollRun.prepare",
  hr_review: "payrollRun.approve.hr",
  finance_review: "payrollRun.approve.finance",
  executive_review: "payrollRun.approve.executive",
  approved: "payrollRun.lock",
  locked: "payrollRun.markPaid",
};

/** The road of a run from its calculation to the day on which it is paid. */
export function makeRunMoves(company: Company) {
  const { clock, audit, months, payrollRuns, decisions, pay, payrollRecords, setting, inbox, access, users } = company;

  // Passes silently when the status is one of those given. Otherwise the refusal tells three cases
  // apart: still calculating, already final, or simply the wrong moment.
  const demand = (run: RunRow, ...statuses: RunRow["status"][]) => {
    if (statuses.includes(run.status)) return;
    if (run.status === "calculating") throw new Refusal("PAYROLL_RUN_CALCULATING");
    throw new Refusal(isFinal(run) ? "PAYROLL_RUN_LOCKED" : "PAYROLL_RUN_INVALID_TRANSITION");
  };
  const refuseBlocked = (run: RunRow) => {
    // Warnings do not stop a run, and neither do figures that have no health.
    if (pay.figuresOf(run).health?.blocking) throw new Refusal("PAYROLL_RUN_HAS_BLOCKERS");
  };

  const move = (action: AuditedAction, by: Asker, before: RunRow, change: Partial<RunRow>, body?: ReasonInput) =>
    pay.quietly(() => moveOn(action, by, before, change, body));
  function moveOn(action: AuditedAction, by: Asker, before: RunRow, change: Partial<RunRow>, body?: ReasonInput) {
    // Both rows are needed below: before holds the old round, run the new status and round.
    const run = audit(action, { by, body, before, change: () => payrollRuns.set(before.id, change) });
    // Has to come before the new tasks are raised, as those belong to the same run and would be
    // closed with the old ones.
    inbox.closeTasks(run.id, "done", by.user.id);
    const permission = nextMover[run.status];
    // A return raises the round, for example from 1 to 2. A new pay date on a calculated run
    // leaves it alone, and so asks nobody to act.
    const isReturned = run.status === "calculated" && run.round > before.round;
    // Statuses without a next mover, such as "draft" or "paid", raise no tasks.
    if (!permission || (run.status === "calculated" && !isReturned)) return run;
    for (const { id } of access.holdersOf(
      permission,
      null,
      users.where(({ status }) => status === "active"),
    ))
      inbox.raise({
        sourceModule: "payroll",
        sourceType: "payrollRun",
        sourceId: run.id,
        titleKey: `inbox.payrollRun.${run.status}`,
        userId: id,
      });
    return run;
  }

  return {
    /** Freezes what the month follows from; the calculation goes on by itself. */
    calculate(by: Asker, run: RunRow) {
      // A calculated run may be calculated again; one under review has to be returned first.
      demand(run, "draft", "calculated");
      if (!months.isClosed(run.legalEntityId, run.month)) throw new Refusal("PAYROLL_ATTENDANCE_MONTH_NOT_CLOSED");
      if (!readinessOf(company, run.legalEntityId, run.month).ready) throw new Refusal("PAYROLL_RUN_NOT_READY");
      // The rate is that of the month's last day, whatever the pay date is. It may be missing, and
      // the reader then gets null.
      const rate = payrollRecords.rateOn(lastDayOf(run.month));
      const read = pay.inputs.reader({ month: run.month, payDate: run.payDate, rate: rate?.rate ?? null });
      const people = pay.inputs.peopleOf(run.legalEntityId, run.month);
      // The action depends on the status before the move: a draft is a first request, anything
      // else a recalculation. The exchange rate is written to the run only if at least one
      // person's input is in dollars, so a run purely in pounds holds null even when a rate
      // exists.
      const started = move(
        run.status === "draft" ? "payroll.payrollRun.calculationRequested" : "payroll.payrollRun.recalculated",
        by,
        run,
        {
          status: "calculating",
          lastErrorCode: null,
          frozenAt: clock.now(),
          frozenBy: by.user.id,
          rulePack: { id: "demo", version: payRules.version, sha256: "demo" },
          rulesFingerprint: payRules.version,
          engineVersion: "demo-1",
          exchangeRate:
            rate && people.some((employee) => isInDollars(read(employee)))
              ? {
                  base: "USD",
                  quote: "SYP",
                  rate: rate.rate,
                  source: { kind: rate.kind, id: rate.id, effectiveOn: rate.validFrom },
                }
              : null,
        },
      );
      // Starts from the moved row, which already has the status "calculating".
      pay.begin(started);
    },

    submit(by: Asker, run: RunRow) {
      demand(run, "calculated");
      refuseBlocked(run);
      // The first of the run's own steps decides where it goes: with finance and executive it
      // becomes "finance_review". Without steps it falls back to hr.
      const [first = "hr"] = run.approvalSteps;
      return move("payroll.payrollRun.submitted", by, run, {
        status: `${first}_review`,
        submittedAt: clock.now(),
        submittedBy: by.user.id,
      });
    },

    approve(by: Asker, run: RunRow, step: Stage) {
      // Checked here because the permission depends on the step, which the approve route knows
      // only from the body.
      by.demand(`payrollRun.approve.${step}`);
      demand(run, `${step}_review`);
      refuseBlocked(run);
      // Only decisions of the present round count, so whoever approved before a return may approve
      // again after it.
      const hasApproved = decisions.find(
        (one) => one.runId === run.id && one.round === run.round && one.actorUserId === by.user.id,
      );
      // When the setting allows it, the approval goes through and the decision is marked with
      // sameApprover.
      if (hasApproved && !setting("payrollAllowSameApprover")) throw new Refusal("PAYROLL_RUN_SAME_APPROVER");
      // With hr and finance as steps, hr leads to finance, and finance leads to nothing, which
      // means approved. For a run without steps indexOf gives -1, so index 0 is read, which is
      // empty too: the fallback hr review ends in approval.
      const next = run.approvalSteps[run.approvalSteps.indexOf(step) + 1];
      const decision = { runId: run.id, round: run.round, step, actorUserId: by.user.id, reasonCode: null, note: null };
      return pay.quietly(() => {
        const status = next ? (`${next}_review` as const) : "approved";
        const moved = move(`payroll.payrollRun.approvedBy${names[step]}`, by, run, { status });
        decisions.add({ ...decision, decision: "approved", sameApprover: Boolean(hasApproved) });
        return moved;
      });
    },

    /** Back to the calculation: the approvals begin anew. */
    sendBack(by: Asker, run: RunRow, step: Step, body: ReasonInput) {
      by.demand(step === "lock" ? "payrollRun.lock" : `payrollRun.approve.${step}`);
      demand(run, step === "lock" ? "approved" : `${step}_review`);
      const action = step === "lock" ? "returnedBeforeLock" : (`returnedBy${names[step]}` as const);
      // The higher round is what makes earlier approvals stop counting, and what tells move that
      // this is a return.
      const change = { status: "calculated", round: run.round + 1, submittedAt: null, submittedBy: null } as const;
      const moved = move(`payroll.payrollRun.${action}`, by, run, change, body);
      // Filed under the round that was returned, not the one that begins: run is the row from
      // before the move.
      decisions.add({
        runId: run.id,
        round: run.round,
        step,
        decision: "returned",
        actorUserId: by.user.id,
        reasonCode: body.reasonCode ?? null,
        note: body.reason ?? null,
        sameApprover: false,
      });
      return moved;
    },

    /** From now on the month is final. What it took of advances and paid of differences is written down there. */
    lock(by: Asker, run: RunRow) {
      demand(run, "approved");
      refuseBlocked(run);
      // Months are locked in order: April has to wait while March is merely approved. A cancelled
      // run does not hold it up, nor does a month that has no run.
      const earlier = payrollRuns.find(
        (one) =>
          one.legalEntityId === run.legalEntityId &&
          one.month < run.month &&
          !isFinal(one) &&
          one.status !== "cancelled",
      );
      if (earlier) throw new Refusal("PAYROLL_RUN_PREVIOUS_NOT_LOCKED");
      const moved = move("payroll.payrollRun.locked", by, run, {
        status: "locked",
        lockedAt: clock.now(),
        lockedBy: by.user.id,
      });
      // Follows the move, so a refused lock leaves advances and retro items untouched.
      settleInputs(company, moved);
      months.lock(run.legalEntityId, run.month, run.id);
      tellPaid(company, moved);
      company.outputs.requestUsual(moved, by.user.id);
      return moved;
    },

    markPaid(by: Asker, run: RunRow, paidOn: string) {
      demand(run, "locked");
      // paidOn is the day that the caller gives, paidAt the moment at which it was recorded.
      const moved = move("payroll.payrollRun.markedPaid", by, run, {
        status: "paid",
        paidOn,
        paidAt: clock.now(),
        paidBy: by.user.id,
      });
      tellPaid(company, moved);
      return moved;
    },

    cancel(by: Asker, run: RunRow, body: ReasonInput) {
      // Reviews and approval get a refusal of their own; demand then deals with the other
      // statuses.
      if (stageOf(run) || run.status === "approved") throw new Refusal("PAYROLL_RUN_NOT_EDITABLE");
      demand(run, "draft", "calculated");
      const change = { status: "cancelled", cancelledAt: clock.now(), cancelledBy: by.user.id } as const;
      return move("payroll.payrollRun.cancelled", by, run, change, body);
    },

    changePayDate(by: Asker, run: RunRow, payDate: string) {
      if (stageOf(run) || run.status === "approved") throw new Refusal("PAYROLL_RUN_NOT_EDITABLE");
      demand(run, "draft", "calculated");
      return move("payroll.payrollRun.payDateChanged", by, run, { payDate });
    },
  };
}

/** Everybody in the run learns that they can read their payslip, once it is published. */
function tellPaid({ pay, employees, notify, setting }: Company, run: RunRow) {
  // Called at locking and again at payment. The setting names one status, so one of the two calls
  // at most sends the message.
  if (run.status !== setting("payslipPublishOn")) return;
  // People without a user account are left out.
  const readers = pay.peopleIn(run).flatMap(({ employeeId }) => employees.get(employeeId).userId ?? []);
  notify(readers, "payslip.ready", {}, { entityType: "payrollRun", entityId: run.id });
}

/**
 * Must run once for a run, since each call adds ledger lines anew. lock sees to that by demanding
 * "approved", which the run is no longer afterwards.
 */
function settleInputs({ pay, advances, retroItems, payrollRecords, clock }: Company, run: RunRow) {
  for (const { result } of pay.peopleIn(run))
    for (const { code, refId, amount } of result?.lines ?? []) {
      if (code === "advance_installment" && refId) {
        // Read afresh for each line, so that two installments of one advance in the same run both
        // end up in its ledger.
        const advance = advances.get(refId);
        const line = {
          id: crypto.randomUUID(),
          kind: "installment",
          amount,
          payrollRunId: run.id,
          onDate: lastDayOf(run.month),
          reversesId: null,
          createdAt: clock.now(),
        } as const;
        const changed = advances.set(refId, { ledger: [...advance.ledger, line] });
        // The balance is taken with the new line included. For 600000 repaid by 200000, the third
        // installment brings it to zero and the advance is settled.
        if (!Number(payrollRecords.balanceOf(changed).amount)) advances.set(refId, { status: "settled" });
      }
      // The month that really paid the difference replaces the one that was planned when it was
      // calculated.
      if (code === "retro" && refId)
        retroItems.set(refId, { status: "settled", includedRunId: run.id, payMonth: run.month });
    }
}
