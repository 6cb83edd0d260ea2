import { randomUuid } from "../api/random-uuid";
import { getNativeBridge } from "./bridge";

/** The clocks that a punch carries. Nobody can set `elapsed`; it counts on as long as `bootId` stays the same. */
export const clockSource = {
  now: () => Date.now(),
  elapsed: () => performance.now(),
  bootId: randomUuid(),
};

/** On the phone, counts from the phone's start instead of the page's, so that a restart of the app changes nothing. */
export async function refreshClockSource(source = clockSource) {
  try {
    const reading = await getNativeBridge()?.plugins.clock.now();
    if (!reading) return;
    const readAt = performance.now();
    source.bootId = reading.bootId;
    source.elapsed = () => reading.elapsedMs + performance.now() - readAt;
  } catch {} // it counts on as before
}
