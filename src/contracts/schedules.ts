import * as v from "valibot";
import { code, id, names, nullableDay, nullableInstant, nullableText, record, stored, whole } from "./values";

/** In minutes, without the break. */
export const shiftLengthRange = { min: 60, max: 1080 };

export const Shift = record({
  ...stored,
  code: nullableText,
  ...names,
  segments: v.array(record({ start: v.string(), end: v.string() })), // one that ends before it starts runs past midnight
  breakMinutes: whole,
  graceLateMinutes: v.nullable(whole), // null: as the attendance policy says
  graceEarlyMinutes: v.nullable(whole),
  isNight: v.boolean(),
  color: v.string(),
  requiredMinutes: whole,
  archivedAt: nullableInstant,
});
export type Shift = v.InferOutput<typeof Shift>;

export const scheduleKinds = ["pattern", "roster", "flexible", "hours"] as const;

export const WorkSchedule = record({
  ...stored,
  ...names,
  kind: code(scheduleKinds),
  cycle: v.nullable(v.array(v.nullable(id))), // a shift for each day of the cycle, null: rest
  anchorDate: nullableDay, // the day of the cycle's first shift
  workdays: v.nullable(v.array(whole)), // 0 is Sunday
  dailyMinutes: v.nullable(whole),
  coreStart: nullableText,
  coreEnd: nullableText,
  isDefault: v.boolean(),
  archivedAt: nullableInstant,
});
export type WorkSchedule = v.InferOutput<typeof WorkSchedule>;
