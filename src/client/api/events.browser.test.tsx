import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { type NativeBridgeState, setNativeBridge } from "../phone/bridge";
import { subscribeEvents } from "./events";

const streams: Stream[] = [];
class Stream extends EventTarget {
  static CLOSED = 2;
  readyState = 0;
  constructor(readonly url: string) {
    super();
    streams.push(this);
  }
  close() {
    this.readyState = Stream.CLOSED;
  }
  breakOff(readyState = Stream.CLOSED) {
    this.readyState = readyState;
    this.dispatchEvent(new Event("error"));
  }
}
const latest = () => streams.at(-1) as Stream;

const ticket = () => Promise.resolve(Response.json({ ticket: "t".repeat(43), expiresAt: "2026-01-01T08:01:00Z" }));
const fetch = vi.fn(ticket);

beforeEach(() => {
  streams.length = 0;
  fetch.mockReset().mockImplementation(ticket);
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  vi.stubGlobal("fetch", fetch);
  vi.stubGlobal("EventSource", Stream);
  setNativeBridge({ token: "abc" } as NativeBridgeState);
});
afterEach(() => {
  vi.useRealTimers();
  setNativeBridge(null);
});

/** The seconds until the next connection is tried. */
async function secondsToRetry() {
  const before = fetch.mock.calls.length;
  for (let seconds = 0; seconds < 100; seconds++) {
    if (fetch.mock.calls.length > before) return seconds;
    await vi.advanceTimersByTimeAsync(1000);
  }
  return null;
}

test("a phone takes a ticket for each connection, and waits longer after each failure in a row", async () => {
  const onChange = vi.fn();
  const close = subscribeEvents(onChange);
  await vi.waitFor(() => expect(latest().url).toBe(`/api/v1/events/stream?ticket=${"t".repeat(43)}`));
  latest().dispatchEvent(new MessageEvent("change", { data: "{}" }));
  expect(onChange).toHaveBeenCalledTimes(1);

  latest().breakOff(0); // the browser connects again by itself
  expect(await secondsToRetry()).toBe(null);

  fetch.mockRejectedValueOnce(new TypeError("no network"));
  latest().breakOff();
  const waits = [await secondsToRetry(), await secondsToRetry()];
  for (let times = 0; times < 4; times++) {
    latest().breakOff();
    waits.push(await secondsToRetry());
  }
  expect(waits).toEqual([3, 6, 12, 30, 60, 60]);

  latest().dispatchEvent(new Event("open"));
  latest().breakOff();
  expect(await secondsToRetry()).toBe(3);

  latest().breakOff();
  close();
  expect(await secondsToRetry()).toBe(null);
});

test("a browser's stream that a gateway refuses opens again, and what was missed is told of", async () => {
  setNativeBridge(null);
  const onReturn = vi.fn();
  onTestFinished(subscribeEvents(vi.fn(), onReturn));
  await vi.waitFor(() => expect(latest().url).toBe("/api/v1/events/stream"));
  latest().dispatchEvent(new Event("open"));
  latest().breakOff();
  await vi.advanceTimersByTimeAsync(3000);
  latest().breakOff();
  await vi.advanceTimersByTimeAsync(5000);
  expect(streams).toHaveLength(2);
  await vi.advanceTimersByTimeAsync(1000);
  expect(streams).toHaveLength(3);
  expect(onReturn).not.toHaveBeenCalled();
  latest().dispatchEvent(new Event("open"));
  expect(onReturn).toHaveBeenCalledTimes(1);
});

test("a subscription that ends while its ticket is on its way opens no stream", async () => {
  let answer = (_: Response) => {};
  fetch.mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  const close = subscribeEvents(vi.fn());
  close();
  answer(await ticket());
  expect(await secondsToRetry()).toBe(null);
  expect(streams).toEqual([]);
});
