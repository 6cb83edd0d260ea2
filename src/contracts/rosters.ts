import * as v from "valibot";
import {
  code,
  day,
  id,
  listOf,
  names,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

export const rosterStatuses = ["draft", "published", "locked"] as const;
export const rosterWarningCodes = ["on_leave", "holiday", "short_rest", "over_weekly_hours", "under_coverage"] as const;

/** One department's plan for some days. */
export const Roster = record({
  ...stored,
  departmentId: id,
  fromDate: day,
  toDate: day,
  status: code(rosterStatuses),
  publishedAt: nullableInstant,
  // At least so many people on a shift, on these weekdays or on all.
  coverage: v.nullable(v.array(record({ shiftId: id, weekdays: v.optional(v.array(whole)), min: whole }))),
  // Lists of rosters come without these two.
  entries: v.optional(
    v.array(
      record({
        id,
        employeeId: id,
        workDate: day,
        shiftId: nullableId, // null: a day off
        noteAr: nullableText,
        noteEn: nullableText,
      }),
    ),
  ),
  warnings: v.optional(
    v.array(record({ code: code(rosterWarningCodes), employeeId: nullableId, date: day, shiftId: nullableId })),
  ),
});
export type Roster = v.InferOutput<typeof Roster>;

/** The shifts of the user's own team. */
export const TeamRoster = listOf(
  record({
    employeeId: id,
    nameAr: v.optional(names.nameAr),
    nameEn: v.optional(names.nameEn),
    workDate: day,
    shiftId: nullableId,
  }),
);
export type TeamRoster = v.InferOutput<typeof TeamRoster>;
