/*
 * Ties leave requests to the request engine and returns what other areas do with leave. A leave
 * row and its engine request point at each other, by requestId on the row and entityId on the
 * request. submit creates the pair; the engine's later decisions come back through the handlers
 * given to requests.define, which set the row's status and its charged days. Those charged days
 * are the shared state: submit fills them, rejection or withdrawal empties them, cancelling trims
 * them and recount rebuilds them. Reading leave for a day needs both the charged days and a fresh
 * count.
 */
import type { LeaveDaysPreview, LeaveRequest, LeaveRequestContext } from "../../src/contracts/leave-requests";
import type { Asker } from "../core/access";
import { dayOf } from "../core/clock";
import { Refusal } from "../core/refusal";
import type { MakeTable, Stored } from "../core/table";
import type { Office } from "../requests/area";
import type { Actor, RequestRow } from "../requests/engine";
import { seedCheckIns } from "./check-ins";
import { type Leave, makeLeaveDays } from "./leave-days";
import { type BalanceRow, type LeaveRow, makeLedger, toDays, toUnits, unitsIn } from "./leave-ledger";
import { seedLeaveTypes } from "./leave-types";

/**
 * Compared with a leave type's code in mayOpen, where a match puts the attachments under the
 * health permission.
 */
const healthTypes = ["sick", "maternity"];

/** Leave: its tables, its balances, and what comes of a request for it. */
export function setUpLeave(table: MakeTable, office: Office) {
  const { clock, employees, files, notify, readers, requests, userOf } = office;
  const leaveTypes = seedLeaveTypes(table);
  const leaveRequests = table<LeaveRow>("leave-requests", "LEAVE_REQUEST_NOT_FOUND");
  const leaveBalances = table<BalanceRow>("leave-balances", "NOT_FOUND");
  const leaveSettings = table<Stored>("leave-settings", "NOT_FOUND", [{}]); // only for their version
  const tables = { clock, employees, leaveTypes, leaveRequests, leaveBalances, setting: office.setting };
  const ledger = makeLedger(tables);
  const leaveDays = makeLeaveDays(office, tables, ledger);
  const { count, check, checkLimit, effect, teamDuring } = leaveDays;

  // Relies on submit having stored the leave row's id as the request's entityId.
  const leaveOf = ({ entityId }: RequestRow) => leaveRequests.get(entityId ?? "");
  // Counts the days anew from the row and its type instead of reading charged, so pay rate and
  // fraction come from the count.
  const daysOf = (leave: LeaveRow) =>
    count(leave, leaveTypes.get(leave.leaveTypeId)).days.filter(({ counted }) => counted);

  // check runs before the days are counted, and checkLimit after, because it takes the count.
  // Lesser problems come back as warning codes, and submit turns two of them into refusals.
  function preview(leave: Leave): LeaveDaysPreview {
    const type = leaveTypes.get(leave.leaveTypeId);
    check(leave, type);
    const counted = count(leave, type);
    checkLimit(leave, type, counted);
    const balance = effect(leave.employeeId, type, counted.charged);
    const worked = counted.days.filter((day) => day.counted).map(({ date }) => date);
    const longest = type.requiresAttachmentAfterDays;
    // The attachment limit is in days while units are ten-thousandths of a day, so a limit of 3 is
    // compared as 30,000 units: exactly three days gives no warning, anything above does. A null
    // limit or a null balance gives no warning either, and a balance that ends at exactly zero is
    // still enough.
    const warnings = {
      attachment_required: longest !== null && counted.units > longest * 10_000,
      roster_not_published: counted.days.some(({ notScheduled }) => notScheduled),
      team_coverage: teamDuring(leave, worked).coverage.warn,
      insufficient_balance: balance !== null && toUnits(balance.after) < 0,
    };
    return {
      days: counted.days,
      total: toDays(counted.units),
      hours: counted.hours,
      balance,
      warnings: Object.entries(warnings).flatMap(([code, holds]) => (holds ? code : [])),
    };
  }

  function context(leave: LeaveRow): LeaveRequestContext {
    const { id, employeeId, leaveTypeId, startDate, charged } = leave;
    const { absences, coverage } = teamDuring(
      leave,
      daysOf(leave).map(({ date }) => date),
    );
    // Other leave of the same type, counted in the calendar year in which this one starts: a leave
    // from 2025-12-30 looks at "2025" only. Rejected and withdrawn rows have no charged days and
    // drop out, while cancelled leave still counts for the days already taken.
    const thisYear = leaveRequests
      .of(employeeId)
      .filter((one) => one.id !== id && one.leaveTypeId === leaveTypeId && one.status !== "pending")
      .map((one) => unitsIn(one.charged, startDate.slice(0, 4)))
      .filter((units) => units > 0);
    return {
      balance: effect(employeeId, leaveTypes.get(leaveTypeId), charged, id),
      teamAbsences: absences.map((one) => ({
        employeeId: one.employeeId,
        leaveRequestId: one.id,
        leaveTypeId: one.leaveTypeId,
        status: one.status,
        from: one.startDate,
        to: one.endDate,
      })),
      coverage,
      thisYear: {
        takenDays: toDays(thisYear.reduce((sum, units) => sum + units, 0)),
        requests: thisYear.length,
      },
      rosterWarnings: [],
    };
  }

  // Builds the handler for a final status. Only approval keeps the charged days; rejection and
  // withdrawal empty them, so the days stop counting.
  const decided = (status: LeaveRow["status"]) => (request: RequestRow) => {
    const { id, charged } = leaveOf(request);
    leaveRequests.set(id, { status, decidedAt: clock.now(), charged: status === "approved" ? charged : [] });
  };

  requests.define("leave", {
    on: {
      approved: (request) => {
        const { id, employeeId, leaveTypeId, charged } = leaveOf(request);
        // The balance is worked out again at approval because it may have changed since the
        // request was submitted. The refusal comes before decided writes anything to the row. A
        // null balance passes.
        const balance = effect(employeeId, leaveTypes.get(leaveTypeId), charged, id);
        if (balance && toUnits(balance.after) < 0) throw new Refusal("LEAVE_INSUFFICIENT_BALANCE");
        decided("approved")(request);
      },
      rejected: decided("rejected"),
      withdrawn: decided("withdrawn"),
      cancelled: (request) => {
        const { id, charged } = leaveOf(request);
        // Days before today stay charged, while today and later are given back. Leave for 3 to 7
        // June cancelled on 5 June keeps the 3rd and the 4th.
        const taken = charged.filter(({ date }) => date < clock.today());
        leaveRequests.set(id, { status: "cancelled", cancelledAt: clock.now(), charged: taken });
      },
    },
    context: (request) => context(leaveOf(request)),
    dates: (request) => {
      const { startDate, endDate } = leaveOf(request);
      return { fromDate: startDate, toDate: endDate };
    },
    news: (request, status) => {
      const { startDate: dateFrom, endDate: dateTo } = leaveOf(request);
      return status === "step_approved"
        ? { kind: "leave.stepDecided", params: { dateFrom, dateTo } }
        : { kind: "leave.decided", params: { dateFrom, dateTo, status } };
    },
    audited: {
      name: "leave.leaveRequest",
      // The audit record leaves out the charged days and keeps the rest of the row.
      record: (request) => {
        const { charged, ...leave } = leaveOf(request);
        return leave;
      },
    },
  });

  /** A report about somebody's health is for those who may read it; other papers for whoever reads the request. */
  function mayOpen(asker: Asker, { employeeId, leaveTypeId, requestId }: LeaveRow) {
    // Comes before the health test, so employees can open their own papers without that
    // permission.
    if (asker.employeeId === employeeId) return true;
    // Returns either way: somebody who may read the request but lacks the health permission does
    // not get through by the next line.
    if (healthTypes.includes(leaveTypes.get(leaveTypeId).code)) return asker.may("employee.read.health", employeeId);
    return readers.mayRead(asker, requests.all.get(requestId));
  }
  files.letRead("leave_attachment", (asker, { attachedTo }) => {
    // attachedTo is the id of a leave row, as submit passes it to files.attach. An id without a
    // row answers false.
    const leave = leaveRequests.peek(attachedTo);
    return leave !== undefined && mayOpen(asker, leave);
  });

  return {
    checkIns: seedCheckIns(table),
    leaveTypes,
    leaveRequests,
    leaveBalances,
    leaveSettings,
    ledger,
    leave: {
      preview,
      context,

      // Everything that can be refused from the input is tested before the first write. The
      // attachment ids and the optional id are split off first, so preview sees only the leave
      // itself.
      submit(by: NonNullable<Actor>, { attachmentFileIds = [], id, ...leave }: Leave & { id?: string }) {
        const type = leaveTypes.get(leave.leaveTypeId);
        if (!type.active || type.archivedAt) throw new Refusal("LEAVE_TYPE_NOT_FOUND");
        const { total, hours, warnings } = preview(leave);
        const { charged } = count(leave, type);
        // Leave that covers no counted day, such as one that falls wholly on days off, is refused
        // rather than stored with a total of zero.
        if (!toUnits(total)) throw new Refusal("LEAVE_NO_WORKING_DAYS");
        // These two warnings stop a submission; an unpublished roster or thin team coverage does
        // not.
        if (warnings.includes("insufficient_balance")) throw new Refusal("LEAVE_INSUFFICIENT_BALANCE");
        if (warnings.includes("attachment_required") && !attachmentFileIds.length)
          throw new Refusal("LEAVE_ATTACHMENT_REQUIRED");
        const { branchId, departmentId } = employees.get(leave.employeeId);
        // The row needs the request's id and the request needs the row's id. So the row goes in
        // first with an empty requestId, which is filled in last, and the atomic step keeps a
        // failure between the two from leaving half a pair.
        return table.atomically(() => {
          // Times are kept only for a type counted in hours; for other types they become null even
          // when the caller sent them.
          const kept = leaveRequests.add({
            ...(id && { id }),
            employeeId: leave.employeeId,
            leaveTypeId: type.id,
            startDate: leave.startDate,
            endDate: leave.endDate,
            startTime: type.unit === "hour" ? (leave.startTime ?? null) : null,
            endTime: type.unit === "hour" ? (leave.endTime ?? null) : null,
            hours,
            days: total,
            charged,
            status: "pending",
            approvalSteps: type.approvalSteps,
            showTypeToColleagues: leave.showTypeToColleagues ?? false,
            note: leave.note ?? null,
            attachmentFileIds,
            eventOrdinal: leave.eventOrdinal ?? null,
            replacesLeaveRequestId: null,
            submittedBy: by.user.id,
            decidedAt: null,
            cancelledAt: null,
            branchId,
            departmentId,
            requestId: "",
          });
          files.attach(attachmentFileIds, "leave_attachment", kept.id, by.user.id);
          const request = requests.submit({
            type: "leave",
            by,
            subjectEmployeeId: leave.employeeId,
            entityType: "leaveRequest",
            entityId: kept.id,
            // Picks the approval steps by key, so the request goes through those that the leave
            // type lists.
            needs: ({ key }) => (type.approvalSteps as string[]).includes(key),
          });
          return leaveRequests.set(kept.id, { requestId: request.id });
        });
      },

      /** Calls approved leave off: the employee before it begins, HR also later. */
      callOff(by: NonNullable<Actor>, leave: LeaveRow, verb: "cancelled" | "revoked", reason = {}) {
        const request = requests.all.get(leave.requestId);
        // Nothing here writes to the leave row; its status and charged days are changed by the
        // cancelled handler given to requests.define.
        const called = requests.cancel(request, by, verb, reason);
        const { startDate: dateFrom, endDate: dateTo } = leave;
        const about = { entityType: "leaveRequest", entityId: leave.id };
        const { subjectName } = requests.newsOfStep(request);
        // Steps without a decider drop out, and whoever calls the leave off is not told of their
        // own act.
        const approvers = request.decisions
          .flatMap(({ decidedBy }) => decidedBy ?? [])
          .filter((id) => id !== by.user.id);
        notify(approvers, "leave.cancelled", { subjectName, dateFrom, dateTo }, about);
        const employee = userOf(leave.employeeId);
        // The employee hears of it only when somebody else called it off, and as "cancelled" even
        // if the verb was "revoked".
        if (employee && employee !== by.user.id)
          notify([employee], "leave.decided", { dateFrom, dateTo, status: "cancelled" }, about);
        return called;
      },

      /** Counts leave anew when a public holiday within it comes, goes or moves. */
      recount({ startDate, endDate }: Pick<LeaveRow, "startDate" | "endDate">) {
        // Both ends are inclusive, so leave that touches the given range by a single day is
        // counted again.
        for (const row of leaveRequests.where((one) => one.startDate <= endDate && one.endDate >= startDate)) {
          // Rejected and withdrawn rows have nothing charged, and counting them again would charge
          // them anew. Approved leave is recounted even when empty, since a holiday that goes away
          // can give it a counted day.
          if (!row.charged.length && row.status !== "approved") continue;
          const { charged, units } = count(row, leaveTypes.get(row.leaveTypeId));
          // "9" sorts after any date of this millennium, so leave that was not cancelled keeps all
          // its charged days. Cancelled leave keeps only those before the day it was called off,
          // the same cut as in the cancelled handler.
          const until = row.cancelledAt ? dayOf(row.cancelledAt) : "9";
          leaveRequests.set(row.id, { days: toDays(units), charged: charged.filter(({ date }) => date < until) });
        }
      },

      /** The leave that somebody has on a day: approved, or called off only after it. */
      on: (employeeId: string, date: string) =>
        leaveRequests.of(employeeId).flatMap((row) => {
          const { status, charged, startTime, endTime, hours } = row;
          // Pending leave has charged days too, so it is ruled out by status. For the rest the
          // charged days decide, which is how cancelled leave still shows on days already taken.
          if (status === "pending" || !charged.some((day) => day.date === date)) return [];
          const counted = daysOf(row).find((day) => day.date === date);
          return counted
            ? { row, startTime, endTime, hours, payRate: counted.payRate, fraction: counted.fraction }
            : [];
        }),

      /** A leave is read with the state of its request, whose version stands for both. */
      shown(asker: Asker, { requestId, charged, attachmentFileIds, ...leave }: LeaveRow): LeaveRequest {
        const { steps, decisions, version, updatedAt } = requests.all.get(requestId);
        const stepKinds = leave.approvalSteps;
        const keyOf = (stepNo: number) =>
          steps.find((step) => step.stepNo === stepNo)?.key as (typeof stepKinds)[number];
        // The last step that was activated, or the first when none was yet.
        const reached = steps.filter(({ activatedAt }) => activatedAt).at(-1)?.stepNo ?? 1;
        const row = { requestId, charged, attachmentFileIds, ...leave };
        // Step numbers are given as places in the leave's own approvalSteps, counted from 1, not
        // as the engine's stepNo. Whoever may not open the papers learns only that there are some,
        // by hasAttachments. Decisions other than approved and rejected are left out.
        return {
          ...leave,
          version,
          updatedAt,
          currentStep: stepKinds.indexOf(keyOf(reached)) + 1,
          hasAttachments: attachmentFileIds.length > 0,
          ...(mayOpen(asker, row) && { attachmentFileIds }),
          decisions: decisions.flatMap(({ stepNo, decision, decidedBy, reasonCode, reason, createdAt }) =>
            decision === "approved" || decision === "rejected"
              ? {
                  step: stepKinds.indexOf(keyOf(stepNo)) + 1,
                  stepKind: keyOf(stepNo),
                  decision,
                  decidedBy,
                  reasonCode,
                  reason,
                  createdAt,
                }
              : [],
          ),
        };
      },
    },
    /** The last day of the approved leave that somebody is on. */
    awayUntil: (employeeId: string | null | undefined) => {
      const today = clock.today();
      // Both ends are inclusive, so leave that ends today still counts as away. A missing employee
      // id matches no row and gives null.
      const away = leaveRequests.find(
        (one) =>
          one.employeeId === employeeId && one.status === "approved" && one.startDate <= today && one.endDate >= today,
      );
      return away ? { until: away.endDate } : null;
    },
  };
}
