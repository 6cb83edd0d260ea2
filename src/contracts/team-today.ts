import * as v from "valibot";
import { code, day, id, names, nullableDay, nullableId, nullableInstant, nullableText, record } from "./values";

export const teamTodayStates = [
  "in",
  "out",
  "not_yet",
  "late",
  "on_leave",
  "mission",
  "rest",
  "holiday",
  "not_scheduled",
] as const;

/** Where everybody in the team is now. */
export const TeamTodayBoard = record({
  date: day,
  data: v.array(
    record({
      employeeId: id,
      ...names,
      state: code(teamTodayStates),
      at: nullableInstant, // the time that goes with the state
      shiftId: nullableId,
      nextShiftStart: nullableInstant,
      until: nullableDay, // the last day of a leave or mission
      leaveTypeId: nullableId,
      destinationAr: nullableText,
      destinationEn: nullableText,
    }),
  ),
});
export type TeamTodayBoard = v.InferOutput<typeof TeamTodayBoard>;
