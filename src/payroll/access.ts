import { hasPermission, useMe } from "../client/session/session-data";
import type { Me } from "../contracts/me";

/** What the user may do in payroll, asked the same way by every page, tab and menu entry. */
export function payrollAccess(me: Me | null) {
  const rates = hasPermission(me, "exchangeRate.manage");
  const missionPolicy = hasPermission(me, "missionPolicy.manage");
  const formulas = hasPermission(me, "payComponent.manage");
  return {
    me,
    read: hasPermission(me, "payrollRun.read"),
    prepare: hasPermission(me, "payrollRun.prepare"),
    approveHr: hasPermission(me, "payrollRun.approve.hr"),
    approveFinance: hasPermission(me, "payrollRun.approve.finance"),
    approveExecutive: hasPermission(me, "payrollRun.approve.executive"),
    lock: hasPermission(me, "payrollRun.lock"),
    markPaid: hasPermission(me, "payrollRun.markPaid"),
    export: hasPermission(me, "payrollRun.export"),
    advanceRead: hasPermission(me, "advance.read"),
    advanceManage: hasPermission(me, "advance.manage"),
    rates,
    missionPolicy,
    formulas,
    ratesAny: rates || missionPolicy || formulas,
    templates: hasPermission(me, "paymentFileTemplate.manage"),
    letterhead: hasPermission(me, "letterhead.manage"),
  };
}
export type PayrollAccess = ReturnType<typeof payrollAccess>;

export const usePayrollAccess = () => payrollAccess(useMe());
