import { DirectionProvider } from "@mantine/core";
import { beforeEach, expect, test, vi } from "vitest";
import { renderHook } from "vitest-browser-react";
import { loadPrefs, usePrefs } from "./prefs";
import { PrefsProvider } from "./prefs-provider";

const stored = () => JSON.parse(localStorage.getItem("zarnel.prefs") ?? "null");

beforeEach(() => localStorage.clear());

const standard = { language: "ar", numerals: "latn", colorMode: "auto" };
test.each([
  ["nothing", null, standard],
  ["no JSON", "{", standard],
  ["no record", "null", standard],
  ["a list", "[]", standard],
  ["an unknown language", '{"language":"fr","numerals":"arab","extra":1}', { ...standard, numerals: "arab" }],
  [
    "every choice",
    '{"language":"en","numerals":"arab","colorMode":"dark"}',
    { language: "en", numerals: "arab", colorMode: "dark" },
  ],
])("a device that holds %s", (_, text, prefs) => {
  if (text !== null) localStorage.setItem("zarnel.prefs", text);
  expect(loadPrefs()).toEqual(prefs);
});

test("the user's changes are stored, told and shown; the server's are not told back", async () => {
  const { result, act } = await renderHook(() => usePrefs(), {
    wrapper: ({ children }) => (
      <DirectionProvider detectDirection={false}>
        <PrefsProvider>{children}</PrefsProvider>
      </DirectionProvider>
    ),
  });
  const page = () => [document.documentElement.lang, document.documentElement.dir, document.title];
  expect(page()).toEqual(["ar", "rtl", "زرنال"]);

  const tell = vi.fn();
  await act(() => {
    result.current.setRemoteSync(tell);
    result.current.setPrefs({ language: "en" });
    result.current.setPrefs({ numerals: "arab" }); // before the first change is on the screen
  });
  expect(tell.mock.calls).toEqual([[{ language: "en" }], [{ numerals: "arab" }]]);
  expect(result.current.prefs).toEqual({ language: "en", numerals: "arab", colorMode: "auto" });
  expect(stored()).toEqual(result.current.prefs);
  expect(page()).toEqual(["en", "ltr", "Zarnel"]);

  const fromServer = { language: "ar", numerals: "latn", colorMode: "dark" } as const;
  await act(() => result.current.applyServerPrefs(fromServer));
  expect(stored()).toEqual(fromServer);
  expect(page()).toEqual(["ar", "rtl", "زرنال"]);
  expect(tell).toHaveBeenCalledTimes(2);
});
