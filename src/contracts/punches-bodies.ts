import * as v from "valibot";
import { boolean, employeeFilters, listFrom, pageQuery, trimmed } from "./body";
import { PunchBody, StationPunchBody } from "./punch-body";
import { consentKinds, punchIntegrityFlags, punchSources } from "./punches";
import { oneOf, record } from "./values";

export const PunchBatchBody = record({ punches: listFrom(1, 50, PunchBody) });
export type PunchBatchBody = v.InferInput<typeof PunchBatchBody>;
export const StationPunchBatchBody = record({ punches: listFrom(1, 50, StationPunchBody) });
export type StationPunchBatchBody = v.InferInput<typeof StationPunchBatchBody>;

/** `textVersion`: of the text that the user agreed to or not. */
export const PunchConsentBody = record({ kind: oneOf(consentKinds), accepted: boolean, textVersion: trimmed(40) });
export type PunchConsentBody = v.InferInput<typeof PunchConsentBody>;

export const PunchListQuery = record({
  ...pageQuery,
  ...employeeFilters,
  source: v.optional(oneOf(punchSources)),
  flag: v.optional(oneOf(punchIntegrityFlags)),
});
export type PunchListQuery = v.InferInput<typeof PunchListQuery>;
