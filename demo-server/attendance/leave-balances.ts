import { EmployeeLeaveAvailability, LeaveBalanceExplanation, LeaveBalances } from "../../src/contracts/leave-balances";
import {
  AdjustLeaveBalance,
  ExplainLeaveBalanceQuery,
  LeaveBalanceListQuery,
  LeaveBalanceQuery,
  SetOpeningBalances,
} from "../../src/contracts/leave-balances-bodies";
import { LeaveSettings } from "../../src/contracts/leave-types";
import { ChangeLeaveSettings } from "../../src/contracts/leave-types-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { addDays } from "../core/clock";
import { takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";

export function leaveBalanceRoutes(route: Route, company: Company) {
  const { atomically, audit, clock, employees, ledger, leaveBalances, leaveSettings, leaveTypes } = company;
  const { decide, notify, setting, userOf } = company;
  const startOfTracking = () => {
    const start = setting("leaveTrackingStartsOn");
    if (!start) throw new Refusal("LEAVE_TRACKING_NOT_STARTED");
    return start;
  };
  /** Whose balances a call is about: the asker's own, or an employee's that they may read. */
  const about = (asker: Asker, id?: string) => {
    const employeeId = id ?? asker.employeeId;
    if (!employeeId) throw new Refusal("FORBIDDEN");
    asker.demand("leaveBalance.read", employees.get(employeeId).id);
    return employeeId;
  };

  for (const call of ["GET /me/leave-balances", "GET /employees/:id/leave-balances"] as const)
    route(call, {
      query: LeaveBalanceQuery,
      answer: LeaveBalances,
      handle: ({ asker, params, query: { asOf = clock.today() } }) => {
        const employeeId = about(asker, (params as { id?: string }).id);
        const kept = leaveTypes.where((type) => type.active && ledger.balanceType(type)?.id === type.id);
        const trackingStarted = (setting("leaveTrackingStartsOn") ?? "9") <= clock.today();
        const data = trackingStarted ? kept.map((type) => ledger.availabilityOf(employeeId, type, asOf)) : [];
        return { employeeId, asOf, trackingStarted, data };
      },
    });

  for (const call of [
    "GET /me/leave-balances/:typeId/explain",
    "GET /employees/:id/leave-balances/:typeId/explain",
  ] as const)
    route(call, {
      query: ExplainLeaveBalanceQuery,
      answer: LeaveBalanceExplanation,
      handle: ({ asker, params, query }) => {
        const { id, typeId } = params as { id?: string; typeId: string };
        const employeeId = about(asker, id);
        const type = leaveTypes.get(typeId);
        startOfTracking();
        const yearEnd = query.year && `${query.year}-12-31`;
        const asOf = query.asOf ?? (yearEnd && yearEnd < clock.today() ? yearEnd : clock.today());
        return {
          explanation: ledger.explain(employeeId, type, asOf),
          availability: ledger.availabilityOf(employeeId, type, asOf),
        };
      },
    });

  route("GET /leave-balances", {
    needs: "leaveBalance.read",
    query: LeaveBalanceListQuery,
    answer: pageOf(EmployeeLeaveAvailability),
    handle: ({ asker, query: { leaveTypeId, branchId, departmentId, asOf, ...page } }) => {
      const type = leaveTypes.get(leaveTypeId);
      const rows = employees
        .where(({ status }) => status === "active")
        .filter((one) => !branchId || one.branchId === branchId)
        .filter((one) => !departmentId || one.departmentId === departmentId)
        .filter(({ id }) => asker.may("leaveBalance.read", id));
      const { data, nextCursor } = takePage(rows, page);
      return {
        data: data.map(({ id }) => ({ employeeId: id, ...ledger.availabilityOf(id, type, asOf) })),
        nextCursor,
      };
    },
  });

  route("POST /employees/:id/leave-balances/:typeId/adjust", {
    needs: "leaveBalance.adjust",
    body: AdjustLeaveBalance,
    handle: ({ asker, params: { id, typeId }, body }) => {
      asker.demand("leaveBalance.adjust", id);
      const start = startOfTracking();
      if (body.effectiveOn < start) throw wrongField("effectiveOn", "INVALID_VALUE");
      const leaveTypeId = leaveTypes.get(typeId).id;
      const row = {
        employeeId: id,
        leaveTypeId,
        code: "leave.adjusted",
        days: body.days,
        effectiveOn: body.effectiveOn,
      };
      audit("leave.leaveBalance.adjusted", { by: asker, body, change: () => leaveBalances.add(row as never) });
      const employee = userOf(id);
      if (employee) notify([employee], "leave.balanceAdjusted", {});
    },
  });

  route("POST /leave-balances/opening", {
    needs: "leaveBalance.adjust",
    body: SetOpeningBalances,
    handle: ({ asker, body: { rows, ...reason } }) => {
      const effectiveOn = addDays(startOfTracking(), -1);
      atomically(() => {
        for (const { employeeId, leaveTypeId, days } of rows) {
          asker.demand("leaveBalance.adjust", employees.get(employeeId).id);
          const row = { employeeId, leaveTypeId: leaveTypes.get(leaveTypeId).id, code: "leave.opening" as const };
          const before = leaveBalances.find((one) =>
            Object.entries(row).every(([name, value]) => one[name as keyof typeof row] === value),
          );
          const change = () =>
            before ? leaveBalances.set(before.id, { days }) : leaveBalances.add({ ...row, days, effectiveOn });
          audit("leave.leaveBalance.openingSet", { by: asker, body: reason, before, change });
        }
      });
    },
  });

  const shown = (): LeaveSettings => ({
    leaveTrackingStartsOn: setting("leaveTrackingStartsOn"),
    leaveTrackingLocked: setting("leaveTrackingStartsOn") !== null,
    teamAbsenceWarnPercent: setting("teamAbsenceWarnPercent"),
    leaveTypeVisibleToColleaguesDefault: setting("leaveTypeVisibleToColleaguesDefault"),
    version: leaveSettings.get(leaveSettings.idAt(1)).version,
  });
  route("GET /leave-settings", {
    needs: ["leaveType.manage", "leaveBalance.adjust"],
    answer: LeaveSettings,
    handle: shown,
  });
  route("PATCH /leave-settings", {
    needs: "leaveType.manage",
    body: ChangeLeaveSettings,
    answer: LeaveSettings,
    handle: ({ asker, ifMatch, body }) => {
      const { id } = leaveSettings.expect(leaveSettings.idAt(1), ifMatch);
      const before = { id, ...shown() };
      const isMoved = body.leaveTrackingStartsOn && body.leaveTrackingStartsOn !== before.leaveTrackingStartsOn;
      if (isMoved && before.leaveTrackingLocked) throw new Refusal("LEAVE_TRACKING_ALREADY_STARTED");
      audit("leave.leaveSetting.updated", {
        by: asker,
        before,
        change: () => {
          decide(body);
          leaveSettings.set(id, {});
          return { id, ...shown() };
        },
      });
      return shown();
    },
  });
}
