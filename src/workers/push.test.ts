import { expect, test, vi } from "vitest";
import { ownPath } from "./own-path";

test.each([
  ["/inbox", "/inbox"],
  ["//elsewhere.example", "/"],
  ["/\\elsewhere.example", "/"],
  ["https://elsewhere.example", "/"],
  [7, "/"],
  [undefined, "/"],
])("a push that says %s leads to %s", (link, path) => expect(ownPath(link)).toBe(path));

/** The worker as the browser runs it, with one window open. */
async function startWorker() {
  const handlers = new Map<string, (event: object) => void>();
  const showNotification = vi.fn(async () => {});
  const page = { navigate: vi.fn(async (): Promise<null> => null), focus: vi.fn(async () => {}) };
  const clients = { matchAll: async () => [page], openWindow: vi.fn(async () => {}) };
  const addEventListener = (name: string, handle: (event: object) => void) => handlers.set(name, handle);
  vi.stubGlobal("self", { addEventListener, clients, registration: { showNotification } });
  vi.resetModules();
  (await import("./push")).showPushes();
  vi.unstubAllGlobals();
  /** Does all that the worker is kept alive for. */
  const happen = async (name: string, event: object) => {
    const work: Promise<unknown>[] = [];
    handlers.get(name)?.({ ...event, waitUntil: (one: Promise<unknown>) => work.push(one) });
    await Promise.all(work);
  };
  const tap = (link?: string) => happen("notificationclick", { notification: { close: () => {}, data: { link } } });
  return { page, clients, showNotification, happen, tap };
}

test("a push is shown, whatever it says", async () => {
  const { showNotification, happen } = await startWorker();
  await happen("push", { data: { json: () => ({ notificationId: "7", short: "طلبك انوافق", link: "/leave" }) } });
  const said = { body: "طلبك انوافق", tag: "7", data: { link: "/leave" } };
  expect(showNotification).toHaveBeenLastCalledWith("زرنال", expect.objectContaining(said));
  await happen("push", { data: { json: () => JSON.parse("{") } });
  expect(showNotification).toHaveBeenLastCalledWith(
    "زرنال",
    expect.objectContaining({ body: "", data: { link: "/" } }),
  );
});

test("a tap leads the open window there or, when that cannot be led, opens one", async () => {
  const { page, clients, tap } = await startWorker();
  await tap("/inbox");
  expect(page.navigate).toHaveBeenCalledWith("/inbox");
  expect(page.focus).toHaveBeenCalledOnce();
  expect(clients.openWindow).not.toHaveBeenCalled();
  page.navigate.mockRejectedValue(new TypeError("Not controlled"));
  await tap("/leave");
  expect(clients.openWindow).toHaveBeenCalledWith("/leave");
});
