import * as v from "valibot";
import { pageQuery } from "./body";
import { shiftSwapStatuses } from "./shift-swaps";
import { day, id, oneOf, record } from "./values";

export const RequestShiftSwap = record({ requesterDate: day, colleagueEmployeeId: id, colleagueDate: day });
export type RequestShiftSwap = v.InferInput<typeof RequestShiftSwap>;

export const ShiftSwapListQuery = record({ ...pageQuery, status: v.optional(oneOf(shiftSwapStatuses)) });
export type ShiftSwapListQuery = v.InferInput<typeof ShiftSwapListQuery>;
