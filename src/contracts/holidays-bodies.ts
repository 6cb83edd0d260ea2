import * as v from "valibot";
import { changeOf, listFrom, nameChange, optionalText } from "./body";
import { day, id, matching, record } from "./values";

const holiday = {
  ...nameChange,
  startDate: day,
  endDate: day,
  branchIds: listFrom(0, 200, id),
  note: optionalText(500),
};

export const CreateHoliday = record({
  ...holiday,
  branchIds: v.optional(holiday.branchIds, []),
  templateCode: v.nullish(matching(/^[a-z0-9_]{2,40}$/)),
});
export type CreateHoliday = v.InferInput<typeof CreateHoliday>;
export const ChangeHoliday = changeOf(holiday);
export type ChangeHoliday = v.InferInput<typeof ChangeHoliday>;

export const HolidayListQuery = record({ from: v.optional(day), to: v.optional(day), branchId: v.optional(id) });
export type HolidayListQuery = v.InferInput<typeof HolidayListQuery>;
export const HolidaySuggestionQuery = record({ year: matching(/^(20\d\d|2100)$/) });
export type HolidaySuggestionQuery = v.InferInput<typeof HolidaySuggestionQuery>;
