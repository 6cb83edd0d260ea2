import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";

test.each([
  ["hr", "Expiry alerts", "Service desk"],
  ["finance", "Awaiting your decision", "Waiting for you"],
  ["it", "Awaiting your decision", "Waiting for you"],
  ["admin", "Awaiting your decision", "Waiting for you"],
  ["employee", "Annual leave", "Open requests"],
])("%s is greeted and sees: %s, %s", async (who, ...figures) => {
  const { page } = await renderPage("/", { as: who });
  await expect.element(page.getByRole("heading", { level: 1 })).toHaveTextContent(/^Good (morning|evening), /);
  for (const figure of figures) await expect.element(page.getByText(figure, { exact: true }).first()).toBeVisible();
});

test("work that arrives while the page is open shows at once", async () => {
  const { page, server } = await renderPage("/", { as: "admin" });
  await expect.element(page.getByRole("heading", { name: "Waiting for you" })).toBeVisible();
  const row = page.getByRole("listitem").filter({ hasText: "A document needs renewing" });
  await expect.element(row).not.toBeInTheDocument();

  server.control({ workItem: { to: "admin@acme.example", dueAt: "2020-01-01T00:00:00Z" } });
  await expect.element(row).toHaveTextContent("Urgent");
});

test("all screens lead anywhere, also from work to the employee's own space", async () => {
  const { page, router } = await renderPage("/", { as: "hr" });
  await page.getByRole("button", { name: "All screens" }).click();
  await page.getByRole("navigation", { name: "All screens" }).getByRole("link", { name: "My Zarnel" }).click();
  await expect.element(page.getByText("Annual leave")).toBeVisible();
  await expect.poll(() => router.state.location.pathname).toBe("/");
});

test("leave is asked for without leaving the page", async () => {
  const { page, router } = await renderPage("/", { as: "employee" });
  await page.getByRole("button", { name: "Leave" }).click();
  const dialog = page.getByRole("dialog", { name: "Leave request" });
  await expect.element(dialog.getByRole("button", { name: "Send request" })).toBeVisible();
  await dialog.getByRole("button", { name: "Cancel" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(router.state.location.pathname).toBe("/");
});

test("today's exchange rate is asked for until it is there", async () => {
  const { page, sent } = await renderPage("/", { as: "finance" });
  const banner = page.getByRole("region", { name: "Enter today's exchange rate" });
  const save = banner.getByRole("button", { name: "Save today's rate" });
  await save.click();
  await expect.element(banner).toHaveTextContent("Enter a rate above zero.");
  await banner.getByRole("textbox").fill("١٠٩٫٢٥");
  await save.click();
  await expect.element(banner).not.toBeInTheDocument();
  await expect.element(page.getByText("109.25")).toBeVisible();
  expect(sent("POST /exchange-rates")).toEqual([
    { rate: "109.25", kind: "company_rate", validFrom: expect.any(String), reasonCode: "market_update" },
  ]);
});

test("the last payslip keeps its amount to itself until it is asked", async () => {
  const { page } = await renderPage("/", { as: "employee" });
  const card = page.getByRole("region", { name: "Last payslip" });
  await expect.element(card.getByRole("img", { name: "Amount hidden" })).toBeVisible();
  await card.getByRole("button", { name: "Show" }).click();
  await expect.element(card).toHaveTextContent(/[\d,]{5,} SYP/);
});
