import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { employeeIdOf, renderFile } from "../../../tests/employee-file";
import { addDays, localIsoDate } from "../../client/prefs/days";
import { fileMaxBytes } from "../../contracts/files";

const fileInput = () => document.querySelector("[role=dialog] input[type=file]") as HTMLInputElement;
const scan = new File(["%PDF-1.7"], "passport.pdf", { type: "application/pdf" });

test("a document that expires is added, and its scan is stored once though the first try failed", async () => {
  const { page, server, sent } = await renderFile("employee", { tab: "documents" });
  await page.getByRole("button", { name: "Add document" }).click();
  const dialog = page.getByRole("dialog", { name: "Add document" });
  const upload = () => dialog.getByRole("button", { name: "Upload document" }).click();
  const expiresOn = dialog.getByRole("textbox", { name: "Expires on" });
  await upload();
  await expect.element(dialog.getByRole("combobox", { name: "Document type" })).toBeInvalid();
  await expect.element(expiresOn).not.toBeInvalid();
  await dialog.getByRole("combobox", { name: "Document type" }).selectOptions("Passport");
  await expect.element(expiresOn).toBeInvalid();
  await expiresOn.fill(addDays(localIsoDate(), 80));
  await dialog.getByRole("textbox", { name: "Document title" }).fill(" Second ");
  await userEvent.upload(fileInput(), scan);
  expect(sent("POST /files")).toEqual([]);

  server.control({ next: { method: "POST", path: "/employees/*/documents", status: 503, code: "INTERNAL_ERROR" } });
  await upload();
  await expect.element(dialog.getByRole("alert")).toBeVisible();
  await upload();
  await expect.element(dialog).not.toBeInTheDocument();
  // The company warns 30 days before, of a passport 90.
  const row = page.getByRole("listitem").filter({ hasText: "Passport · Second" });
  await expect.element(row).toHaveTextContent("Expires in 80 days");
  expect(sent("POST /files")).toHaveLength(1);
  expect(sent(`POST /employees/${employeeIdOf("employee")}/documents`)[1]).toMatchObject({
    title: "Second",
    issuedOn: null,
  });

  await row.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Archive" }).click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent("Archive “Passport”? It leaves the list.");
  await page.getByRole("button", { name: "Yes, archive" }).click();
  await expect.element(row).not.toBeInTheDocument();
});

test("a file is told too large before it is sent", async () => {
  const { page, sent } = await renderFile("employee", { tab: "documents" });
  await page.getByRole("button", { name: "Add document" }).click();
  await page.getByRole("button", { name: "Upload document" }).click();
  const choose = (bytes: number) => {
    const chosen = new DataTransfer();
    chosen.items.add(new File([new Uint8Array(bytes)], "scan.pdf"));
    fileInput().files = chosen.files;
    fileInput().dispatchEvent(new Event("change", { bubbles: true }));
  };
  const complaint = page.getByText("The file is larger than 10 MB. Choose a smaller one.");
  choose(fileMaxBytes + 1);
  await expect.element(complaint).toBeVisible();
  choose(fileMaxBytes);
  await expect.element(complaint).not.toBeInTheDocument();
  expect(sent("POST /files")).toEqual([]);
});

test("what awaits review shows that in place of its expiry", async () => {
  const { page } = await renderFile("employee", { as: "employee", tab: "documents" });
  const row = (name: string) => page.getByRole("listitem").filter({ hasText: name });
  await expect.element(row("Degree")).toHaveTextContent("Awaiting review");
  await expect.element(row("Degree")).not.toHaveTextContent("No expiry");
  await expect.element(row("National ID")).toHaveTextContent("No expiry");
  await expect.element(page.getByRole("button", { name: "Add document" })).not.toBeInTheDocument();
});

test("the papers of somebody who has left are only read", async () => {
  const { page } = await renderFile("former", { tab: "documents" });
  await expect.element(page.getByRole("listitem").filter({ hasText: "National ID" })).toBeVisible();
  await expect.element(page.getByRole("button", { name: "View contract" })).toBeVisible();
  for (const name of ["Add document", "Add contract"])
    await expect.element(page.getByRole("button", { name })).not.toBeInTheDocument();
  await page.getByRole("button", { name: "More actions" }).click(); // of the contract alone
  await expect.element(page.getByRole("menuitem", { name: "Signed copy" })).toBeVisible();
  await expect.element(page.getByRole("menuitem", { name: "Void contract" })).not.toBeInTheDocument();
});
