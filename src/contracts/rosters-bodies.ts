import * as v from "valibot";
import { boolean, listFrom, pageQuery, reasonFields, wholeFrom } from "./body";
import { day, id, record, wrong } from "./values";

const weekdays = v.array(wholeFrom(0, 6), wrong("INVALID_VALUE"));
const coverage = v.array(
  record({ shiftId: id, weekdays: v.optional(weekdays), min: wholeFrom(1, 1000) }),
  wrong("INVALID_VALUE"),
);

export const CreateRoster = record({ departmentId: id, fromDate: day, toDate: day, coverage: v.nullish(coverage) });
export type CreateRoster = v.InferInput<typeof CreateRoster>;

/** The reason goes with the changes of a roster that is already published. */
export const SaveRosterEntries = record({
  entries: listFrom(
    1,
    2000,
    record({ employeeId: id, workDate: day, shiftId: v.nullable(id), remove: v.optional(boolean) }),
  ),
  ...reasonFields,
});
export type SaveRosterEntries = v.InferInput<typeof SaveRosterEntries>;

export const CopyRoster = record({ sourceRosterPeriodId: id });
export type CopyRoster = v.InferInput<typeof CopyRoster>;

export const ApplyRosterPattern = record({
  workScheduleId: id,
  employeeIds: listFrom(1, 500, id),
  fromDate: day,
  cycleOffset: v.optional(wholeFrom(0, 55)),
});
export type ApplyRosterPattern = v.InferInput<typeof ApplyRosterPattern>;

export const RosterListQuery = record({
  ...pageQuery,
  departmentId: v.optional(id),
  from: v.optional(day),
  to: v.optional(day),
});
export type RosterListQuery = v.InferInput<typeof RosterListQuery>;

export const TeamRosterQuery = record({ from: day, to: day });
export type TeamRosterQuery = v.InferInput<typeof TeamRosterQuery>;
