import * as v from "valibot";
import { pageQuery } from "./body";
import { retroStatuses } from "./retro-items";
import { id, month, oneOf, record } from "./values";

export const CalculateRetroItem = record({ employeeId: id, month });
export type CalculateRetroItem = v.InferInput<typeof CalculateRetroItem>;

export const RetroItemListQuery = record({
  ...pageQuery,
  status: v.optional(oneOf(retroStatuses)),
  employeeId: v.optional(id),
});
export type RetroItemListQuery = v.InferInput<typeof RetroItemListQuery>;

export const RetroCandidateQuery = record({ legalEntityId: id });
export type RetroCandidateQuery = v.InferInput<typeof RetroCandidateQuery>;
