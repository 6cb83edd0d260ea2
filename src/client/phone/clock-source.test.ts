import { expect, onTestFinished, test, vi } from "vitest";
import { type NativeBridgeState, setNativeBridge } from "./bridge";
import { clockSource, refreshClockSource } from "./clock-source";

test("a phone's time counts from its start, and on when the phone does not answer", async () => {
  onTestFinished(() => setNativeBridge(null));
  const source = { ...clockSource };
  await refreshClockSource(source);
  expect(source).toEqual(clockSource); // a browser

  const now = vi.fn().mockResolvedValue({ bootId: "7", elapsedMs: 5e9 });
  setNativeBridge({ plugins: { clock: { now } } } as unknown as NativeBridgeState);
  await refreshClockSource(source);
  const first = source.elapsed();
  expect(first).toBeGreaterThanOrEqual(5e9);

  now.mockRejectedValue(new Error("no clock"));
  await refreshClockSource(source);
  expect(source.bootId).toBe("7");
  expect(source.elapsed()).toBeGreaterThanOrEqual(first);
  expect(source.elapsed()).toBeLessThan(5e9 + 60_000);
});
