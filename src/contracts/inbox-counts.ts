import type * as v from "valibot";
import { record, whole } from "./values";

/** The user's open work. */
export const InboxCounts = record({
  info: whole,
  action: whole,
  urgent: whole,
  overdue: whole,
  // The tabs of the inbox.
  decide: whole,
  todo: whole,
  desk: whole,
  waiting: whole, // all that wait for the user
});
export type InboxCounts = v.InferOutput<typeof InboxCounts>;
