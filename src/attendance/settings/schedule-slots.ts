import { useT } from "../../client/prefs/translate";
import { useAttendanceFormat } from "../attendance-format";
import { weekdayOf } from "../week-start";

export type Weekday = 0 | 1 | 2 | 3 | 4 | 5 | 6;

/** What the days of a cycle are called: by weekday in a week, else by number too. */
export function useSlotLabel(anchorDate: string | null, length: number) {
  const t = useT();
  const { number } = useAttendanceFormat();
  return (slot: number) => {
    const n = number(slot + 1);
    if (!anchorDate) return t("attendance.schedules.slot", { n });
    const weekday = t(`attendance.weekdays.${((weekdayOf(anchorDate) + slot) % 7) as Weekday}`);
    return length === 7 ? weekday : t("attendance.schedules.slotDay", { n, weekday });
  };
}
