/*
 * Finds where a punch was made and puts the answer into the three location fields of its body.
 * locatePunch chooses one source: none without consent, the phone app's location plugin where
 * there is one, the browser otherwise. Both sources end in either coordinates shaped by geoOf or a
 * reason from without, so geo and geoUnavailable are not both set.
 */
import { getNativeBridge, type NativePlugins } from "../../client/phone/bridge";
import type { PunchBody } from "../../contracts/punch-body";

export type PunchLocation = Pick<PunchBody, "geo" | "geoUnavailable" | "mockLocation">;
type Reason = NonNullable<PunchBody["geoUnavailable"]>;

const timeoutMs = 10_000;
const without = (geoUnavailable: Reason | null): PunchLocation => ({ geo: null, geoUnavailable, mockLocation: null });
/** For a punch that the code on a screen places. */
export const noLocation = without(null);

/** Asks for nothing without consent, and never fails: a punch counts without a location, too. */
export async function locatePunch(consent: boolean): Promise<PunchLocation> {
  if (!consent) return without("no_consent");
  const location = getNativeBridge()?.plugins.location;
  return location ? nativeLocation(location) : browserLocation();
}

/**
 * Latitude and longitude become text with six decimals, so 52.1 is "52.100000"; the accuracy is
 * rounded to whole metres.
 */
const geoOf = (lat: number, lng: number, accuracyM: number) => ({
  lat: lat.toFixed(6),
  lng: lng.toFixed(6),
  accuracyM: Math.round(accuracyM),
});

async function nativeLocation(plugin: NativePlugins["location"]): Promise<PunchLocation> {
  try {
    const { lat, lng, accuracyM, mock } = await plugin.getCurrent({ timeoutMs, maxAgeMs: 0, highAccuracy: true });
    return { geo: geoOf(lat, lng, accuracyM), geoUnavailable: null, mockLocation: mock };
  } catch (error) {
    // Object() turns a thrown null or undefined into an empty object. Destructuring those directly
    // would throw inside the catch, and the caller would get a rejection instead of "unsupported".
    const { code } = Object(error);
    return without(code === "denied" || code === "timeout" ? code : "unsupported");
  }
}

const browserLocation = () =>
  new Promise<PunchLocation>((resolve) => {
    if (!navigator.geolocation) return resolve(without("unsupported"));
    navigator.geolocation.getCurrentPosition(
      ({ coords }) =>
        resolve({
          geo: geoOf(coords.latitude, coords.longitude, coords.accuracy),
          geoUnavailable: null,
          mockLocation: null,
        }),
      ({ code, PERMISSION_DENIED, TIMEOUT }) =>
        resolve(without(code === PERMISSION_DENIED ? "denied" : code === TIMEOUT ? "timeout" : "unsupported")),
      { enableHighAccuracy: true, timeout: timeoutMs, maximumAge: 0 },
    );
  });
