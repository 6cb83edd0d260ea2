import { expect, test } from "vitest";
import { employeeIdOf } from "../../../tests/employee-file";
import { renderPage } from "../../../tests/render";

test("a search finds people however their names are spelled, and the departments above them", async () => {
  const { page, sent } = await renderPage("/org/chart", { language: "ar" });
  const heading = (name: string) => page.getByRole("heading", { name, exact: true });
  await expect.element(heading("مبيعات دمشق")).toBeVisible();
  await page.getByRole("textbox").fill("اسماء الزعبى");

  await expect.element(heading("مبيعات دمشق")).not.toBeInTheDocument();
  await expect.element(heading("المالية")).toBeVisible();
  await expect.element(page.getByRole("link", { name: "أسماء الزعبي" })).toBeVisible();
  await page.getByRole("textbox").fill("زرافة");
  await expect.element(page.getByText("ما لقينا حدا بهالاسم.")).toBeVisible();
  expect(sent("GET /org-chart")).toHaveLength(1);
});

test("a closed department hides what is under it, until a search finds somebody there", async () => {
  const { page } = await renderPage("/org/chart");
  const aleppo = page.getByRole("heading", { name: "Aleppo Sales" });
  const samer = page.getByRole("link", { name: "Samer Deeb" });
  await expect.element(samer).toBeVisible();
  await page.getByRole("button", { name: "Hide what is under Sales and Marketing" }).click();
  await expect.element(samer).not.toBeInTheDocument();
  await expect.element(aleppo).not.toBeInTheDocument();

  const search = page.getByRole("textbox");
  await search.fill("samer d");
  await expect.element(samer).toBeVisible();
  await search.fill("");
  await expect.element(page.getByRole("button", { name: "Show what is under Sales and Marketing" })).toBeVisible();
  await expect.element(samer).not.toBeInTheDocument();
});

test("by manager, everybody stands under who leads them", async () => {
  const { page } = await renderPage("/org/chart");
  await page.getByText("By manager").click();
  const team = page.getByRole("listitem").filter({ hasText: "Maher Shami" }).last();
  await expect.element(team).toHaveTextContent(/^MSMaher ShamiSales Manager · Damascus Sales/);
  await expect.element(team.getByRole("link", { name: "Samer Deeb" })).toBeVisible();
});

test.each([
  ["employee", 1],
  ["manager", 10],
])("names lead to the files that an %s may open", async (as, count) => {
  const { page } = await renderPage("/org/chart", { as });
  await expect.element(page.getByText("Rana Halabi")).toBeVisible();
  const links = page.getByRole("main").getByRole("listitem").getByRole("link").elements();
  const files = new Set(links.map((link) => link.getAttribute("href")));
  expect(files).toContain(`/employees/${employeeIdOf("employee")}`);
  expect(files.size).toBe(count);
});

test("a company of 10,000 shows its upper levels first", { timeout: 60_000 }, async () => {
  const { page } = await renderPage("/org/chart", { company: "large" });
  await expect.element(page.getByRole("heading", { name: "Region 1" })).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Show what is under Plant 1-1", exact: true })).toBeVisible();
  expect(page.getByRole("main").getByRole("listitem").all().length).toBeLessThan(300);
});
