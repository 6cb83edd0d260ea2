import * as v from "valibot";
import { trimmed } from "./body";
import { oneOf, record, wrong } from "./values";

/** What employees may ask to have changed in their own file. */
export const profileChangeFields = [
  "phone",
  "personalEmail",
  "address",
  "emergencyContact",
  "maritalStatus",
  "photoFileId",
] as const;

/** The `data` of a profile change's request: the new values; null clears one. */
export const ProfileChangeInput = record({
  changes: v.pipe(
    v.record(oneOf(profileChangeFields), v.nullable(trimmed(500)), wrong("INVALID_VALUE")),
    v.check((changes) => Object.keys(changes).length > 0, "REQUIRED"),
  ),
});
export type ProfileChangeInput = v.InferInput<typeof ProfileChangeInput>;
