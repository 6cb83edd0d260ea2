import * as v from "valibot";
import {
  boolean,
  changeOf,
  flag,
  listFrom,
  nameChange,
  named,
  optionalText,
  pageQuery,
  reasonFields,
  wholeFrom,
} from "./body";
import { scheduleKinds } from "./schedules";
import { day, id, matching, oneOf, record, timeOfDay, wrong } from "./values";

const graceMinutes = v.nullish(wholeFrom(0, 60));
const shift = {
  code: optionalText(40),
  segments: listFrom(1, 2, record({ start: timeOfDay, end: timeOfDay })),
  breakMinutes: v.optional(wholeFrom(0, 600)),
  graceLateMinutes: graceMinutes,
  graceEarlyMinutes: graceMinutes,
  isNight: v.optional(boolean),
  color: matching(/^#[\da-f]{6}$/i),
};

export const CreateShift = named(shift);
export type CreateShift = v.InferInput<typeof CreateShift>;
export const ChangeShift = changeOf({ ...nameChange, ...shift }, reasonFields);
export type ChangeShift = v.InferInput<typeof ChangeShift>;
export const ShiftListQuery = record({ ...pageQuery, includeArchived: v.optional(flag) });
export type ShiftListQuery = v.InferInput<typeof ShiftListQuery>;

const schedule = {
  cycle: v.nullish(listFrom(1, 56, v.nullable(id))),
  anchorDate: v.nullish(day),
  workdays: v.nullish(v.array(wholeFrom(0, 6), wrong("INVALID_VALUE"))),
  dailyMinutes: v.nullish(wholeFrom(1, 1440)),
  coreStart: v.nullish(timeOfDay),
  coreEnd: v.nullish(timeOfDay),
  isDefault: v.optional(boolean),
};

export const CreateWorkSchedule = named({ kind: oneOf(scheduleKinds), ...schedule });
export type CreateWorkSchedule = v.InferInput<typeof CreateWorkSchedule>;
export const ChangeWorkSchedule = changeOf({ ...nameChange, ...schedule });
export type ChangeWorkSchedule = v.InferInput<typeof ChangeWorkSchedule>;
