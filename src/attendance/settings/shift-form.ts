/*
 * Translates between a saved shift and the flat texts its form edits, and judges those texts.
 * shiftForm fills the form, requiredMinutes works out the length, checkShift builds on that for
 * its errors, and bodyOfShift makes the request body. Both the length and the body take their
 * parts from segmentsOf, so what is checked is what is sent.
 */
import { bodyOf } from "../../client/kit/body";
import type { FormErrors } from "../../client/kit/use-form";
import { type Shift, shiftLengthRange } from "../../contracts/schedules";
import type { CreateShift } from "../../contracts/schedules-bodies";

export const shiftColors = ["#5A2F43", "#3B6E8F", "#2F7D5B", "#8A5A0B", "#B3261E", "#6B5F64", "#7A4FA0"];

const firstPart = { start: "08:00", end: "16:00" };
/**
 * Also fills the hidden second part of an undivided shift, so that ticking the split box starts
 * from valid times.
 */
const secondPart = { start: "17:00", end: "21:00" };

/** Numbers as they are typed; an empty one stands for none. */
export const shiftForm = (shift: Shift | null) => {
  // Each default steps in only where a part is absent: a new shift gets both, a one-part shift
  // only the second.
  const [{ start, end } = firstPart, { start: start2, end: end2 } = secondPart] = shift?.segments ?? [];
  return {
    nameAr: shift?.nameAr ?? "",
    nameEn: shift?.nameEn ?? "",
    start,
    end,
    isSplit: (shift?.segments.length ?? 1) > 1,
    start2,
    end2,
    breakMinutes: String(shift?.breakMinutes ?? 0),
    code: shift?.code ?? "",
    graceLateMinutes: String(shift?.graceLateMinutes ?? ""),
    graceEarlyMinutes: String(shift?.graceEarlyMinutes ?? ""),
    color: shift?.color ?? "#5A2F43",
    isNight: shift?.isNight ?? false,
  };
};
export type ShiftForm = ReturnType<typeof shiftForm>;

/**
 * Leaves out the second part unless the shift is split, so times left in the hidden fields are
 * neither checked nor sent.
 */
const segmentsOf = ({ start, end, isSplit, start2, end2 }: ShiftForm) => [
  { start, end },
  ...(isSplit ? [{ start: start2, end: end2 }] : []),
];

/**
 * Takes two-digit 24-hour times only: "08:00" and "23:59" pass, "8:00" and "24:00" don't.
 */
export const isTime = (text: string) => /^([01]\d|2[0-3]):[0-5]\d$/.test(text);
/**
 * Reads by position, so the text must have passed isTime: "17:30" gives 17 * 60 + 30 = 1050.
 */
const minutesOfDay = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3));

/** What the shift asks for without its break; null while a time is missing. */
export function requiredMinutes(form: ShiftForm) {
  const segments = segmentsOf(form);
  if (!segments.every(({ start, end }) => isTime(start) && isTime(end))) return null;
  // Negative for a part that crosses midnight: 22:00 to 06:00 is 360 - 1320 = -960, and adding
  // 1440 below makes it 480. With a break of 30 the result is 450. Equal times count as a full
  // 1440.
  const lengths = segments.map(({ start, end }) => minutesOfDay(end) - minutesOfDay(start));
  // A part that ends no later than it starts runs past midnight.
  return lengths.reduce((sum, length) => sum + (length > 0 ? length : length + 1440), -Number(form.breakMinutes));
}

export function checkShift(form: ShiftForm): FormErrors<ShiftForm> {
  const minutes = requiredMinutes(form);
  const { min, max } = shiftLengthRange;
  return {
    nameAr: !form.nameAr.trim() && "attendance.form.required",
    // Shown for all times together.
    start:
      minutes === null
        ? "attendance.shifts.timesInvalid"
        : (minutes < min || minutes > max) && ["attendance.shifts.lengthInvalid", { min: min / 60, max: max / 60 }],
    color: !/^#[\da-f]{6}$/i.test(form.color) && "attendance.shifts.colorInvalid",
  };
}

/**
 * Tests the text and not the number, so a typed "0" stays 0 while an empty field becomes null.
 */
const numberOrNull = (typed: string) => (typed ? Number(typed) : null);

/**
 * The fields named here are kept out of rest because they need converting; isSplit itself isn't
 * sent, since the number of segments already tells it.
 */
export function bodyOfShift(form: ShiftForm): CreateShift {
  const { start, end, isSplit, start2, end2, breakMinutes, graceLateMinutes, graceEarlyMinutes, ...rest } = form;
  return {
    ...bodyOf(rest, null),
    segments: segmentsOf(form),
    breakMinutes: Number(breakMinutes),
    graceLateMinutes: numberOrNull(graceLateMinutes),
    graceEarlyMinutes: numberOrNull(graceEarlyMinutes),
  };
}
