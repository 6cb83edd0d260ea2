import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { openLinkPath, setupLinkHost } from "./app-links";

beforeAll(() => void vi.stubGlobal("location", new URL("https://localhost/login")));
afterAll(() => void vi.unstubAllGlobals());

test.each([
  ["zarnel://open?path=/inbox", "/inbox", null],
  ["Zarnel://OPEN/?path=%2Finbox%3Ftab%3Dmine%23top", "/inbox?tab=mine#top", null],
  ["zarnel://open?path=inbox", null, null],
  ["zarnel://open?path=//evil.example/x", null, null],
  ["zarnel://open?path=/%5Cevil.example/x", null, null],
  ["zarnel://open?path=/%09/evil.example/x", null, null],
  ["zarnel://open?path=/%5C:x", null, null],
  ["zarnel://open?path=javascript:alert(1)", null, null],
  ["zarnel://open", null, null],
  ["zarnel://setup?host=ACME", null, "acme.zarnel.example"],
  ["zarnel://setup?host=http://hr.acme.example", null, null],
  ["zarnel://setup?path=/inbox", null, null],
  ["zarnel://punch?path=/inbox&host=acme", null, null],
  ["https://open?path=/inbox", null, null],
  ["zarnel:open?path=/inbox", null, null],
  ["zarnel:", null, null],
  ["zarnel://:?", null, null],
  ["", null, null],
])("the link %s opens %s and sets up %s", (link, path, host) => {
  expect([openLinkPath(link), setupLinkHost(link)]).toEqual([path, host]);
});
