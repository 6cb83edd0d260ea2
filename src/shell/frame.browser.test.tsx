import { expect, onTestFinished, test } from "vitest";
import { page as browser } from "vitest/browser";
import { renderPage } from "../../tests/render";

async function onPhone() {
  await browser.viewport(390, 844);
  onTestFinished(() => browser.viewport(1280, 800));
}

test("a manager moves between two spaces, each with its home and menu", async () => {
  const { page } = await renderPage("/", { as: "manager" });
  const menu = page.getByRole("navigation", { name: "Main menu" });
  await expect.element(menu.getByRole("link", { name: "My day" })).toBeVisible();
  await expect.element(page.getByText("Annual leave")).toBeVisible();

  await page.getByRole("button", { name: "My work" }).click();
  await expect.element(menu.getByRole("link", { name: "Home" })).toBeVisible();
  await expect.element(page.getByText("Awaiting your decision")).toBeVisible();
});

test("a page of one space keeps its user there, whatever they choose beside it in another window", async () => {
  const { page, router } = await renderPage("/employees", { as: "hr" });
  const menu = page.getByRole("navigation", { name: "Main menu" });
  await expect.element(menu.getByRole("link", { name: "Employees" })).toBeVisible();
  const { user } = await (await fetch("/api/v1/me")).json();
  localStorage.setItem(`zarnel.space.${user.id}`, "mine");
  await router.navigate({ to: "/leave/approvals" });
  await router.navigate({ to: "/" });
  await expect.element(menu.getByRole("link", { name: "Home" })).toBeVisible();
});

test("on a phone the menu rises from the bottom bar, and goes once something is picked", async () => {
  await onPhone();
  const { page } = await renderPage("/", { as: "hr" });
  const bar = page.getByRole("navigation", { name: "Quick navigation" });
  await bar.getByRole("button", { name: "More" }).click();
  const sheet = page.getByRole("dialog", { name: "Menu" });
  await expect.element(sheet.getByText("Rana Halabi")).toBeVisible();
  await sheet.getByRole("link", { name: "Home" }).click();
  await expect.element(sheet).not.toBeInTheDocument();
});

test("who signs out ends on the sign-in page, and the way back is closed", async () => {
  const { page, router, sent } = await renderPage("/", { as: "employee" });
  await page.getByRole("button", { name: "Sign out" }).click();
  await expect.element(page.getByRole("heading", { name: "Sign in" })).toBeVisible();
  expect(sent("POST /auth/logout")).toHaveLength(1);
  await router.navigate({ to: "/" });
  await expect.element(page.getByRole("heading", { name: "Sign in" })).toBeVisible();
});

test("when somebody else signs in beside a page, it is theirs as soon as it is looked at", async () => {
  const { page, router } = await renderPage("/inbox", { as: "hr" });
  await expect.element(page.getByText("Rana Halabi")).toBeVisible();
  const body = JSON.stringify({ login: "employee@acme.example", password: "secret", transport: "cookie" });
  await fetch("/api/v1/auth/login", { method: "POST", body, headers: { "Content-Type": "application/json" } });
  window.dispatchEvent(new Event("visibilitychange"));
  await expect.element(page.getByText("Rana Halabi")).not.toBeInTheDocument();
  await expect.element(page.getByText("Samer Deeb", { exact: true }).first()).toBeVisible();
  await router.navigate({ to: "/" });
  await expect.element(page.getByText("Annual leave")).toBeVisible();
});

test("finance hears of an overdue invoice", async () => {
  const { page, server } = await renderPage("/login", { as: null });
  server.control({ invoicesDue: "2020-01-01" });
  await page.getByLabelText("Email").fill("finance@acme.example");
  await page.getByRole("textbox", { name: "Password" }).fill("secret");
  await page.getByRole("button", { name: "Sign in" }).click();
  await expect.element(page.getByText("An invoice from Zarnel is overdue")).toBeVisible();
});
