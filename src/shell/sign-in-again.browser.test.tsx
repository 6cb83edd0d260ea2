import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { renderPage } from "../../tests/render";

// A month before leave that the balance allows.
beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-07T07:00:00Z"), toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

async function inTheMiddleOfAForm(as: string) {
  const opened = await renderPage("/leave", { as });
  const { page, server } = opened;
  await page.getByRole("button", { name: "Request leave" }).click();
  const form = page.getByRole("dialog", { name: "Leave request" });
  await form.getByRole("combobox", { name: "Leave type" }).selectOptions("Annual leave");
  await form.getByRole("textbox", { name: "Note" }).fill("My sister's wedding");
  await form.getByRole("textbox", { name: "From" }).fill("2026-08-02");
  await form.getByRole("textbox", { name: "To (last" }).fill("2026-08-03");
  await userEvent.tab();
  await expect.element(form).toHaveTextContent("2 days from the balance");
  server.control({ expireSessions: true });
  const cover = page.getByRole("dialog", { name: "Sign in" });
  const signIn = async (name: string) => {
    await cover.getByLabelText("Email").fill(`${name}@acme.example`);
    await cover.getByRole("textbox", { name: "Password" }).fill("secret");
    await cover.getByRole("button", { name: "Sign in" }).click();
  };
  return { ...opened, form, cover, signIn };
}

test("a session that ends in the middle of a form gives it back, and what was pressed is done once", async () => {
  const { page, form, cover, signIn, sent } = await inTheMiddleOfAForm("employee");
  await form.getByRole("button", { name: "Send request" }).click();
  await expect.element(cover).toHaveTextContent("Your session has ended");
  await userEvent.keyboard("{Escape}{Escape}");
  await expect.element(cover).toBeVisible();

  await signIn("employee");
  await expect.element(cover).not.toBeInTheDocument();
  await expect.element(form).not.toBeInTheDocument();
  await expect.element(page.getByText("Awaiting approval").first()).toBeVisible();
  expect(sent("POST /me/leave-requests")).toHaveLength(2);
});

test("a page that is looked at again after its session has ended keeps what was typed", async () => {
  const { form, cover, signIn } = await inTheMiddleOfAForm("employee");
  window.dispatchEvent(new Event("visibilitychange"));
  await expect.element(cover).toBeVisible();
  await signIn("employee");
  await expect.element(cover).not.toBeInTheDocument();
  await expect.element(form.getByRole("textbox", { name: "Note" })).toHaveValue("My sister's wedding");
});

test("somebody else who signs in there begins at their own home", async () => {
  const { page, form, cover, signIn, router, sent } = await inTheMiddleOfAForm("employee");
  await form.getByRole("button", { name: "Send request" }).click();
  await expect.element(cover).toBeVisible();
  await signIn("manager");
  await expect.element(page.getByRole("heading", { level: 1 })).toHaveTextContent(/^Good (morning|evening), /);
  await expect.element(form).not.toBeInTheDocument();
  expect(router.state.location.pathname).toBe("/");
  expect(sent("POST /me/leave-requests")).toHaveLength(1);
});

test("who had taken the second step takes it again before the page comes back", async () => {
  const { page, server } = await renderPage("/employees", { as: "codes" });
  const codes = async () => ((await server.control({ codes: "codes@acme.example" })) as { codes: string[] }).codes;
  const confirm = async () => {
    await page.getByRole("button", { name: "Send me the code" }).click();
    await page.getByLabelText("Verification code").fill((await codes()).at(-1) ?? "");
    await page.getByRole("button", { name: "Confirm", exact: true }).click();
  };
  await page.getByRole("button", { name: "Confirm sign-in" }).click();
  await confirm();
  await page.getByLabelText("Search").fill("Rana");
  server.control({ expireSessions: true });
  window.dispatchEvent(new Event("visibilitychange"));
  const cover = page.getByRole("dialog", { name: "Sign in" });
  await cover.getByLabelText("Email").fill("codes@acme.example");
  await cover.getByRole("textbox", { name: "Password" }).fill("secret");
  await cover.getByRole("button", { name: "Sign in" }).click();
  await expect.element(cover.getByText("Two-step verification")).toBeVisible();
  await confirm();
  await expect.element(cover).not.toBeInTheDocument();
  await expect.element(page.getByLabelText("Search")).toHaveValue("Rana");
});

test("a sign-out in a window beside this one ends this page too, and a sign-in opens it again", async () => {
  const { page, router } = await renderPage("/leave", { as: "employee" });
  await expect.element(page.getByRole("button", { name: "Request leave" })).toBeVisible();
  const beside = new BroadcastChannel("session");
  beside.postMessage("left");
  await expect.element(page.getByRole("heading", { name: "Sign in" })).toBeVisible();
  beside.postMessage("begun");
  await expect.poll(() => router.state.location.pathname).toBe("/");
  beside.close();
});

test("after a new sign-in in a window beside this one, a press here still counts", async () => {
  const { page, sent } = await renderPage("/settings", { as: "employee", hash: "me" });
  await expect.element(page.getByRole("heading", { level: 1 })).toBeVisible();
  const body = JSON.stringify({ login: "employee@acme.example", password: "secret", transport: "cookie" });
  await fetch("/api/v1/auth/login", { method: "POST", body, headers: { "Content-Type": "application/json" } });
  await page.getByText("Dark", { exact: true }).click();
  const theme = async () => (await (await fetch("/api/v1/me")).json()).preferences.theme;
  await expect.poll(theme, { timeout: 15_000 }).toBe("dark");
  expect(sent("PATCH /me/preferences")).toHaveLength(2);
});
