import type { Employee } from "../../src/contracts/employees";
import type { ExplanationNode } from "../../src/contracts/explanation";
import type { LeaveAvailability } from "../../src/contracts/leave-balances";
import type { LeaveRequest } from "../../src/contracts/leave-requests";
import type { LeaveType } from "../../src/contracts/leave-types";
import type { Ground } from "../company";
import type { Clock } from "../core/clock";
import type { Stored, Table } from "../core/table";

export type LeaveRow = Stored &
  Omit<LeaveRequest, "attachmentFileIds" | "currentStep" | "decisions" | "duplicate" | "hasAttachments"> & {
    attachmentFileIds: string[];
    requestId: string;
    /** The days that it costs: all that count, those before it was called off, or none when it was not granted. */
    charged: ChargedDay[];
  };
export type ChargedDay = { date: string; units: number };

/** A line that somebody has written into a balance. The rest follows from the law and the leave taken. */
export type BalanceRow = Stored & {
  employeeId: string;
  leaveTypeId: string;
  code: "leave.opening" | "leave.adjusted" | "leave.credited";
  days: string;
  effectiveOn: string;
};

export type LeaveTables = {
  clock: Clock;
  employees: Pick<Table<Employee>, "get">;
  leaveTypes: Table<LeaveType>;
  leaveRequests: Table<LeaveRow>;
  leaveBalances: Table<BalanceRow>;
  setting: Ground["setting"];
};

type Line = {
  on: string;
  units: number;
  code: string;
  params: ExplanationNode["params"];
  children?: ExplanationNode[];
};

// Days are summed as whole ten-thousandths.
export const toUnits = (days: string) => Math.round(Number(days) * 10_000);
export const toDays = (units: number) => (units / 10_000).toFixed(4);
const sum = (units: number[]) => units.reduce((total, one) => total + one, 0);
/** What days cost within a year, a month, or altogether. */
export const unitsIn = (days: ChargedDay[], period = "") =>
  sum(days.filter(({ date }) => date.startsWith(period)).map(({ units }) => units));
export const yearsOf = (days: ChargedDay[]) => [...new Set(days.map(({ date }) => date.slice(0, 4)))];

/** Days a year by full years of service. */
const lawfulDays = [
  { from: 20, days: 30 },
  { from: 10, days: 24 },
  { from: 5, days: 21 },
  { from: 0, days: 14 },
];

export const yearsBetween = (start: string, end: string) =>
  Number(end.slice(0, 4)) - Number(start.slice(0, 4)) - (end.slice(5) < start.slice(5) ? 1 : 0);

const monthAfter = (month: string) => {
  const [year = 0, number = 0] = month.split("-").map(Number);
  return number === 12 ? `${year + 1}-01` : `${year}-${String(number + 1).padStart(2, "0")}`;
};

/** A balance is the sum of its lines: what was there at first, what has grown, what was taken and what was corrected. */
export function makeLedger(tables: LeaveTables) {
  const { clock, employees, leaveTypes, leaveRequests, leaveBalances, setting } = tables;

  /** The type whose balance a type uses up; most occasions use none. */
  function balanceType({ entitlement, ...type }: LeaveType): LeaveType | undefined {
    if (entitlement.kind === "from_type") return leaveTypes.find(({ code }) => code === entitlement.leaveTypeCode);
    const keeps = ["accrual_annual", "yearly_allowance", "credit_only"].includes(entitlement.kind);
    return keeps ? { entitlement, ...type } : undefined;
  }

  const isTracked = ({ date }: ChargedDay) => date >= (setting("leaveTrackingStartsOn") ?? "9");
  /** An allowance ends with its year. */
  const carriesOver = ({ entitlement }: LeaveType) => entitlement.kind !== "yearly_allowance";

  /** What leave costs a balance, in a part for each year: every day counts against its own. */
  const partsOf = (employeeId: string, type: LeaveType, except?: string) =>
    leaveRequests
      .of(employeeId)
      .filter(({ id, leaveTypeId }) => id !== except && balanceType(leaveTypes.get(leaveTypeId))?.id === type.id)
      .flatMap(({ status, charged }) => {
        const tracked = charged.filter(isTracked);
        return yearsOf(tracked).map((year) => {
          const dates = tracked.flatMap(({ date }) => (date.startsWith(year) ? date : []));
          return { status, year, from: dates[0] ?? "", to: dates.at(-1) ?? "", units: unitsIn(tracked, year) };
        });
      });

  /** A twelfth of the year's days as each month begins, so that twelve of them make the year. */
  function accrued({ hireDate, endDate }: Employee, from: string, until: string): Line[] {
    const lines: Line[] = [];
    const first = from > hireDate ? from : hireDate;
    const last = endDate && endDate < until ? endDate : until;
    for (let month = first.slice(0, 7); `${month}-01` <= last; month = monthAfter(month)) {
      const on = `${month}-01`;
      if (on < first) continue;
      const serviceYears = yearsBetween(hireDate, on);
      const annualDays = lawfulDays.find((one) => serviceYears >= one.from)?.days ?? 0;
      const upTo = (months: number) => Math.round((annualDays * 10_000 * months) / 12);
      const number = Number(month.slice(5));
      lines.push({
        on,
        units: upTo(number) - upTo(number - 1),
        code: "leave.accrued",
        params: { month },
        children: [{ code: "leave.entitlement", params: { annualDays, serviceYears } }],
      });
    }
    return lines;
  }

  function granted({ hireDate }: Employee, days: string, from: string, until: string): Line[] {
    const years = Array.from({ length: yearsBetween(from, until) + 2 }, (_, index) => Number(from.slice(0, 4)) + index);
    return years
      .map((year) => ({ year, on: hireDate > `${year}-01-01` ? hireDate : `${year}-01-01` }))
      .filter(({ year, on }) => on >= from && on <= until && on.startsWith(String(year)))
      .map(({ year, on }) => ({
        on,
        units: toUnits(days),
        code: "leave.granted",
        params: { leaveYear: year },
      }));
  }

  function grown(employee: Employee, { entitlement }: LeaveType, from: string, until: string) {
    if (entitlement.kind === "accrual_annual") return accrued(employee, from, until);
    if (entitlement.kind === "yearly_allowance") return granted(employee, entitlement.days, from, until);
    return [];
  }

  /** The lines of a balance on a day, with those of past years in one. */
  function linesOf(employeeId: string, type: LeaveType, asOf: string): Line[] {
    const start = setting("leaveTrackingStartsOn");
    if (!start) return [];
    const written = leaveBalances
      .where((row) => row.employeeId === employeeId && row.leaveTypeId === type.id)
      .map(({ code, days, effectiveOn: on }) => ({ on, code, units: toUnits(days), params: { asOf: on, date: on } }));
    const taken = partsOf(employeeId, type)
      .filter(({ status }) => status === "approved" || status === "cancelled")
      .map(({ from, to, units }) => ({ on: from, code: "leave.taken", units: -units, params: { from, to } }));
    const lines = [...written, ...grown(employees.get(employeeId), type, start, asOf), ...taken]
      .filter(({ on, units }) => on <= asOf && units)
      .sort((one, other) => one.on.localeCompare(other.on));

    const year = asOf.slice(0, 4);
    if (start.slice(0, 4) >= year) return lines;
    const current = lines.filter(({ on }) => on >= year);
    const units = sum(lines.filter(({ on }) => on < year).map((line) => line.units));
    if (!units || !carriesOver(type)) return current;
    return [{ on: year, units, code: "leave.carried_over", params: { fromYear: Number(year) - 1 } }, ...current];
  }

  /** What an employee has of a type and may still ask for; `except` leaves one request out. */
  function availabilityOf(
    employeeId: string,
    type: LeaveType,
    asOf = clock.today(),
    except?: string,
  ): LeaveAvailability {
    const balance = sum(linesOf(employeeId, type, asOf).map(({ units }) => units));
    const thisYear = asOf.slice(0, 4);
    const parts = partsOf(employeeId, type, except).filter(
      ({ year }) => year === thisYear || (year < thisYear && carriesOver(type)),
    );
    const unitsOf = (some: typeof parts) => sum(some.map(({ units }) => units));
    const reserved = unitsOf(parts.filter(({ status, from }) => status === "approved" && from > asOf));
    const pending = unitsOf(parts.filter(({ status }) => status === "pending"));
    const growsAllYear = type.entitlement.kind === "accrual_annual";
    const yearEnd = `${thisYear}-12-31`;
    const projected = growsAllYear
      ? sum(
          linesOf(employeeId, type, yearEnd).flatMap(({ on, units, code }) =>
            code === "leave.accrued" && on > asOf ? units : [],
          ),
        )
      : 0;
    return {
      leaveTypeId: type.id,
      balance: toDays(balance),
      reserved: toDays(reserved),
      pending: toDays(pending),
      available: toDays(balance + projected - reserved - pending),
      projectedAccrual: toDays(projected),
      booking: growsAllYear ? "year_end" : "accrued",
    };
  }

  /**
   * What days would leave of a balance, in the year in which that is least: one of their own, or a later one whose leave
   * needs what is carried over.
   */
  function afterLeave(employeeId: string, type: LeaveType, days: ChargedDay[], except?: string) {
    const today = clock.today();
    const thisYear = today.slice(0, 4);
    const tracked = days.filter(isTracked);
    const own = yearsOf(tracked);
    const first = own[0] ?? thisYear;
    const later = carriesOver(type) ? [thisYear, ...partsOf(employeeId, type, except).map(({ year }) => year)] : [];
    const years = [...new Set([first, ...own, ...later])].filter((year) => year >= first);
    const effects = years.map((year) => {
      const asOf = year === thisYear ? today : `${year}-12-31`;
      const { available, booking } = availabilityOf(employeeId, type, asOf, except);
      const cost = carriesOver(type)
        ? unitsIn(tracked.filter(({ date }) => date <= `${year}-12-31`))
        : unitsIn(tracked, year);
      return { before: available, after: toDays(toUnits(available) - cost), available, booking };
    });
    return effects.reduce((least, one) => (Number(one.after) < Number(least.after) ? one : least));
  }

  return {
    balanceType,
    availabilityOf,
    afterLeave,
    explain(employeeId: string, type: LeaveType, asOf = clock.today()): ExplanationNode {
      const lines = linesOf(employeeId, type, asOf);
      return {
        code: "leave.balance",
        params: {},
        value: sum(lines.map(({ units }) => units)) / 10_000,
        children: lines.map(({ on, units, ...line }) => ({ ...line, value: units / 10_000 })),
      };
    },
  };
}
export type Ledger = ReturnType<typeof makeLedger>;
