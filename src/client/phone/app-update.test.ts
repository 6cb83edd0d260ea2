import { expect, onTestFinished, test, vi } from "vitest";
import {
  appUpdateStore,
  checkForAppUpdateDaily,
  markAppUpdateRequired,
  parseReleaseManifest,
  updateStateFor,
} from "./app-update";
import { type NativeBridgeState, setNativeBridge } from "./bridge";

const manifest = {
  versionCode: 45,
  versionName: "4.5",
  minVersionCode: 41,
  sha256: "ab",
  size: 9,
  notes: { ar: "جديد" },
};
const release = { ...manifest, notes: { ar: "جديد", en: "" } };

test.each([
  [manifest, release],
  [
    { ...manifest, notes: "new", more: 1 },
    { ...release, notes: { ar: "", en: "" } },
  ],
  [
    { ...manifest, notes: undefined },
    { ...release, notes: { ar: "", en: "" } },
  ],
  [{ ...manifest, versionCode: 45.5 }, null],
  [{ ...manifest, minVersionCode: -1 }, null],
  [{ ...manifest, size: "9" }, null],
  [{ ...manifest, sha256: undefined }, null],
  [null, null],
])("the release manifest %j", (text, read) => {
  expect(parseReleaseManifest(text)).toEqual(read);
});

test.each([
  [40, "required"],
  [41, "available"],
  [45, "none"],
])("build %i: %s", (installed, kind) => {
  expect(updateStateFor(installed, release).kind).toBe(kind);
});

test("an update is looked for once a day, and a refused build stays refused", async () => {
  vi.useFakeTimers({ now: Date.parse("2026-01-01T08:00:00Z") });
  let answer: unknown;
  const fetch = vi.fn(async () => ({ ok: true, json: async () => answer }));
  vi.stubGlobal("fetch", fetch);
  onTestFinished(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    setNativeBridge(null);
  });
  const after = async (hours: number, published: unknown) => {
    vi.advanceTimersByTime(hours * 3_600_000);
    answer = published;
    await checkForAppUpdateDaily();
    return appUpdateStore.get().kind;
  };

  markAppUpdateRequired();
  expect(await after(0, manifest)).toBe("none"); // a browser has no build
  expect(fetch).not.toHaveBeenCalled();

  setNativeBridge({ host: "hr.acme.example", versionCode: 42 } as NativeBridgeState);
  const told = vi.fn();
  const leave = appUpdateStore.subscribe(told);
  fetch.mockRejectedValueOnce(new TypeError("no network"));
  expect(await after(0, manifest)).toBe("none");
  expect(await after(23, manifest)).toBe("none");
  expect(fetch).toHaveBeenCalledTimes(1);
  expect(await after(2, manifest)).toBe("available");
  expect(await after(25, "no manifest")).toBe("none");
  expect(told).toHaveBeenCalledTimes(2);
  leave();

  markAppUpdateRequired();
  expect(await after(25, { ...manifest, versionCode: 42 })).toBe("required");
  expect(told).toHaveBeenCalledTimes(2);
});
