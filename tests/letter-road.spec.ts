import { readFile } from "node:fs/promises";
import { expect, type Page } from "@playwright/test";
import { test } from "./test";

test("a letter is asked for, issued, checked by anybody and revoked", async ({ browser }) => {
  test.slow(); // three people take their time
  const open = async (path: string, person?: string) => {
    const context = await browser.newContext();
    await context.addInitScript(() => {
      if (origin !== "null") localStorage.setItem("zarnel.prefs", '{"language":"en"}'); // the letter's frame has none
    });
    await context.request.post("/demo/control", { data: { company: { defaultLocale: "en" } } });
    if (person)
      await context.request.post("/api/v1/auth/login", {
        data: { login: `${person}@acme.example`, password: "secret" },
      });
    const page = await context.newPage();
    await page.goto(path);
    return page;
  };

  const employee = await open("/my-letters", "employee");
  const letters = employee.getByRole("table", { name: "Letters" }).getByRole("row");
  await expect(letters.first()).toBeVisible();
  const before = await letters.count();
  await employee.getByRole("button", { name: "Request a letter" }).click();
  const form = employee.getByRole("dialog");
  await form.getByRole("combobox", { name: "Letter type" }).selectOption("Salary certificate");
  await form.getByRole("textbox", { name: "To", exact: true }).fill("Bank of the road");
  await form.getByRole("button", { name: "Send request" }).click();
  await expect(form).toBeHidden();

  const hr = await open("/inbox", "hr");
  await hr.getByText(/^Letter \d/).click();
  const items = hr.getByRole("list", { name: "Inbox" }).getByRole("button", { name: /^Samer Deeb/ });
  await items.last().click();
  await hr.getByRole("button", { name: "See the letter" }).click();
  await expect(hr.frameLocator("iframe").getByText("Bank of the road")).toBeVisible();
  await hr.getByRole("button", { name: "Approve" }).click();

  // The page that is open follows by itself: first the request, then the letter and its file.
  await expect(letters).toHaveCount(before + 1);
  const letter = letters.nth(1);
  await expect(letter).toContainText("Valid");
  const address = await addressIn(employee, letter.getByRole("button", { name: "Download letter" }));

  const anybody = await open(address);
  await expect(anybody.getByRole("status")).toContainText("The document is valid");
  const reference = /LT-\d+/.exec(await letter.innerText())?.[0] ?? "";
  await hr.goto("/letters");
  await hr.getByRole("row", { name: reference }).getByRole("button", { name: "More actions" }).click();
  await hr.getByRole("menuitem", { name: "Revoke letter" }).click();
  await hr.getByRole("combobox", { name: "Reason" }).selectOption("Issued in error");
  await hr.getByRole("button", { name: "Revoke", exact: true }).click();
  await expect(hr.getByRole("row", { name: reference })).toContainText("Revoked");
  await anybody.reload();
  await expect(anybody.getByRole("status")).toContainText("The document was cancelled");
});

/** Downloads a letter, and finds where it says that it can be checked. */
async function addressIn(page: Page, button: ReturnType<Page["getByRole"]>) {
  const [download] = await Promise.all([page.waitForEvent("download"), button.click()]);
  const pdf = await readFile(await download.path(), "latin1");
  return /\/verify\/\w+/.exec(pdf)?.[0] ?? "";
}
