import type { WithAttendance } from "../attendance/area";
import type { Company } from "../company";
import type { Door } from "../core/server";
import type { MakeTable } from "../core/table";
import { advanceRoutes } from "./advance-routes";
import { entryRoutes } from "./entry-routes";
import { seedRates, seedRuns } from "./history";
import { seedInputs } from "./inputs-past";
import { makeOutputs, outputRoutes } from "./outputs";
import { payslipRoutes } from "./payslip-routes";
import { policyRoutes } from "./policy-routes";
import { rateRoutes } from "./rate-routes";
import { makePayrollRecords } from "./records";
import { planAdvances, planLateRaises } from "./requests-past";
import { makeRetro } from "./retro";
import { retroRoutes } from "./retro-routes";
import { runRoutes } from "./run-routes";
import { makeRuns, type Runs } from "./runs";
import { transitionRoutes } from "./transition-routes";

/** What payroll's files and payslips are made of. */
export type WithRuns = WithAttendance & ReturnType<typeof makePayrollRecords> & Runs;

export function setUpPayroll(table: MakeTable, company: WithAttendance) {
  const records = makePayrollRecords(table, company.clock);
  const runs = makeRuns(table, { ...company, ...records });
  company.passingTime.eachMoment(runs.pay.goOn);
  watchChanges(company, runs);
  const all = { ...company, ...records, ...runs };
  return { ...records, ...runs, ...makeOutputs(table, all), retro: makeRetro(all) };
}
export type WithPayroll = WithAttendance & ReturnType<typeof setUpPayroll>;

export function payrollRoutes({ route }: Door, company: Company) {
  runRoutes(route, company);
  outputRoutes(route, company);
  payslipRoutes(route, company);
  entryRoutes(route, company);
  advanceRoutes(route, company);
  rateRoutes(route, company);
  policyRoutes(route, company);
  retroRoutes(route, company);
  transitionRoutes(route, company);
}

export function planPayroll(company: Company) {
  seedRates(company);
  seedRuns(company);
  seedInputs(company);
  planAdvances(company);
  planLateRaises(company);
}

/** From the first request on, what was paid is kept before anything that it followed from changes. */
function watchChanges({ passingTime, beforeChanges }: WithAttendance, { pay }: Runs) {
  let isWatching = false;
  passingTime.eachDay(() => {
    if (!isWatching)
      beforeChanges((employeeId, entityType) => {
        if (employeeId || entityType === "payComponent") pay.settle(employeeId ?? undefined);
      });
    isWatching = true;
  });
}
