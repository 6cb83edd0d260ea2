/*
 * Turns a work schedule into the text a form holds, checks it, and turns it back into a request
 * body. The check and the body both look at the kind first, and bodyOfSchedule relies on
 * checkSchedule having passed.
 */
import type { FormErrors } from "../../client/kit/use-form";
import type { WorkSchedule } from "../../contracts/schedules";
import type { ChangeWorkSchedule } from "../../contracts/schedules-bodies";
import { weekStart } from "../week-start";
import { isTime } from "./shift-form";

const week = 7;
export const longestCycle = 56;

/**
 * A new schedule is a week of rest days anchored at the start of this week, with 480 / 60 = 8
 * hours a day should the kind change to one that counts hours.
 */
export const scheduleForm = (schedule: WorkSchedule | null, today: string) => ({
  nameAr: schedule?.nameAr ?? "",
  nameEn: schedule?.nameEn ?? "",
  kind: schedule?.kind ?? ("pattern" as const),
  /** A shift for each day, the empty text for rest. */
  cycle: schedule?.cycle?.map((shift) => shift ?? "") ?? Array.from({ length: week }, () => ""),
  anchorDate: schedule?.anchorDate ?? weekStart(today),
  workdays: (schedule?.workdays ?? [0, 1, 2, 3, 4]).map(String),
  hours: String((schedule?.dailyMinutes ?? 480) / 60),
  coreStart: schedule?.coreStart?.slice(0, 5) ?? "",
  coreEnd: schedule?.coreEnd?.slice(0, 5) ?? "",
  isDefault: schedule?.isDefault ?? false,
});
export type ScheduleForm = ReturnType<typeof scheduleForm>;

export function checkSchedule(form: ScheduleForm): FormErrors<ScheduleForm> {
  const { kind, hours, coreStart, coreEnd } = form;
  const isPattern = kind === "pattern";
  const countsHours = kind === "flexible" || kind === "hours";
  // One or two digits and at most two decimals, above 0 and up to 24: "7.25" passes, "0", "24.5"
  // and "7.125" do not.
  const isCounted = /^\d{1,2}(\.\d{1,2})?$/.test(hours) && Number(hours) > 0 && Number(hours) <= 24;
  // Either time alone is enough to require both.
  const hasCore = kind === "flexible" && Boolean(coreStart || coreEnd);
  // False means no error; an error is a translation key, alone or with its values.
  return {
    nameAr: !form.nameAr.trim() && "attendance.form.required",
    cycle: isPattern && !form.cycle.some(Boolean) && "attendance.schedules.cycleEmpty",
    anchorDate: isPattern && !form.anchorDate && "attendance.form.required",
    workdays: countsHours && form.workdays.length === 0 && "attendance.schedules.workdaysEmpty",
    hours: countsHours && !isCounted && ["attendance.schedules.hoursInvalid", { max: 24 }],
    coreStart: hasCore && !(isTime(coreStart) && isTime(coreEnd)) && "attendance.schedules.coreInvalid",
  };
}

/** The kind goes with a new schedule alone: it never changes. */
export function bodyOfSchedule(form: ScheduleForm): ChangeWorkSchedule {
  const { kind, coreStart, coreEnd } = form;
  const isPattern = kind === "pattern";
  const countsHours = kind === "flexible" || kind === "hours";
  // The start alone decides here, because the check has refused a start without an end.
  const hasCore = kind === "flexible" && coreStart !== "";
  // What the kind does not use is sent as null. Hours are rounded to whole minutes: 7.33 gives
  // 439.8, sent as 440. The plain sort compares as text, which is right for single digits.
  return {
    nameAr: form.nameAr.trim(),
    nameEn: form.nameEn.trim() || null,
    cycle: isPattern ? form.cycle.map((shift) => shift || null) : null,
    anchorDate: isPattern ? form.anchorDate : null,
    workdays: countsHours ? form.workdays.map(Number).sort() : null,
    dailyMinutes: countsHours ? Math.round(Number(form.hours) * 60) : null,
    coreStart: hasCore ? coreStart : null,
    coreEnd: hasCore ? coreEnd : null,
    isDefault: form.isDefault,
  };
}
