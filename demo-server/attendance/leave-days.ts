import type { LeaveDaysPreview, LeaveRequestContext } from "../../src/contracts/leave-requests";
import type { EmployeeLeaveRequestInput } from "../../src/contracts/leave-requests-bodies";
import type { LeaveType } from "../../src/contracts/leave-types";
import type { Ground } from "../company";
import { addDays } from "../core/clock";
import { Refusal } from "../core/refusal";
import {
  type ChargedDay,
  type LeaveRow,
  type LeaveTables,
  type Ledger,
  toUnits,
  unitsIn,
  yearsOf,
} from "./leave-ledger";
import { minutesADay } from "./work-days";

/** A leave as it is asked for. */
export type Leave = EmployeeLeaveRequestInput;
type Count = { days: LeaveDaysPreview["days"]; charged: ChargedDay[]; units: number; hours: string | null };

/** How many months somebody has to be here before a type is theirs. */
const waitingMonths: Record<string, number | undefined> = { annual: 3, hajj: 60 };

const minutesOf = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3));

/** Counts the days of a leave, and says what stands against it. */
export function makeLeaveDays(
  { clock, workDays, employees, setting }: Ground,
  { leaveRequests }: LeaveTables,
  ledger: Ledger,
) {
  function count({ employeeId, startDate, endDate, startTime, endTime }: Leave, type: LeaveType): Count {
    const employee = employees.get(employeeId);
    const isHourly = type.unit === "hour";
    const minutes = isHourly ? minutesOf(endTime ?? "") - minutesOf(startTime ?? "") : minutesADay;
    const days: Count["days"] = [];
    let counted = 0;
    for (let date = startDate; date <= endDate; date = addDays(date, 1)) {
      const { excluded, holidayId, notScheduled } = workDays.dayFor(employee, date);
      const isCounted = !excluded || type.countBasis === "calendar_days";
      if (isCounted) counted++;
      const payRate = type.payTiers.filter(({ fromDay }) => fromDay <= counted).at(-1)?.rate ?? null;
      days.push({
        date,
        counted: isCounted,
        fraction: String(isCounted ? minutes / minutesADay : 0),
        excluded: isCounted ? null : excluded,
        holidayId: isCounted ? null : holidayId,
        notScheduled,
        payRate: isCounted ? payRate : null,
      });
    }
    const units = Math.round((minutes * 10_000) / minutesADay);
    const charged = days.flatMap((day) => (day.counted ? { date: day.date, units } : []));
    return { days, charged, units: unitsIn(charged), hours: isHourly ? String(minutes / 60) : null };
  }

  const isOpen = ({ status }: LeaveRow) => status === "pending" || status === "approved";
  /** Leave that was called off keeps the days that were taken. */
  const lastDay = (one: LeaveRow) => (isOpen(one) ? one.endDate : (one.charged.at(-1)?.date ?? ""));

  /** The leave that somebody else of the team, or the employee, has in those days. */
  const overlapping = (
    { startDate, endDate }: Pick<Leave, "startDate" | "endDate">,
    test: (one: LeaveRow) => unknown,
  ) => leaveRequests.where((one) => one.startDate <= endDate && lastDay(one) >= startDate && test(one));

  /** What no decision could heal: it is said while the request is still being typed. */
  function check(leave: Leave, type: LeaveType) {
    const { employeeId, startDate, endDate, startTime, endTime } = leave;
    const hours = startTime && endTime && startDate === endDate && startTime < endTime;
    if (type.unit === "hour" ? !hours : endDate < startDate || endDate > addDays(startDate, 366))
      throw new Refusal("LEAVE_DATES_INVALID");
    const employee = employees.get(employeeId);
    if (startDate < employee.hireDate || (employee.endDate && endDate > employee.endDate))
      throw new Refusal("LEAVE_OUTSIDE_EMPLOYMENT");
    if (type.eligibleGender && type.eligibleGender !== employee.gender) throw new Refusal("LEAVE_NOT_ELIGIBLE");
    const wait = Math.round((waitingMonths[type.code] ?? 0) * 30.4);
    if (startDate < addDays(employee.hireDate, wait)) throw new Refusal("LEAVE_NOT_YET_ELIGIBLE");

    const others = overlapping(leave, (one) => one.employeeId === employeeId);
    const isApart = (one: LeaveRow) =>
      (one.endTime ?? "24") <= (startTime ?? "") || (endTime ?? "24") <= (one.startTime ?? "");
    if (!others.every(isApart)) throw new Refusal("LEAVE_OVERLAP");
  }

  /** How often and how long a type may be taken, where it keeps no balance. */
  function checkLimit(
    { employeeId, startDate, eventOrdinal }: Leave,
    type: LeaveType,
    { charged, units, hours }: Count,
  ) {
    const { entitlement, maxHoursPerMonth } = type;
    const before = leaveRequests.of(employeeId).filter((one) => one.leaveTypeId === type.id);
    const isOver = (most: string | null, used: number) => most !== null && used > toUnits(most);

    if (entitlement.kind === "per_event") {
      const ordinal = eventOrdinal ?? before.filter(isOpen).length + 1;
      const most = entitlement.days[ordinal - 1] ?? entitlement.days.at(-1) ?? null;
      if (ordinal > (entitlement.maxOccurrences ?? ordinal) || isOver(most, units))
        throw new Refusal("LEAVE_LIMIT_REACHED");
    }
    const all = [...before.flatMap((one) => one.charged), ...charged];
    if (entitlement.kind === "unlimited")
      for (const year of yearsOf(charged))
        if (isOver(entitlement.maxDaysPerYear, unitsIn(all, year))) throw new Refusal("LEAVE_LIMIT_REACHED");
    const hoursADay = minutesADay / 60;
    if (hours && isOver(maxHoursPerMonth, unitsIn(all, startDate.slice(0, 7)) * hoursADay))
      throw new Refusal("LEAVE_LIMIT_REACHED");
  }

  /** The balance before and after; null where the type has none, or nobody counts yet. */
  function effect(
    employeeId: string,
    type: LeaveType,
    charged: ChargedDay[],
    except?: string,
  ): LeaveDaysPreview["balance"] {
    const owner = ledger.balanceType(type);
    if (!owner || (setting("leaveTrackingStartsOn") ?? "9") > clock.today()) return null;
    return { leaveTypeId: owner.id, ...ledger.afterLeave(employeeId, owner, charged, except) };
  }

  /** Who of the people under the same manager is away too, on the days that would be worked. */
  function teamDuring(leave: Leave, worked: string[]) {
    const { managerEmployeeId } = employees.get(leave.employeeId);
    const team = employees.where((one) => one.managerEmployeeId === managerEmployeeId && one.status === "active");
    const colleagues = new Set(team.map(({ id }) => id).filter((id) => id !== leave.employeeId));
    const absences = managerEmployeeId
      ? overlapping(leave, (one) => isOpen(one) && colleagues.has(one.employeeId))
      : [];
    const absentOn = worked.map((date) => ({
      date,
      absent: 1 + absences.filter((one) => one.startDate <= date && one.endDate >= date).length,
    }));
    const peakAbsent = Math.max(0, ...absentOn.map(({ absent }) => absent));
    const share = (peakAbsent / team.length) * 100;
    const coverage: LeaveRequestContext["coverage"] = {
      teamSize: team.length,
      peakAbsent,
      peakDates: absentOn.filter(({ absent }) => absent === peakAbsent).map(({ date }) => date),
      warn: absences.length > 0 && share >= setting("teamAbsenceWarnPercent"),
    };
    return { absences, coverage };
  }

  return { count, check, checkLimit, effect, teamDuring };
}
export type LeaveDays = ReturnType<typeof makeLeaveDays>;
