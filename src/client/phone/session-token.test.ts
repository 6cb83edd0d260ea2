import { expect, onTestFinished, test, vi } from "vitest";
import { getNativeBridge, type NativeBridgeState, setNativeBridge, transportHeaders } from "./bridge";
import { clearSessionToken, storeSessionToken } from "./session-token";

test("a phone keeps its token in the secure store, and nothing of the last user", async () => {
  const failing = () => vi.fn().mockRejectedValue(new Error("no"));
  const secureStore = { set: vi.fn().mockResolvedValue(undefined), remove: failing() };
  const plugins = { secureStore, outbox: { clear: failing() }, notifications: { requestPermission: failing() } };
  setNativeBridge({ plugins, versionCode: 7, token: null } as unknown as NativeBridgeState);
  onTestFinished(() => setNativeBridge(null));

  await storeSessionToken("abc");
  expect(secureStore.set).toHaveBeenCalledWith({ key: "sessionToken", value: "abc" });
  expect(transportHeaders()).toEqual({ "X-Zarnel-Client": "android/7", Authorization: "Bearer abc" });
  expect(plugins.outbox.clear).toHaveBeenCalledTimes(1);

  await clearSessionToken();
  expect(getNativeBridge()?.token).toBe(null);
  expect(secureStore.remove).toHaveBeenCalledWith({ key: "sessionToken" });
  expect(plugins.outbox.clear).toHaveBeenCalledTimes(2);

  secureStore.set.mockRejectedValue(new Error("store is locked"));
  await expect(storeSessionToken("def")).rejects.toThrow("store is locked");
});
