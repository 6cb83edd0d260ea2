import * as v from "valibot";
import { DailyAttendance, ExpectedDay } from "./attendance-days";
import { Punch } from "./punches";
import { day, nullableInstant, record } from "./values";

/** The user's own day, with its punches so far. */
export const MyDayAttendance = record({
  date: day,
  day: v.nullable(DailyAttendance),
  expected: ExpectedDay,
  punches: v.array(Punch),
  nextShiftStart: nullableInstant,
});
export type MyDayAttendance = v.InferOutput<typeof MyDayAttendance>;
