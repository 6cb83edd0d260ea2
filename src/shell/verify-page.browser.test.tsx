import { expect, test } from "vitest";
import { renderPage } from "../../tests/render";

/** Opens the check of a paper after the demo company has been told something. */
async function check(token: string, wish: Record<string, unknown>) {
  const opened = await renderPage("/login", { as: null });
  opened.server.control(wish);
  await opened.router.navigate({ to: "/verify/$token", params: { token } });
  return opened;
}

test("whoever holds a paper learns who issued it and whether it still counts", async () => {
  const { page } = await renderPage("/verify/$token", { as: null, params: { token: "demo-payslip" } });
  const answer = page.getByRole("status");
  await expect.element(answer).toHaveTextContent("The document is valid");
  for (const fact of ["Documentpayslip", "PS-000117", "Employee"]) await expect.element(answer).toHaveTextContent(fact);
  await page.getByText("عربي").click();
  await expect.element(answer).toHaveTextContent("الوثيقة سارية");
});

test("a cancelled paper of a company without an English name", async () => {
  const { page } = await check("demo-custody-form", { company: { nameEn: null } });
  const answer = page.getByRole("status");
  await expect.element(answer).toHaveTextContent("The document was cancelled");
  await expect.element(answer).toHaveTextContent("Issued byشركة الياسمين");
  await expect.element(answer).toHaveTextContent("Documentdocument");
  await expect.element(answer).not.toHaveTextContent("Employee");
});

test("a code that nobody issued, and a server in trouble", async () => {
  const unknown = await check("a/b?c d", { clock: null });
  await expect.element(unknown.page.getByRole("status")).toHaveTextContent("We could not find this document");
  await unknown.page.unmount();
  const next = { method: "GET", path: "/verify/*", code: "INTERNAL_ERROR" };
  const { page } = await check("demo-letter", { next });
  await expect.element(page.getByRole("alert")).toHaveTextContent("We cannot verify right now");
});
