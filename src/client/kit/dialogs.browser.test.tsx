import { beforeEach, expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { AppProviders } from "../../shell/providers";
import "../../shell/styles-rest";
import { useCommand } from "../api/command";
import { loadTexts } from "../prefs/translate";
import { DateField } from "./date-field";
import { ConfirmDialog, Dialog } from "./dialogs";

beforeEach(async () => {
  localStorage.setItem("zarnel.prefs", JSON.stringify({ language: "en" }));
  await loadTexts("en");
});

const settled = () => new Promise((resolve) => setTimeout(resolve, 300));

test("the page behind a dialog stays still under the calendar of its field, and a wide table in it can be moved", async () => {
  const view = (isOpen: boolean) => (
    <div style={{ height: 5000 }}>
      {isOpen && (
        <Dialog title="Meeting" onClose={() => {}}>
          <section aria-label="Wide" style={{ overflowX: "auto" }}>
            <div style={{ width: 3000, height: 100 }} />
          </section>
          <DateField label="Day" value="2024-03-05" onChange={() => {}} />
        </Dialog>
      )}
    </div>
  );
  const page = await render(view(true), { wrapper: AppProviders });
  const wide = page.getByRole("region", { name: "Wide" });
  await userEvent.wheel(wide, { delta: { x: 200 } });
  await expect.poll(() => wide.element().scrollLeft).toBeGreaterThan(0);

  await page.getByLabelText("Day").click();
  await userEvent.wheel(page.getByRole("button", { name: "14 March 2024" }), { delta: { y: 400 } });
  await settled();
  expect(scrollY).toBe(0);

  await page.rerender(view(false));
  await userEvent.wheel(page.container, { delta: { y: 400 } });
  await expect.poll(() => scrollY).toBeGreaterThan(0);
});

function Refused() {
  const refuse = () => settled().then(() => Promise.reject(new Error("No.")));
  const archive = useCommand({ send: refuse, refresh: async () => {} });
  return (
    <ConfirmDialog title="Archive" confirmLabel="Yes" command={archive} onConfirm={archive.run} onClose={() => {}}>
      Archive it?
    </ConfirmDialog>
  );
}

test("after a refusal the keyboard goes on in the dialog", async () => {
  const page = await render(<Refused />, { wrapper: AppProviders });
  await page.getByRole("button", { name: "Yes" }).click();
  await expect.element(page.getByRole("alert")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Yes" })).toHaveFocus();
});
