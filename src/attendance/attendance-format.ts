import { companyTimeZone } from "../client/prefs/days";
import { factLine, isolateLtr, useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import type { DailyAttendance } from "../contracts/attendance-days";

export type CountedUnit = "days" | "employees" | "holidays" | "punches";

/** Everything in the user's language and digits, with the durations of attendance and on the company's clocks. */
export function useAttendanceFormat() {
  const t = useT();
  const format = useFormat();
  const { digits, number } = format;
  return {
    ...format,
    moment: (value: string) => format.moment(value, companyTimeZone),
    /** A duration: "1 h 15 min". */
    minutes: (total: number) => {
      const [hours, minutes] = [Math.floor(total / 60), total % 60];
      if (!hours) return t("attendance.units.minutes", { n: number(minutes) });
      if (!minutes) return t("attendance.units.hours", { n: number(hours) });
      return t("attendance.units.hoursMinutes", { h: number(hours), m: number(minutes) });
    },
    /** From one time of day to another, in that order in Arabic too. */
    span: (from: string, to: string) => isolateLtr(`${digits(from)}–${digits(to)}`),
    count: (unit: CountedUnit, count: number) => t(`attendance.units.${unit}`, { count, n: number(count) }),
  };
}

type DaySummary = Pick<
  DailyAttendance,
  "firstIn" | "lastOut" | "lateMinutes" | "earlyLeaveMinutes" | "shortMinutes" | "workedMinutes"
>;

/** A day in a line; the empty text when nothing happened. */
export function useDayMeta() {
  const t = useT();
  const { time, ...format } = useAttendanceFormat();
  const minutes = (total: number) => format.minutes(total).replaceAll(" ", "\u00A0"); // no line breaks inside
  return (day: DaySummary) =>
    factLine(
      day.firstIn && t("attendance.day.in", { time: time(day.firstIn) }),
      day.lastOut && t("attendance.day.out", { time: time(day.lastOut) }),
      day.lateMinutes > 0 && t("attendance.day.late", { minutes: minutes(day.lateMinutes) }),
      day.earlyLeaveMinutes > 0 && t("attendance.day.early", { minutes: minutes(day.earlyLeaveMinutes) }),
      day.shortMinutes > 0 && t("attendance.day.short", { minutes: minutes(day.shortMinutes) }),
      day.workedMinutes > 0 && t("attendance.day.worked", { minutes: minutes(day.workedMinutes) }),
    );
}
