import type { ClockReading, PunchBody } from "../../src/contracts/punch-body";
import type { Punch } from "../../src/contracts/punches";

type Flag = Punch["flags"][number];

const minute = 60_000;
const drift = 2 * minute;
const late = 12 * 60 * minute;
const vagueMetres = 150;

/** When a punch counts, and how sure that is. The device says what it knows; its own clock is believed last. */
export function judgeClock({ deviceTime, elapsedMs, bootId, anchor }: ClockReading, receivedAt: string) {
  const flags = new Set<Flag>();
  const shown = Date.parse(deviceTime);
  let time = shown;
  if (!anchor) flags.add("no_time_anchor");
  else {
    const byWallClock = shown - Date.parse(anchor.deviceTime) + Date.parse(anchor.serverTime);
    if (bootId !== null && bootId === anchor.bootId && elapsedMs !== null && anchor.elapsedMs !== null) {
      time = Date.parse(anchor.serverTime) + elapsedMs - anchor.elapsedMs;
      if (Math.abs(time - byWallClock) > drift) flags.add("clock_changed");
    } else {
      time = byWallClock;
      flags.add("clock_unverified");
    }
  }
  if (Math.abs(shown - time) > drift) flags.add("device_clock_skew");
  const received = Date.parse(receivedAt);
  if (time > received + drift) flags.add("future_time");
  if (received - time > late) flags.add("late_sync");
  return { punchedAt: new Date(Math.min(time, received)).toISOString(), flags: [...flags] };
}

type Place = { latitude: string | null; longitude: string | null; geofenceRadiusM: number | null } | undefined;

/** Where a punch was made, and how far from the work place. */
export function judgePlace({ geo, mockLocation }: Pick<PunchBody, "geo" | "mockLocation">, place: Place) {
  const flags: Flag[] = [];
  if (mockLocation) flags.push("mock_location");
  if (!geo) return { flags, distanceM: null };
  if (geo.accuracyM > vagueMetres) flags.push("low_accuracy");
  if (!place?.latitude || !place.longitude) return { flags, distanceM: null };
  const distanceM = Math.round(metresBetween([geo.lat, geo.lng], [place.latitude, place.longitude]));
  if (place.geofenceRadiusM !== null && distanceM > place.geofenceRadiusM + geo.accuracyM)
    flags.push("outside_geofence");
  return { flags, distanceM };
}

/** Flat, which is exact enough within a town. */
function metresBetween(one: [lat: string, lng: string], other: [lat: string, lng: string]) {
  const [lat, lng, otherLat, otherLng] = [...one, ...other].map((degrees) => (Number(degrees) * Math.PI) / 180) as [
    number,
    number,
    number,
    number,
  ];
  return 6_371_000 * Math.hypot(lat - otherLat, (lng - otherLng) * Math.cos(lat));
}
