import type { WithAttendance } from "../attendance/area";
import type { Company } from "../company";
import type { Door } from "../core/server";
import type { MakeTable } from "../core/table";
import { planAdvances } from "./requests-past";

export function setUpPayroll(_table: MakeTable, _company: WithAttendance) {
  return {};
}
export type WithPayroll = WithAttendance & ReturnType<typeof setUpPayroll>;

export function payrollRoutes(_door: Door, _company: Company) {}

export function planPayroll(company: Company) {
  planAdvances(company);
}
