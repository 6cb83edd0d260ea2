import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { employeeIdOf, renderFile } from "../../../tests/employee-file";

const scan = new File(["%PDF-1.7"], "contract.pdf", { type: "application/pdf" });
const uploadScan = () =>
  userEvent.upload(document.querySelector("[role=dialog] input[type=file]") as HTMLElement, scan);

test("a contract is voided, another drawn up and signed", async () => {
  const { page, sent } = await renderFile("unsigned", { tab: "documents" });
  const contracts = page.getByRole("list", { name: "Employment contracts" }).getByRole("listitem");
  const dialog = page.getByRole("dialog");
  await expect.element(contracts).toHaveTextContent("Not signed yet");
  await expect.element(contracts).toHaveTextContent(/Expires in 2[67] days/); // the company's day begins some hours before this browser's;
  await contracts.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Void contract" }).click();
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Data entry error");
  await dialog.getByRole("button", { name: "Void contract" }).click();
  await expect.element(contracts).toHaveTextContent("Voided");
  await expect.element(contracts).not.toHaveTextContent("Expires in");
  await expect.element(contracts.getByRole("button")).not.toBeInTheDocument();

  await page.getByRole("button", { name: "Add contract" }).click();
  const field = (name: string) => dialog.getByLabelText(name);
  const add = () => dialog.getByRole("button", { name: "Add contract" }).click();
  await expect.element(field("Template")).toBeDisabled();
  await field("Contract type").selectOptions("Fixed term");
  await field("Template").selectOptions("Fixed-term employment contract");
  await add();
  await expect.element(field("End date")).toBeInvalid();
  await field("End date").fill("2099-01-01");
  await field("Contract type").selectOptions("Indefinite");
  await expect.element(field("Template")).toHaveDisplayValue("No template");
  await expect.element(field("End date")).not.toBeInTheDocument();
  await add();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(sent(`POST /employees/${employeeIdOf("unsigned")}/employment-contracts`)).toEqual([
    expect.objectContaining({ contractType: "indefinite", endDate: null, probationEndDate: null, templateId: null }),
  ]);

  const contract = contracts.filter({ hasText: "Indefinite" });
  await contract.getByRole("button", { name: "Record signature" }).click();
  const sign = () => dialog.getByRole("button", { name: "Record signature" }).click();
  await sign();
  await expect.element(dialog).toHaveTextContent("This field is required.");
  await uploadScan();
  await sign();
  await expect.element(contract).toHaveTextContent("Signed ");
  // Nothing to print it from: the signed copy is all there is to see.
  await expect.element(contract.getByRole("button", { name: "Signed copy" })).toBeVisible();
});

test("whoever signs a contract that was changed meanwhile is led to its latest version", async () => {
  const { page, server } = await renderFile("unsigned", { tab: "documents" });
  await page.getByRole("button", { name: "Record signature" }).click();
  await expect.element(page.getByRole("dialog").getByRole("button", { name: "Record signature" })).toBeVisible();
  await uploadScan();
  server.control({ next: { method: "POST", path: "/employment-contracts/*/sign", code: "VERSION_MISMATCH" } });
  await page.getByRole("dialog").getByRole("button", { name: "Record signature" }).click();
  await page.getByRole("button", { name: "Load the latest version" }).click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("an employee reads their contract, and is told when its copy cannot be had", async () => {
  const { page, server } = await renderFile("employee", { as: "employee", tab: "documents" });
  const row = page.getByRole("listitem").filter({ hasText: "Indefinite" });
  await row.getByRole("button", { name: "View contract" }).click();
  const paper = page.getByTitle("Employment contract");
  await expect.element(paper).toBeVisible();
  await expect
    .poll(() => (paper.element() as HTMLIFrameElement).contentDocument?.body.textContent)
    .toContain("Samer Deeb");
  await page.getByRole("button", { name: "Close" }).click();

  server.control({ next: { method: "GET", path: "/files/*/content", code: "FILE_NOT_FOUND" } });
  await row.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Signed copy" }).click();
  await expect.element(row.getByRole("alert")).toBeVisible();
});
