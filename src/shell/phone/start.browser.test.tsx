import type { ReactNode } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { startServer } from "../../../tests/render";
import { apiBase, getNativeBridge, type NativePlugins, setApiBase, setNativeBridge } from "../../client/phone/bridge";
import { AppProviders } from "../providers";
import { startNative } from "./start";

type Phone = { host?: string; token?: string; link?: string; build?: string };

/** A phone that remembers what the client stores, in the order of its doing. */
function makePhone({ host, token, link = "", build = "7" }: Phone) {
  const done: string[] = [];
  const stored: Record<string, string | undefined> = { companyHost: host, sessionToken: token };
  const store = {
    get: async ({ key }: { key: string }) => ({ value: stored[key] ?? null }),
    set: async ({ key, value }: { key: string; value: string }) => void done.push(`${key}=${value}`),
    remove: async ({ key }: { key: string }) => void done.push(`no ${key}`),
  };
  let open = (_: string) => {};
  const plugins = {
    app: {
      getInfo: async () => ({ build, version: "7.0" }),
      getLaunchUrl: async () => link,
      onUrlOpen: (handler: typeof open) => {
        open = handler;
      },
      onResume: () => {},
    },
    preferences: store,
    secureStore: store,
    notifications: { requestPermission: async () => void done.push("asked for notifications") },
    clock: { now: async () => ({ bootId: "1", elapsedMs: 1 }) },
  } as unknown as NativePlugins;
  return { plugins, done, openLink: (url: string) => open(url) };
}

async function start(phone: Phone = {}, answer?: object) {
  localStorage.setItem("zarnel.prefs", '{"language":"en"}');
  const { server } = startServer({ as: null });
  if (answer) server.control({ next: { method: "GET", path: "/tenant", ...answer } });
  const { plugins, done, openLink } = makePhone(phone);
  let overlay: ReactNode;
  await startNative({
    plugins,
    navigate: (path) => void done.push(`open ${path}`),
    reload: () => void done.push("reload"),
    mount: (given) => {
      overlay = given;
    },
  });
  return { page: await render(<AppProviders>{overlay}</AppProviders>), done, openLink, server };
}

afterEach(() => {
  setNativeBridge(null);
  setApiBase("/api/v1");
  vi.restoreAllMocks();
});

const acme = "acme.zarnel.example";
const saved = ["no sessionToken", `companyHost=${acme}`];

test.each([
  { phone: {}, host: null, token: null, done: [] },
  { phone: { link: "zarnel://open?path=/inbox", token: "old" }, host: null, token: null, done: [] },
  { phone: { host: "http://acme", token: "old" }, host: null, token: null, done: [] },
  { phone: { host: acme, token: "abc" }, host: acme, token: "abc", done: ["asked for notifications"] },
  { phone: { host: acme, link: "zarnel://open?path=/inbox" }, host: acme, token: null, done: ["open /inbox"] },
  { phone: { host: acme, link: "zarnel://setup?host=other" }, host: acme, token: null, done: [] },
])("a phone with $phone starts for the company $host", async ({ phone, host, token, done }) => {
  const started = await start(phone);
  expect(getNativeBridge()).toMatchObject({ host, token, versionCode: 7, versionName: "7.0" });
  expect(apiBase).toBe(host ? `https://${host}/api/v1` : "/api/v1");
  expect(started.done).toEqual(done);
  const form = expect.element(started.page.getByRole("dialog"));
  await (host ? form.not.toBeInTheDocument() : form.toBeVisible());
});

test("a build that is no number counts as the oldest", async () => {
  await start({ build: "dev" });
  expect(getNativeBridge()?.versionCode).toBe(0);
});

test.each([
  ["that starts the app", { link: "zarnel://setup?host=acme", token: "old" }, ""],
  ["that is opened while the address is asked for", {}, "zarnel://setup?host=acme"],
])("a link %s sets up its company once its server has answered", async (_, phone, later) => {
  const { page, openLink, done } = await start(phone, { status: 503, code: "SERVICE_UNAVAILABLE" });
  const field = page.getByRole("textbox", { name: "Company or address" });
  await expect.element(field).toBeVisible();
  if (later) openLink(later);
  await expect.element(field).toHaveAccessibleDescription(expect.stringContaining("could not reach Zarnel"));
  await expect.element(field).toHaveValue(acme);
  expect(done).toEqual([]);
  await page.getByRole("button", { name: "Continue" }).click();
  await expect.poll(() => done).toEqual([...saved, "reload"]);
});

test.each([
  { typed: "  ", says: "Type your company's name" },
  { typed: "http://acme", says: "not written correctly" },
  { typed: "acme", answer: { status: 404, code: "NOT_FOUND" }, says: "no company with this name" },
  { typed: "acme", answer: { status: 503, code: "INTERNAL_ERROR" }, says: "could not reach Zarnel" },
  { typed: "acme", isOnline: true, says: "could not reach Zarnel" },
  { typed: "acme", isOnline: false, says: "You are offline" },
])("the address $typed stays in its field: $says", async ({ typed, answer, isOnline, says }) => {
  const { page, done, server } = await start();
  if (answer) server.control({ next: { method: "GET", path: "/tenant", ...answer } });
  if (isOnline !== undefined) {
    vi.spyOn(navigator, "onLine", "get").mockReturnValue(isOnline);
    vi.spyOn(globalThis, "fetch").mockRejectedValue(new TypeError("no network"));
  }
  const field = page.getByRole("textbox", { name: "Company or address" });
  await field.fill(typed);
  await page.getByRole("button", { name: "Continue" }).click();
  await expect.element(field).toHaveAccessibleDescription(expect.stringContaining(says));
  await expect.element(field).toHaveValue(typed);
  expect(done).toEqual([]);
  await field.fill("other");
  await expect.element(field).toBeValid();
});

test("the company is stored once its server has answered", async () => {
  const { page, done } = await start({ token: "of another company" });
  await page.getByRole("textbox", { name: "Company or address" }).fill(" ACME ");
  await page.getByRole("button", { name: "Continue" }).click();
  await expect.poll(() => done).toEqual([...saved, "reload"]);
});
