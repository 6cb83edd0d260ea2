/*
 * Offers payroll runs over HTTP: listing, creating and moving them, and looking into their people,
 * health, differences and approvals. A route that changes an existing run fetches it with the
 * caller's ifMatch and leaves the rules to makeRunMoves; creation is handled here. Runs are
 * answered through shown, which adds figures and progress to the stored row. People pass through
 * peopleFor and personFor, which decide by the caller's payroll visibility whether they appear at
 * all and whether they are named.
 */
import {
  AcceptedJob,
  RunApprovals,
  RunDifference,
  RunEmployee,
  RunEmployeeDetail,
} from "../../src/contracts/payroll-run-details";
import { PayrollReadiness, PayrollRun, RunHealth } from "../../src/contracts/payroll-runs";
import {
  ApprovePayrollRun,
  CancelPayrollRun,
  ChangePayDate,
  CreatePayrollRun,
  MarkPayrollRunPaid,
  PayrollReadinessQuery,
  PayrollRunListQuery,
  ReturnPayrollRun,
  RunEmployeeListQuery,
} from "../../src/contracts/payroll-runs-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import { toMoney } from "./cents";
import { differenceOf } from "./difference";
import { lastDayOf } from "./month-inputs";
import { readinessOf } from "./readiness";
import { employerCost, type PaidPerson } from "./run-figures";
import { makeRunMoves } from "./run-moves";
import { isFinal, type RunRow } from "./runs";

/**
 * Whoever has no visibility of their own is treated as seeing totals, which keeps them from the
 * list of people.
 */
const visibilityOf = (asker: Asker) => asker.payrollVisibility("payrollRun.read") ?? "totals";

export function runRoutes(route: Route, company: Company) {
  const { audit, employees, legalEntities, payrollRuns, decisions, pay, setting } = company;
  const moves = makeRunMoves(company);

  // The figures are spread after the row, so they win where both have a field of the same name.
  const shown = (asker: Asker, run: RunRow): PayrollRun => ({
    ...run,
    ...pay.figuresOf(run),
    progress: pay.progressOf(run) ?? null,
    visibility: visibilityOf(asker),
  });

  route("GET /payroll-runs/readiness", {
    needs: "payrollRun.read",
    query: PayrollReadinessQuery,
    answer: PayrollReadiness,
    handle: ({ query }) => readinessOf(company, legalEntities.get(query.legalEntityId).id, query.month),
  });

  route("GET /payroll-runs", {
    needs: "payrollRun.read",
    query: PayrollRunListQuery,
    answer: pageOf(PayrollRun),
    handle: ({ asker, query: { legalEntityId, year, status, ...page } }) => {
      // Cancelled runs appear only when that status is asked for. The year is matched as the start
      // of the month, so "2026" finds "2026-03". The newest month comes first.
      const rows = payrollRuns
        .where((run) => !legalEntityId || run.legalEntityId === legalEntityId)
        .filter((run) => (status ? run.status === status : run.status !== "cancelled"))
        .filter((run) => !year || run.month.startsWith(year))
        .sort((one, other) => other.month.localeCompare(one.month));
      const { data, nextCursor } = takePage(rows, page);
      // Figures are worked out after paging, for the runs on this page alone.
      return { data: data.map((run) => shown(asker, run)), nextCursor };
    },
  });

  route("POST /payroll-runs", {
    needs: "payrollRun.prepare",
    body: CreatePayrollRun,
    answer: PayrollRun,
    // The default pay date can use month because month is unpacked before it.
    handle: ({ asker, body: { legalEntityId, month, payDate = lastDayOf(month) } }) => {
      legalEntities.get(legalEntityId);
      const isSame = (run: RunRow) => run.legalEntityId === legalEntityId && run.month === month;
      // A cancelled run does not count, so its month can be started again.
      if (payrollRuns.find((run) => isSame(run) && run.status !== "cancelled")) throw new Refusal("PAYROLL_RUN_EXISTS");
      // The approval steps are put on the run when it is created. Submitting and approving read
      // them from there, not from the setting.
      const change = () =>
        payrollRuns.add({ ...blankRun, legalEntityId, month, payDate, approvalSteps: setting("payrollApprovalSteps") });
      return shown(asker, audit("payroll.payrollRun.created", { by: asker, change }));
    },
  });

  route("GET /payroll-runs/:id", {
    needs: "payrollRun.read",
    answer: PayrollRun,
    handle: ({ asker, params }) => shown(asker, payrollRuns.get(params.id)),
  });

  route("PATCH /payroll-runs/:id", {
    needs: "payrollRun.prepare",
    body: ChangePayDate,
    answer: PayrollRun,
    handle: ({ asker, params, body, ifMatch }) =>
      shown(asker, moves.changePayDate(asker, payrollRuns.expect(params.id, ifMatch), body.payDate)),
  });

  route("POST /payroll-runs/:id/calculate", {
    needs: "payrollRun.prepare",
    answer: AcceptedJob,
    // Answers without waiting for a result. The run itself shows how far the calculation has come,
    // through its status and progress.
    handle: ({ asker, params, ifMatch }) => {
      moves.calculate(asker, payrollRuns.expect(params.id, ifMatch));
      return { jobId: crypto.randomUUID() };
    },
  });

  route("POST /payroll-runs/:id/submit", {
    needs: "payrollRun.prepare",
    answer: PayrollRun,
    handle: ({ asker, params, ifMatch }) => shown(asker, moves.submit(asker, payrollRuns.expect(params.id, ifMatch))),
  });

  // Asks merely for read access, since the permission needed depends on the step in the body;
  // moves.approve demands that one.
  route("POST /payroll-runs/:id/approve", {
    needs: "payrollRun.read",
    body: ApprovePayrollRun,
    answer: PayrollRun,
    handle: ({ asker, params, body, ifMatch }) =>
      shown(asker, moves.approve(asker, payrollRuns.expect(params.id, ifMatch), body.step)),
  });

  route("POST /payroll-runs/:id/return", {
    needs: "payrollRun.read",
    body: ReturnPayrollRun,
    answer: PayrollRun,
    // The step says who returns the run; the rest of the body is the reason. As with approval, the
    // permission for the step is demanded in sendBack.
    handle: ({ asker, params, body: { step, ...reason }, ifMatch }) =>
      shown(asker, moves.sendBack(asker, payrollRuns.expect(params.id, ifMatch), step, reason)),
  });

  route("POST /payroll-runs/:id/lock", {
    needs: "payrollRun.lock",
    answer: PayrollRun,
    handle: ({ asker, params, ifMatch }) => shown(asker, moves.lock(asker, payrollRuns.expect(params.id, ifMatch))),
  });

  route("POST /payroll-runs/:id/mark-paid", {
    needs: "payrollRun.markPaid",
    body: MarkPayrollRunPaid,
    answer: PayrollRun,
    handle: ({ asker, params, body, ifMatch }) =>
      shown(asker, moves.markPaid(asker, payrollRuns.expect(params.id, ifMatch), body.paidOn)),
  });

  route("POST /payroll-runs/:id/cancel", {
    needs: "payrollRun.prepare",
    body: CancelPayrollRun,
    answer: PayrollRun,
    handle: ({ asker, params, body: { note, ...reason }, ifMatch }) =>
      shown(asker, moves.cancel(asker, payrollRuns.expect(params.id, ifMatch), reason)),
  });

  /** With names only for whoever may see them. */
  function personFor(
    asker: Asker,
    person: PaidPerson,
    staleReasons: RunEmployee["staleReasons"],
    place: number,
  ): RunEmployee {
    const { id, employeeId, result, issues } = person;
    const employee = employees.get(employeeId);
    const { employeeCode, nameAr, nameEn, departmentId, branchId } = employee;
    // Without full visibility the code becomes a place such as "#3", and the id and names are left
    // out of the object altogether, since spreading false adds nothing. Department, branch, cost
    // center and net pay stay visible.
    const isNamed = visibilityOf(asker) === "full";
    return {
      runEmployeeId: id,
      version: 1,
      employeeCode: isNamed ? employeeCode : `#${place}`,
      ...(isNamed && { employeeId, nameAr, nameEn }),
      departmentId,
      branchId,
      costCenterId: company.desks.get(employeeId)?.costCenterId ?? null,
      status: result ? "ok" : "error",
      net: result?.net ?? null,
      employerCostSypEquivalent: result ? toMoney(employerCost(result), "SYP") : null,
      warningCodes: result?.warnings.map(({ code }) => code) ?? [],
      issues,
      staleReasons,
    };
  }
  /** The people of a run; how each is shown is worked out for those that are asked for. */
  function peopleFor(asker: Asker, run: RunRow) {
    if (visibilityOf(asker) === "totals") throw new Refusal("PAYROLL_VISIBILITY_INSUFFICIENT");
    // A final run is not compared with today's input, so its people have no stale reasons; changes
    // to such a month are handled as retro items.
    const { changed } = isFinal(run) ? { changed: null } : pay.changedIn(run);
    // The place is taken from the whole list before any filtering, so "#7" remains "#7" in a
    // search result and in the detail view.
    return pay.peopleIn(run).map((person, index) => ({
      id: person.id,
      person,
      place: index + 1,
      show: () => personFor(asker, person, changed?.get(person.employeeId) ?? [], index + 1),
    }));
  }

  route("GET /payroll-runs/:id/employees", {
    needs: "payrollRun.read",
    query: RunEmployeeListQuery,
    answer: pageOf(RunEmployee),
    handle: ({ asker, params, query: { q, status, limit, cursor } }) => {
      const wanted = q?.toLowerCase();
      const isNamed = visibilityOf(asker) === "full";
      // Tests the status first, then the text. No search text means that everybody with the right
      // status is found.
      const isFound = ({ person, place }: { person: PaidPerson; place: number }) => {
        if (status && status !== (person.result ? "ok" : "error")) return false;
        if (!wanted) return true;
        const { employeeCode, nameAr, nameEn } = employees.get(person.employeeId);
        // Searching by name would let a caller without full visibility find out who is behind a
        // number, so for them only the place is searched. It matches in part: "#1" also finds
        // "#10".
        const texts = isNamed ? [employeeCode, nameAr, nameEn] : [`#${place}`];
        return texts.some((text) => text?.toLowerCase().includes(wanted));
      };
      // Filtered before paging, so that a page is filled with matches. The limit and cursor
      // therefore apply to the filtered list.
      const page = takePage(peopleFor(asker, payrollRuns.get(params.id)).filter(isFound), { limit, cursor });
      // Only the people on this page are turned into their shown form.
      return { ...page, data: page.data.map(({ show }) => show()) };
    },
  });

  route("GET /payroll-runs/:id/employees/:runEmployeeId", {
    needs: "payrollRun.read",
    answer: RunEmployeeDetail,
    handle: ({ asker, params }) => {
      // Goes through peopleFor like the list does, which brings the same refusal for callers who
      // see totals and the same place number.
      const found = peopleFor(asker, payrollRuns.get(params.id)).find(({ id }) => id === params.runEmployeeId);
      if (!found) throw new Refusal("NOT_FOUND");
      // The full result is added to the short form here; it is null for a person whose pay could
      // not be worked out.
      return { ...found.show(), result: found.person.result, staleSince: null };
    },
  });

  route("GET /payroll-runs/:id/health", {
    needs: "payrollRun.read",
    answer: RunHealth,
    // A run whose figures have no health yet answers with zeros and no checks.
    handle: ({ params }) =>
      pay.figuresOf(payrollRuns.get(params.id)).health ?? { blocking: 0, warning: 0, info: 0, checks: [] },
  });

  route("GET /payroll-runs/:id/difference", {
    needs: "payrollRun.read",
    answer: RunDifference,
    handle: ({ params }) => differenceOf(company, payrollRuns.get(params.id)),
  });

  route("GET /payroll-runs/:id/approvals", {
    needs: "payrollRun.read",
    answer: RunApprovals,
    // Covers every round, so approvals from before a return and the return itself are included.
    handle: ({ params }) => ({ data: decisions.where(({ runId }) => runId === payrollRuns.get(params.id).id) }),
  });
}

/**
 * The starting state that the create route spreads into a new run, adding the legal entity, month,
 * pay date and approval steps. The round begins at 1 and goes up with each return. The null fields
 * are filled by the moves as the run gets there.
 */
export const blankRun = {
  kind: "regular",
  status: "draft",
  round: 1,
  rulePack: null,
  rulesFingerprint: null,
  exchangeRate: null,
  engineVersion: null,
  frozenAt: null,
  frozenBy: null,
  submittedAt: null,
  submittedBy: null,
  lockedAt: null,
  lockedBy: null,
  paidAt: null,
  paidBy: null,
  cancelledAt: null,
  cancelledBy: null,
  paidOn: null,
  lastErrorCode: null,
} as const;
