import type { PunchConsents } from "../../src/contracts/punches";
import type { Company } from "../company";
import type { Door } from "../core/server";
import type { MakeTable } from "../core/table";
import type { Office } from "../requests/area";
import { checkInRoutes } from "./check-ins";
import { daysRoutes, setUpDays } from "./days-area";
import { planDays } from "./days-past";
import { deviceRoutes } from "./device-routes";
import { seedDevices } from "./device-seed";
import { setUpDevices } from "./devices";
import { holidayRoutes } from "./holidays";
import { makeKioskCredentials } from "./kiosk-credentials";
import { setUpLeave } from "./leave";
import { leaveBalanceRoutes } from "./leave-balances";
import { leaveRequestRoutes } from "./leave-requests";
import { planLeave } from "./leave-seed";
import { leaveTypeRoutes } from "./leave-types";
import { makePunchIntake, punchRoutes } from "./punch-routes";
import { seedPunches } from "./punches";
import { rosterRoutes } from "./roster-routes";
import { scheduleRoutes } from "./schedule-routes";
import { setUpSchedules } from "./schedules";
import { shiftSwapRoutes } from "./shift-swap-routes";
import { defineShiftSwaps } from "./shift-swaps";
import { planShiftSwaps } from "./shift-swaps-past";
import { stationRoutes } from "./station-routes";
import { setUpStations } from "./stations";
import { syncRoutes } from "./sync";

export function setUpAttendance(table: MakeTable, office: Office) {
  const schedules = setUpSchedules(table, office);
  const planned = { ...office, ...schedules };
  const punches = seedPunches(table);
  const plans = {
    ...schedules,
    ...defineShiftSwaps(planned),
    ...setUpLeave(table, planned),
    ...setUpStations(table, office),
    punches,
    punchIntake: makePunchIntake({ ...office, punches }),
    punchConsents: new Map<string, PunchConsents>(),
    kiosk: makeKioskCredentials(office),
  };
  const days = setUpDays(table, { ...office, ...plans });
  const fingerprints = setUpDevices(table, { ...office, ...plans, ...days });
  seedDevices(office, fingerprints);
  return { ...plans, ...days, fingerprints };
}
export type WithAttendance = Office & ReturnType<typeof setUpAttendance>;

export function attendanceRoutes(door: Door, company: Company) {
  const { route } = door;
  holidayRoutes(route, company);
  leaveTypeRoutes(route, company);
  leaveRequestRoutes(route, company);
  leaveBalanceRoutes(route, company);
  checkInRoutes(route, company);
  punchRoutes(door, company);
  stationRoutes(door, company);
  syncRoutes(route, company);
  scheduleRoutes(route, company);
  rosterRoutes(route, company);
  shiftSwapRoutes(route, company);
  daysRoutes(route, company);
  deviceRoutes(route, company);
}

export function planAttendance(company: Company) {
  planLeave(company);
  planDays(company);
  planShiftSwaps(company);
}
