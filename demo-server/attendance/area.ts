import type { Company } from "../company";
import type { Door } from "../core/server";
import type { MakeTable } from "../core/table";
import type { Office } from "../requests/area";
import { checkInRoutes } from "./check-ins";
import { holidayRoutes } from "./holidays";
import { setUpLeave } from "./leave";
import { leaveBalanceRoutes } from "./leave-balances";
import { leaveRequestRoutes } from "./leave-requests";
import { planLeave } from "./leave-seed";
import { leaveTypeRoutes } from "./leave-types";
import { seedPunches } from "./punches";
import { planDayRequests } from "./requests-past";

export function setUpAttendance(table: MakeTable, office: Office) {
  return {
    ...setUpLeave(table, office),
    punches: seedPunches(table),
  };
}
export type WithAttendance = Office & ReturnType<typeof setUpAttendance>;

export function attendanceRoutes({ route }: Door, company: Company) {
  holidayRoutes(route, company);
  leaveTypeRoutes(route, company);
  leaveRequestRoutes(route, company);
  leaveBalanceRoutes(route, company);
  checkInRoutes(route, company);
}

export function planAttendance(company: Company) {
  planLeave(company);
  planDayRequests(company);
}
