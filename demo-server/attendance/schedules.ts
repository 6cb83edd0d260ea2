import type { AttendancePolicy } from "../../src/contracts/attendance-policies";
import type { Shift } from "../../src/contracts/schedules";
import type { Ground } from "../company";
import type { MakeTable } from "../core/table";

/** What a schedule asks of somebody on a day. Holidays, leave and missions come on top of it. */
export type Planned =
  | { type: "shift"; shift: Shift; source: "pattern" | "roster" | "swap" }
  | { type: "flexible"; requiredMinutes: number; core: { start: string; end: string } | null }
  | { type: "hours"; requiredMinutes: number }
  | { type: "rest" }
  | { type: "not_scheduled" };

const times = [
  { nameAr: "صباحية", nameEn: "Morning", start: "08:00", end: "16:00", color: "#3b82f6" },
  { nameAr: "مسائية", nameEn: "Evening", start: "16:00", end: "00:00", color: "#f59e0b" },
  { nameAr: "ليلية", nameEn: "Night", start: "22:00", end: "06:00", color: "#6366f1" },
];

/** Shifts, who works them when, and the rules by which a day is judged. */
export function setUpSchedules(table: MakeTable, { employees, departments, workDays }: Ground) {
  const shifts = table<Shift>("shifts", "NOT_FOUND");
  for (const { start, end, ...shift } of times)
    shifts.add({
      ...shift,
      code: null,
      segments: [{ start, end }],
      breakMinutes: 0,
      graceLateMinutes: null,
      graceEarlyMinutes: null,
      isNight: shift.nameEn === "Night",
      requiredMinutes: 480,
      archivedAt: null,
    });

  /** A crew is called after its shift; everybody else works in the morning. */
  const shiftOf = (departmentId: string | null) => {
    const crew = departments.peek(departmentId)?.nameEn;
    return shifts.get(shifts.find(({ nameEn }) => crew === `${nameEn} Shift`)?.id ?? shifts.idAt(1));
  };

  return {
    shifts,
    /** The one place that knows who is to work on a day, and when. */
    plannedOn(employeeId: string, day: string): Planned {
      const employee = employees.get(employeeId);
      const { excluded, notScheduled } = workDays.dayFor(employee, day);
      if (excluded === "rest") return { type: "rest" };
      if (notScheduled) return { type: "not_scheduled" };
      return { type: "shift", shift: shiftOf(employee.departmentId), source: "pattern" };
    },
    /** The rules of a branch on a day, else the company's. */
    policyOn: (_branchId: string | null, _day: string) => defaultPolicy,
  };
}
export type Schedules = ReturnType<typeof setUpSchedules>;

type Policy = Omit<AttendancePolicy, "id" | "branchId" | "validFrom" | "validTo" | "voidedAt" | "createdAt">;
const defaultPolicy: Policy = {
  graceLateMinutes: 10,
  graceEarlyMinutes: 0,
  lateMode: "excess",
  countEarlyArrival: false,
  overtimeMinMinutes: 30,
  overtimeRoundingMinutes: 15,
  overtimeApproval: "required",
  missingPunchAtClose: "scheduled",
  missionOvertime: false,
  nightStart: "22:00",
  nightEnd: "06:00",
  minRestBetweenShiftsMinutes: null,
};
