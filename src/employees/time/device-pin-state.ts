import type { DevicePin } from "../../contracts/device-pins";

/** Where a number stands on a day. Its last day counts. */
export function devicePinState({ voidedAt, validFrom, validTo }: DevicePin, today: string) {
  if (voidedAt) return "voided";
  if (validTo && validTo < today) return "ended";
  return validFrom > today ? "upcoming" : "current";
}
