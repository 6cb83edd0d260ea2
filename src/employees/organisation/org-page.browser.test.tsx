import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";

/** Opens the structure at one of its tabs. */
async function openStructure(tab: string, options: Parameters<typeof renderPage>[1] = {}) {
  const opened = await renderPage("/org", options);
  const { page } = opened;
  await page.getByRole("tab", { name: tab }).click();
  const dialog = page.getByRole("dialog");
  const row = (name: string) => page.getByRole("listitem").filter({ hasText: name });
  const choose = async (field: string, option: string) => {
    await dialog.getByRole("combobox", { name: field }).click();
    await page.getByRole("option", { name: option }).click();
  };
  const act = async (name: string, action: string) => {
    await row(name).getByRole("button", { name: "More actions" }).click();
    await page.getByRole("menuitem", { name: action }).click();
  };
  const press = (name: string) => dialog.getByRole("button", { name }).click();
  return { ...opened, dialog, row, choose, act, press };
}

test("a department is added under another, and archived again", async () => {
  const { page, sent, dialog, row, choose, act, press } = await openStructure("Departments");
  await page.getByRole("button", { name: "Add department" }).click();
  const missing = dialog.getByText("Enter the name in Arabic or English.");
  await press("Save");
  await expect.poll(() => missing.all()).toHaveLength(2);
  await dialog.getByRole("textbox", { name: "Name in English" }).fill(" Records ");
  await expect.element(missing).not.toBeInTheDocument();
  await choose("Parent department", "— Human Resources");
  await choose("Branch", "Aleppo");
  await press("Save");

  await expect.element(page.getByText("“Records” saved.")).toBeVisible();
  await expect.element(row("Records")).toHaveTextContent("RecordsAleppo");
  const [body] = sent("POST /departments");
  expect(body).toEqual({ nameEn: "Records", parentId: expect.any(String), branchId: expect.any(String) });

  await act("Records", "Archive");
  await press("Archive");
  await expect.element(page.getByText("“Records” archived.")).toBeVisible();
  await expect.element(row("Records")).not.toBeInTheDocument();
});

test("an edit sends what changed and nothing else, and never puts a department under itself", async () => {
  const { page, sent, dialog, press } = await openStructure("Departments");
  const edit = () => page.getByRole("button", { name: "Edit “Sales and Marketing”" }).click();
  const { data } = await (await fetch("/api/v1/departments?limit=100")).json();
  const { id } = data.find(({ nameEn }: { nameEn: string }) => nameEn === "Sales and Marketing");
  const changes = () => sent(`PATCH /departments/${id}`);
  await edit();
  await press("Save");
  await expect.element(dialog).not.toBeInTheDocument();
  expect(changes()).toEqual([]);

  await edit();
  await dialog.getByRole("combobox", { name: "Parent department" }).click();
  await expect.element(page.getByRole("option", { name: "— Operations" })).toBeVisible();
  await expect.element(page.getByRole("option", { name: "Sales" })).not.toBeInTheDocument();
  await page.getByRole("option", { name: "— Operations" }).click();
  await dialog.getByRole("textbox", { name: "Code" }).fill("");
  await press("Save");
  await expect.element(dialog).not.toBeInTheDocument();
  expect(changes()).toEqual([{ parentId: expect.any(String), code: null }]);
});

test("what somebody else has changed meanwhile is read again before it is changed", async () => {
  const { page, server, sent, dialog, act, press } = await openStructure("Branches");
  const refuse = (method: string, path: string) =>
    server.control({ next: { method, path, status: 412, code: "VERSION_MISMATCH" } });
  const readings = () => sent("GET /branches").length;
  await expect.poll(readings).toBe(1);

  refuse("PATCH", "/branches/*");
  await page.getByRole("button", { name: "Edit “Aleppo”" }).click();
  await dialog.getByRole("textbox", { name: "Code" }).fill("A");
  await press("Save");
  await press("Load the latest version");
  await expect.element(dialog).not.toBeInTheDocument();
  await expect.poll(readings).toBe(2);

  refuse("POST", "/branches/*/archive");
  await act("Aleppo", "Archive");
  await press("Archive");
  await expect.element(dialog.getByRole("alert")).toBeVisible();
  await press("Cancel");
  await expect.poll(readings).toBe(3);
});

test("a company learns of legal entities with its second one", async () => {
  const { page, sent, dialog, choose, press } = await openStructure("Branches", { company: "empty" });
  const addBranch = async (name: string) => {
    await page.getByRole("tab", { name: "Branches" }).click();
    await page.getByRole("button", { name: "Add branch" }).click();
    await dialog.getByRole("textbox", { name: "Name in English" }).fill(name);
  };
  await addBranch("Homs");
  await press("Save");
  await expect.element(page.getByText("“Homs” saved.")).toBeVisible();
  const [{ legalEntityId }] = sent("POST /branches") as [{ legalEntityId: string }];
  expect(legalEntityId).toBeTruthy();

  await page.getByRole("button", { name: "Add a legal entity" }).click();
  await dialog.getByRole("textbox", { name: "Name in English" }).fill("Jasmine Exports");
  await press("Save");
  await expect.element(page.getByRole("tab", { name: "Legal entities" })).toHaveAttribute("aria-selected", "true");

  await addBranch("Tartus");
  await press("Save");
  await expect.element(dialog.getByText("Choose the entity this branch belongs to.")).toBeVisible();
  await choose("Legal entity", "Jasmine Exports");
  await press("Save");
  await expect.element(page.getByRole("listitem").filter({ hasText: "Tartus" })).toHaveTextContent("Jasmine Exports");
});

test("employees read the structure and change nothing", async () => {
  const { page, dialog, row } = await openStructure("Job titles", { as: "employee" });
  await row("Warehouse Worker").getByRole("button", { name: "Job description" }).click();
  await expect.element(dialog).toHaveTextContent("This job title has no description yet.");
  expect(dialog.getByRole("textbox").all()).toHaveLength(0);
  await dialog.getByRole("button", { name: "Close" }).click();
  for (const name of ["Add job title", "Edit", "More actions"])
    expect(page.getByRole("main").getByRole("button", { name }).all()).toHaveLength(0);
});

test("a job description is published in versions that stay", async () => {
  const { dialog, act, press } = await openStructure("Job titles");
  await act("Warehouse Worker", "Job description");
  await press("Publish the version");
  await expect.poll(() => dialog.getByText("Enter the description in Arabic or English.").all()).toHaveLength(2);

  const english = dialog.getByRole("textbox", { name: "Description in English" });
  await english.fill("Drives.");
  await press("Publish the version");
  await expect.element(dialog.getByText("Version 1 published.")).toBeVisible();
  const publish = dialog.getByRole("button", { name: "Publish the version" });
  await english.fill("Drives. ");
  await expect.element(publish).toBeDisabled();
  await english.fill("Drives and delivers.");
  await publish.click();

  await expect.element(dialog.getByText("Version 2 published.")).toBeVisible();
  await expect.element(dialog.getByText("Current version (2)")).toBeVisible();
  await expect.element(english).toHaveValue("Drives and delivers.");
  await press("Older versions");
  await expect.element(dialog.getByText("Drives.", { exact: true })).toBeVisible();
});
