import { expect, test, vi } from "vitest";
import { render } from "vitest-browser-react";
import { employeeIdOf } from "../../tests/employee-file";
import { startServer } from "../../tests/render";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { loadTexts } from "../client/prefs/translate";
import { EmploymentContract } from "../contracts/employment-contracts";
import { pageOf } from "../contracts/values";
import { AppProviders } from "../shell/providers";
import { PrintDialog } from "./print-dialog";

test("a document shows in either language, and is printed alone", async () => {
  startServer({ as: "hr" });
  localStorage.setItem("zarnel.prefs", JSON.stringify({ language: "en" }));
  await loadTexts("en");
  const { data } = await api.get(
    path`/employees/${employeeIdOf("employee")}/employment-contracts`,
    pageOf(EmploymentContract),
  );
  const contract = data.find(({ templateId }) => templateId);
  const page = await render(
    <AppProviders>
      <PrintDialog
        title="Contract"
        printLabel="Print"
        path={path`/employment-contracts/${contract?.id ?? ""}/render`}
        queryKey={["contract-render", contract?.id ?? ""]}
        onClose={() => {}}
      />
    </AppProviders>,
  );
  const paper = () => page.getByTitle("Contract").element() as HTMLIFrameElement;
  await expect.poll(() => paper().contentDocument?.body.textContent).toContain("Samer Deeb");
  await page.getByText("العربي").click();
  await expect.poll(() => paper().contentDocument?.body.textContent).toContain("سامر");

  const print = vi.spyOn(paper().contentWindow as Window, "print").mockReturnValue();
  await page.getByRole("button", { name: "Print" }).click();
  expect(print).toHaveBeenCalledOnce();
});
