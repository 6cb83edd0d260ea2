import { beforeEach, expect, test } from "vitest";
import { plugins } from "./android-plugins";

beforeEach(() => localStorage.clear()); // where the plugins keep things outside a phone

test.each(["preferences", "secureStore"] as const)(
  "%s gives what was stored, and null for what was not",
  async (name) => {
    const store = plugins[name];
    expect(await store.get({ key: "a" })).toEqual({ value: null });
    await store.set({ key: "a", value: "1" });
    expect(await store.get({ key: "a" })).toEqual({ value: "1" });
  },
);

test("a token can be removed twice", async () => {
  await plugins.secureStore.set({ key: "a", value: "1" });
  await plugins.secureStore.remove({ key: "a" });
  await plugins.secureStore.remove({ key: "a" });
  expect(await plugins.secureStore.get({ key: "a" })).toEqual({ value: null });
});
