import { afterEach, expect, test, vi } from "vitest";
import { forgetDevice } from "../../../tests/forget-device";
import { renderPage } from "../../../tests/render";
import { lastIdentity } from "../outbox/identity";

afterEach(forgetDevice);

const batches = "POST /me/punches/batch";
type Batch = { punches: { id: string; direction: string; geoUnavailable: string | null; geo: unknown }[] };

test("a press is saved at once, arrives once, and the other direction comes next", async () => {
  const { page, sent } = await renderPage("/punch", { as: "employee" });
  await page.getByRole("button", { name: "No, without location" }).click();
  await page.getByRole("button", { name: "In", exact: true }).click();
  await expect.element(page.getByText(/^Saved ✓/)).toBeVisible();
  await expect.element(page.getByText("Arrived", { exact: true }).first()).toBeVisible();
  const [batch] = sent(batches) as Batch[];
  expect(batch?.punches).toMatchObject([{ direction: "in", geo: null, geoUnavailable: "no_consent" }]);
  await expect.element(page.getByRole("button", { name: "Out" })).toHaveAttribute("data-variant", "filled");
  expect(sent("POST /me/punch-consent")).toMatchObject([{ accepted: false }]);
});

test("a punch whose answer is lost goes out again by itself, and counts once", async () => {
  const { page, sent, server } = await renderPage("/punch", { as: "employee" });
  server.control({ next: { method: "POST", path: "/me/punches/batch", drop: true } });
  await page.getByRole("button", { name: "In", exact: true }).click();
  await expect.element(page.getByText("Will arrive when the internet is back")).toBeVisible();
  await vi.waitFor(() => expect(sent(batches)).toHaveLength(1), { timeout: 5000 });
  await new Promise((resolve) => setTimeout(resolve, 1300)); // the first wait is up to 1.2 s
  window.dispatchEvent(new Event("online"));
  await expect.element(page.getByText("Arrived", { exact: true }).first()).toBeVisible();
  const [first, second] = sent(batches) as Batch[];
  expect(second).toEqual(first);
});

test("who is signed out punches all the same, and what they did goes when they are back", async () => {
  const { page, sent, server, router } = await renderPage("/punch", { as: "employee" });
  await vi.waitFor(async () => expect(await lastIdentity()).not.toBeNull(), { timeout: 10_000 });
  server.control({ expireSessions: "employee@acme.example" });
  await page.getByRole("button", { name: "In", exact: true }).click();
  await expect.element(page.getByText("Sign in so the punches still on this device arrive (1).")).toBeVisible();
  await page.getByRole("link", { name: "Sign in" }).click();
  await vi.waitFor(() => expect(router.state.location.pathname).toBe("/login"), { timeout: 5000 });
  await page.getByLabelText("Email").fill("employee@acme.example");
  await page.getByRole("textbox", { name: "Password" }).fill("secret");
  await page.getByRole("button", { name: "Sign in" }).click();
  await vi.waitFor(() => expect(router.state.location.pathname).toBe("/"), { timeout: 10_000 });
  await router.navigate({ to: "/punch" });
  await expect.element(page.getByText(/^Arrived/).first()).toBeVisible();
  const ids = (sent(batches) as Batch[]).flatMap(({ punches }) => punches.map(({ id }) => id));
  expect(new Set(ids).size).toBe(1);
});

test("a punch that the company refuses says why, until it has been read", async () => {
  const { page, server } = await renderPage("/punch", { as: "employee" });
  server.control({ punchSources: ["kiosk"] });
  await page.getByRole("button", { name: "In", exact: true }).click();
  const reason = page.getByText("Your company does not take punches this way.").first();
  await expect.element(reason).toBeVisible();
  await page.getByRole("button", { name: "Got it" }).click();
  await expect.element(reason).not.toBeInTheDocument();
});

test("on a full device nothing pretends to be saved", async () => {
  const { page } = await renderPage("/punch", { as: "employee" });
  const add = vi.spyOn(IDBObjectStore.prototype, "add").mockImplementation(() => {
    throw new DOMException("", "QuotaExceededError");
  });
  await page.getByRole("button", { name: "In", exact: true }).click();
  await expect.element(page.getByText("We could not save it because the device is full.")).toBeVisible();
  await expect.element(page.getByText(/^Saved/)).not.toBeInTheDocument();
  add.mockRestore();
});
