import { expect, test } from "vitest";
import { render } from "vitest-browser-react";
import { loadTexts } from "../client/prefs/translate";
import { AppProviders } from "../shell/providers";
import { ExplanationTree } from "./explanation-tree";

test("values are worded by their names, and a line without words goes with all beneath it", async () => {
  localStorage.setItem("zarnel.prefs", JSON.stringify({ language: "en" }));
  await loadTexts("en");
  const late = { scheduledStart: "08:00", firstIn: "08:25", grace: 10, minutes: 75 };
  const items = [
    {
      code: "attendance.day.late",
      params: late,
      children: [{ code: "attendance.day.shiftFrom", params: { source: "roster" } }],
    },
    { code: "attendance.day", params: {}, children: [{ code: "attendance.day.rest", params: { date: "2026-03-06" } }] },
    { code: "attendance.day.overtime", params: { kind: "rest_day", days: 1 } },
    {
      code: "attendance.requiredDays",
      params: { scheduled: 22, holidays: 1, leaveDays: 2, missionDays: 0 },
      value: 19,
    },
  ];
  const page = await render(<ExplanationTree items={items} />, { wrapper: AppProviders });
  await expect.element(page.getByRole("list").first()).toBeVisible();
  expect(
    page
      .getByRole("listitem")
      .elements()
      .map(({ textContent }) => textContent),
  ).toEqual([
    "The shift started 08:00, first punch 08:25, grace 10, so you were late 1 h 15 min.The shift is from the roster.",
    "The shift is from the roster.",
    "Rest day: 1 day.",
    "Required days 19: 22 days of work, minus 1 holiday, 2 days of leave and 0 days on missions.",
  ]);
  localStorage.clear();
});
