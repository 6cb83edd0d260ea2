import * as v from "valibot";
import { boolean, named, rawText, trimmed } from "./body";
import { stationKinds } from "./stations";
import { id, matching, oneOf, record } from "./values";

export const StationBody = named({
  kind: oneOf(stationKinds),
  branchId: id,
  locationId: v.nullish(id),
  allowAllBranches: v.optional(boolean),
});
export type StationBody = v.InferInput<typeof StationBody>;

export const StationPairBody = record({ pairingCode: trimmed(8, 8), appVersion: v.optional(rawText(40)) });
export type StationPairBody = v.InferInput<typeof StationPairBody>;

/** What the user will type at kiosks. */
export const KioskPinBody = record({ pin: matching(/^\d{1,12}$/) });
export type KioskPinBody = v.InferInput<typeof KioskPinBody>;
