import * as v from "valibot";
import { code, id, instant, names, nullableId, nullableInstant, nullableText, record, stored, whole } from "./values";

export const stationKinds = ["kiosk", "qr_display"] as const;

/** A shared screen where employees punch, or whose code they scan. */
export const Station = record({
  ...stored,
  kind: code(stationKinds),
  ...names,
  branchId: id,
  locationId: nullableId,
  allowAllBranches: v.boolean(), // employees of other branches may punch here too
  paired: v.boolean(),
  pairedAt: nullableInstant,
  lastSeenAt: nullableInstant,
  clockOffsetMs: v.nullable(whole),
  appVersion: nullableText,
  revokedAt: nullableInstant,
});
export type Station = v.InferOutput<typeof Station>;

/** The code that makes a device this station, once. */
export const StationPairing = record({ station: Station, pairingCode: v.string(), pairingExpiresAt: instant });
export type StationPairing = v.InferOutput<typeof StationPairing>;

const filled = v.pipe(v.string(), v.minLength(1));
const filledOrNull = v.fallback(v.nullable(filled), null);

/** What a device needs to be a station. */
export const StationPairAnswer = record({
  token: filled,
  stationId: filled,
  kind: code(stationKinds),
  tenantId: filled,
  nameAr: filled,
  nameEn: filledOrNull,
  qrSecret: filledOrNull, // signs the codes on display
});
export type StationPairAnswer = v.InferOutput<typeof StationPairAnswer>;

export const StationTime = record({ serverTime: instant });
export type StationTime = v.InferOutput<typeof StationTime>;

const digest = v.optional(v.string());
/** Who may punch at the station, with the digests of what they type, hold up or scan. */
export const StationEmployee = record({
  employeeId: id,
  employeeCode: v.string(),
  ...names,
  credentials: record({ pin: digest, card: digest, badge_qr: digest }),
});
export type StationEmployee = v.InferOutput<typeof StationEmployee>;
