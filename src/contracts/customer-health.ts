import * as v from "valibot";
import { instant, month, nullableInstant, record, whole } from "./values";

/** The steps of a company's start, in the order of the checklist. */
export const setupMilestones = [
  "companyCreated",
  "adminSignedIn",
  "structureReady",
  "employeesImported",
  "payrollAccess",
  "attendanceRunning",
  "firstMonthClosed",
  "firstPayrollLocked",
] as const;

const count = v.pipe(whole, v.minValue(0));

export const HealthSignals = record({
  activeEmployees: count,
  activeUsers7d: count,
  activeUsers30d: count,
  lastSignInAt: nullableInstant,
  employeesImported: v.boolean(),
  structureReady: v.boolean(),
  payrollAccessGranted: v.boolean(),
  lastPayrollRun: v.nullable(record({ month, status: v.string() })),
  lastLockedMonth: v.nullable(month),
  attendanceMonthClosed: v.boolean(),
  devicesOnline: count,
  devicesOffline: count,
  openRequests: count,
  overdueRequests: count,
  healthBlockers: count,
  errors24h: v.record(v.string(), count),
  onboarding: record({
    companyCreated: instant,
    adminSignedIn: nullableInstant,
    structureReady: nullableInstant,
    employeesImported: nullableInstant,
    payrollAccess: nullableInstant,
    attendanceRunning: nullableInstant,
    firstMonthClosed: nullableInstant,
    firstPayrollLocked: nullableInstant,
  } satisfies Record<(typeof setupMilestones)[number], unknown>),
});
export type HealthSignals = v.InferOutput<typeof HealthSignals>;

/** What the service's maker sees of the company. */
export const CustomerHealth = record({ asOf: instant, signals: HealthSignals });
export type CustomerHealth = v.InferOutput<typeof CustomerHealth>;
