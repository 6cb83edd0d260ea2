import { useState } from "react";
import { beforeEach, expect, onTestFinished, test } from "vitest";
import { page as browser, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { AppProviders } from "../../shell/providers";
import "../../shell/styles-rest";
import { loadTexts } from "../prefs/translate";
import { DateField } from "./date-field";
import { Dialog } from "./dialogs";
import { TimeField } from "./time-field";

const prefer = (prefs: object) => localStorage.setItem("zarnel.prefs", JSON.stringify(prefs));

beforeEach(async () => {
  prefer({ language: "en" });
  await Promise.all([loadTexts("ar"), loadTexts("en")]);
});

function Form({ required = false }) {
  const [isOpen, setOpen] = useState(true);
  const [day, setDay] = useState("2024-03-05");
  const [time, setTime] = useState("");
  return (
    <>
      <output>{`${day} ${time}`}</output>
      {isOpen && (
        <Dialog title="Meeting" onClose={() => setOpen(false)}>
          <DateField label="Day" value={day} onChange={setDay} maxDate="2024-12-31" required={required} />
          <TimeField label="Time" value={time} onChange={setTime} />
        </Dialog>
      )}
    </>
  );
}

test("a day is typed in any digits, and what is no day or too late changes nothing", async () => {
  const page = await render(<Form />, { wrapper: AppProviders });
  const field = page.getByLabelText("Day");
  const chosen = page.getByRole("status", { includeHidden: true });
  await expect.element(field).toHaveValue("5 March 2024");
  await field.fill("٧/٣/٢٠٢٤");
  await expect.element(chosen).toHaveTextContent("2024-03-07");
  await field.fill("2/1/1899"); // no year that the calendar offers
  await expect.element(chosen).toHaveTextContent("1899-01-02");
  await field.fill("7/3/2024");
  await field.fill("1/1/2025");
  await userEvent.tab();
  await expect.element(field).toHaveValue("7 March 2024");
  await page.getByRole("button", { name: "Clear" }).click();
  await expect.element(chosen).toHaveTextContent(/^$/);
});

test("after the calendar and the button that clears, the keyboard goes on from the field", async () => {
  const page = await render(<Form />, { wrapper: AppProviders });
  const field = page.getByLabelText("Day");
  await field.click();
  const year = page.getByRole("combobox", { name: "Year" });
  (year.element() as HTMLElement).focus();
  await year.selectOptions("2020");
  await page.getByRole("button", { name: "14 March 2020" }).click();
  await expect.element(field).toHaveFocus();
  await page.getByRole("button", { name: "Clear" }).click();
  await expect.element(field).toHaveFocus();
});

test("a required day cannot be cleared", async () => {
  const page = await render(<Form required />, { wrapper: AppProviders });
  await expect.element(page.getByLabelText("Day")).toBeVisible();
  expect(page.getByRole("button", { name: "Clear" }).elements()).toEqual([]);
});

test("a day is picked from a calendar in the user's words and digits, whose week starts on Saturday", async () => {
  prefer({ language: "ar", numerals: "arab" });
  const page = await render(<Form />, { wrapper: AppProviders });
  await page.getByLabelText("Day").click();
  const saturday = page.getByText("س", { exact: true });
  await expect.element(saturday).toBeVisible();
  expect(saturday.element().parentElement?.textContent).toMatch(/^سحنثرخج/);
  await page.getByRole("button", { name: "٩ آذار ٢٠٢٤", exact: true }).click();
  await expect.element(page.getByLabelText("Day")).toHaveValue("٩ آذار ٢٠٢٤");
  await expect.element(page.getByRole("status", { includeHidden: true })).toHaveTextContent("2024-03-09");
});

test("a time is typed in any digits", async () => {
  const page = await render(<Form />, { wrapper: AppProviders });
  await page.getByLabelText("Time").click();
  await userEvent.keyboard("٩٣٠");
  await expect.element(page.getByRole("status", { includeHidden: true })).toHaveTextContent("09:30");
});

test("a time is picked from lists, which begin in the morning and close after the minutes", async () => {
  const page = await render(<Form />, { wrapper: AppProviders });
  await page.getByLabelText("Time").click();
  await expect.element(page.getByRole("button", { name: "08" }).first()).toBeInViewport();
  await page.getByRole("button", { name: "09" }).first().click();
  const minutes = page.getByRole("button", { name: "45" });
  await minutes.click();
  await expect.element(page.getByRole("status", { includeHidden: true })).toHaveTextContent("09:45");
  await expect.element(minutes).not.toBeInTheDocument();
});

test.each(["Day", "Time"])("Escape closes the list of the field %s first, then the dialog", async (label) => {
  const page = await render(<Form />, { wrapper: AppProviders });
  await page.getByLabelText(label).click();
  const list = page.getByRole("button", { name: label === "Day" ? "9 March 2024" : "59", exact: true });
  await expect.element(list).toBeVisible();
  await userEvent.keyboard("{Escape}");
  await expect.element(list).not.toBeInTheDocument();
  expect(page.getByRole("dialog").elements()).toHaveLength(1);
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a phone too short for a calendar above or below its field shows all of it", async () => {
  await browser.viewport(390, 440);
  onTestFinished(() => browser.viewport(1280, 800));
  const page = await render(<Form />, { wrapper: AppProviders });
  await page.getByLabelText("Day").click();
  await expect.element(page.getByRole("combobox", { name: "Month" })).toBeInViewport({ ratio: 1 });
  await expect.element(page.getByRole("button", { name: "31 March 2024" })).toBeInViewport({ ratio: 1 });
});

test("on a low screen the calendar stands beside its field, and what is typed there can be read", async () => {
  await browser.viewport(1280, 560);
  onTestFinished(() => browser.viewport(1280, 800));
  const page = await render(<Form />, { wrapper: AppProviders });
  const field = page.getByLabelText("Day");
  await field.click();
  await expect.element(page.getByRole("button", { name: "31 March 2024" })).toBeInViewport({ ratio: 1 });
  const { left, top, width, height } = field.element().getBoundingClientRect();
  for (const part of [0.1, 0.5, 0.9])
    expect(document.elementFromPoint(left + width * part, top + height / 2)).toBe(field.element());
});

test.each(["Day", "Time"])("the field %s opens nothing when a form sends the focus there", async (label) => {
  const page = await render(<Form />, { wrapper: AppProviders });
  const field = page.getByLabelText(label);
  await expect.element(field).toBeVisible();
  (field.element() as HTMLElement).focus();
  await userEvent.keyboard("{Escape}"); // would close the list alone
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});
