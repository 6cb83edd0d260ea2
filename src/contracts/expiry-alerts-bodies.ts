import * as v from "valibot";
import { pageQuery } from "./body";
import { expiryAlertKinds, expiryAlertStatuses } from "./expiry-alerts";
import { day, id, oneOf, record } from "./values";

export const ExpiryAlertListQuery = record({
  ...pageQuery,
  status: v.optional(oneOf(expiryAlertStatuses)),
  kind: v.optional(oneOf(expiryAlertKinds)),
  employeeId: v.optional(id),
  dueFrom: v.optional(day),
  dueTo: v.optional(day),
});
export type ExpiryAlertListQuery = v.InferInput<typeof ExpiryAlertListQuery>;
