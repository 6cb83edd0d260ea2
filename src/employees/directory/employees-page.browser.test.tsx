import { expect, onTestFinished, test } from "vitest";
import { page as screen } from "vitest/browser";
import { renderPage } from "../../../tests/render";

test("somebody is found by name, and by where they work", async () => {
  const { page, server, sent, router } = await renderPage("/employees");
  const rows = page.getByRole("table", { name: "Employees" }).getByRole("row");
  await expect.element(page.getByText("Showing 25")).toBeVisible();
  await page.getByRole("button", { name: "Load more" }).click();
  await expect.element(page.getByText("Showing 50")).toBeVisible();

  const asked = sent("GET /employees").length;
  const search = page.getByRole("textbox", { name: "Search for an employee" });
  await search.fill("  samer ");
  await expect.element(page.getByText("Showing 1")).toBeVisible();
  expect(rows.elements()[1]).toHaveTextContent("Samer Deeb");
  await search.fill("samer");
  await new Promise((resolve) => setTimeout(resolve, 400));
  expect(sent("GET /employees")).toHaveLength(asked + 1); // blanks at the ends are nothing to ask for

  await page.getByRole("combobox", { name: "Status" }).selectOptions("Archived");
  await expect.element(page.getByText("No one matches this search.")).toBeVisible();
  await page.getByRole("button", { name: "Clear" }).click();
  await expect.element(rows.getByText("Fadi Massouh")).toBeVisible();
  await page.getByRole("combobox", { name: "Status" }).selectOptions("All");
  await page.getByRole("combobox", { name: "Department" }).selectOptions("Transport");
  await expect.element(rows.nth(1)).toHaveTextContent("Transport");

  server.control({ next: { method: "GET", path: "/employees", status: 500, code: "INTERNAL_ERROR" } });
  await page.getByRole("combobox", { name: "Branch" }).selectOptions("Damascus");
  await expect.element(page.getByRole("alert")).toBeVisible();
  await page.getByRole("button", { name: "Try again" }).click();

  await rows.nth(1).getByText("Transport").click();
  await expect.element(page.getByRole("tab", { name: "Overview" })).toBeVisible();
  expect(router.state.location.pathname).toMatch(/^\/employees\/[\da-f-]{36}$/);
});

test("a phone counts the filters that it hides", async () => {
  await screen.viewport(390, 844);
  onTestFinished(() => screen.viewport(1280, 800));
  const { page } = await renderPage("/employees", { language: "ar", numerals: "arab" });
  const filter = page.getByRole("button", { name: "فلترة" });
  const status = page.getByRole("combobox", { name: "الحالة" });
  await expect.element(status).not.toBeInTheDocument();
  await filter.click();
  await status.selectOptions("مؤرشفين");
  await expect.element(filter).toHaveTextContent("فلترة١");
  await expect.element(page.getByRole("link", { name: "فادي مسوح" })).toHaveTextContent("مؤرشف");
});

test("HR adds a person and stands in their file", async () => {
  const { page, server, sent } = await renderPage("/employees");
  await page.getByRole("button", { name: "Add employee" }).click();
  const dialog = page.getByRole("dialog");
  const field = (name: string) => dialog.getByLabelText(name);
  const add = dialog.getByRole("button", { name: "Add employee" });
  await expect.element(field("Uniform size")).toBeVisible();

  await add.click();
  await expect.element(field("Name in Arabic")).toHaveFocus();
  for (const name of ["Name in English", "Gender", "Branch", "Department", "Job title", "Uniform size"])
    await expect.element(field(name)).toBeInvalid();
  await field("Name in English").fill(" Nour Test ");
  await expect.element(field("Name in Arabic")).toBeValid();

  await field("Gender").selectOptions("Female");
  await field("Mobile").fill("0944 123");
  await field("Branch").selectOptions("Aleppo");
  await field("Department").selectOptions("Aleppo Sales");
  await field("Job title").selectOptions("Sales Representative");
  await field("Uniform size").selectOptions("M");
  await dialog.getByRole("combobox", { name: "Manager" }).fill("maher");
  await page.getByRole("option", { name: "Maher Shami" }).click();
  await add.click();
  await expect.element(field("Mobile")).toBeInvalid(); // the server knows the rule

  await field("Mobile").fill("0944 123 456");
  server.control({ next: { method: "POST", path: "/employees", drop: true } });
  await add.click();
  await expect.element(dialog.getByRole("alert")).toBeVisible();
  await add.click();
  await expect.element(page.getByRole("heading", { name: "Nour Test" })).toBeVisible();
  await expect.element(page.getByText("Sales Representative · Aleppo Sales")).toBeVisible();
  expect(sent("POST /employees").at(-1)).toEqual({
    gender: "female",
    hireDate: expect.any(String),
    assignment: {
      branchId: expect.any(String),
      departmentId: expect.any(String),
      jobTitleId: expect.any(String),
      managerEmployeeId: expect.any(String),
    },
    nameEn: "Nour Test",
    mobile: "+963944123456",
    customFields: { uniformSize: "M" },
  });
});

test("a manager sees their people, and adds nobody", async () => {
  const { page } = await renderPage("/employees", { as: "manager" });
  await expect.element(page.getByText("Samer Deeb")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Add employee" })).not.toBeInTheDocument();
  await expect.element(page.getByRole("link", { name: "Import from Excel" })).not.toBeInTheDocument();
});

test("who comes back from a file finds the search and the filters, and who opens the page anew does not", async () => {
  const { page, router } = await renderPage("/employees");
  const status = page.getByRole("combobox", { name: "Status" });
  const search = page.getByRole("textbox", { name: "Search for an employee" });
  const openFile = async () => {
    await page.getByRole("link", { name: "Samer Deeb" }).click();
    await expect.element(page.getByRole("heading", { name: "Samer Deeb" })).toBeVisible();
  };
  await status.selectOptions("All");
  await search.fill("samer");
  await openFile();
  router.history.back();
  await expect.element(search).toHaveValue("samer");
  await expect.element(status).toHaveValue("");

  await openFile();
  await page.getByRole("main").getByRole("link", { name: "Employees" }).click();
  await expect.element(search).toHaveValue("samer");

  await router.navigate({ to: "/org" });
  await router.navigate({ to: "/employees" });
  await expect.element(search).toHaveValue("");
  router.history.go(-2);
  await expect.element(search).toHaveValue("samer");
});
