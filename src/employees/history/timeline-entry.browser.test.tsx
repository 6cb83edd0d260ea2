import type { ReactNode } from "react";
import { expect, test } from "vitest";
import { render } from "vitest-browser-react";
import { loadTexts } from "../../client/prefs/translate";
import type { ActivityEntry } from "../../contracts/activity";
import type { Explanation } from "../../contracts/employee-story";
import { AppProviders } from "../../shell/providers";
import type { OrgNames } from "../org-data";
import { StoryLines } from "./story-lines";
import { TimelineEntry } from "./timeline-entry";

const nameOf = (id?: string | null) => (id === "known" ? "Sales" : null);
const names = { department: nameOf, jobTitle: nameOf, person: nameOf } as OrgNames;

const change = (fields: Partial<ActivityEntry>) =>
  ({
    action: "employees.employee.updated",
    entityType: "employee",
    createdAt: "2026-03-01T10:00:00Z",
    before: {},
    after: {},
    ...fields,
  }) as ActivityEntry;

async function renderEnglish(content: ReactNode) {
  localStorage.setItem("zarnel.prefs", JSON.stringify({ language: "en" }));
  await loadTexts("en");
  return render(<AppProviders>{content}</AppProviders>);
}

async function entryText(fields: Partial<ActivityEntry>) {
  const page = await renderEnglish(<TimelineEntry item={change(fields)} names={names} place={{ isLast: true }} />);
  const shown = () => page.container.querySelector("li")?.textContent?.replace(/[\u2066-\u2069]/g, "");
  return { page, text: () => shown()?.replace(/1 March 2026 at [\d:]+/, "|") };
}

test.each<[string, Partial<ActivityEntry>, string]>([
  [
    "money, numbers and yes",
    { after: { amount: { amount: "1500.5000", currency: "USD" }, childrenCount: 2, insured: true } },
    "Amount: 1,500.50\u00A0$Number of children: 2Insured: Yes",
  ],
  [
    "names for ids, and no row without one",
    { after: { departmentId: "known", parentId: "unknown", managerEmployeeId: null } },
    "Department: SalesManager: —",
  ],
  [
    "words, also for one that it does not know",
    { after: { gender: "female", contractType: "seasonal" } },
    "Gender: FemaleContract type: Changed",
  ],
  [
    "what is only on file, or has changed",
    { after: { nationalId: "set", iban: "changed", lines: [{}] } },
    "National ID: On fileIBAN: ChangedLines: Changed",
  ],
  [
    "a date, and what only looks like one",
    { after: { validTo: "2026-02-28", title: "2026-02-30", address: "2026-02-28T" } },
    "Valid until: 28 February 2026Title: 2026-02-30Address: 2026-02-28T",
  ],
  ["no open end, and a text that was cleared", { after: { validTo: null, title: "" } }, "Title: —"],
  ["nothing empty of what is new", { before: null, after: { title: "", code: "7" } }, "Code: 7"],
  [
    "the rows that moved along",
    { after: { closed: { assignment: ["1"], payComponentValue: ["2"], paymentPlan: [], other: ["3"] } } },
    "Closed: the assignment and pay components",
  ],
])("an entry tells %s", async (_, fields, expected) => {
  const { text } = await entryText(fields);
  await expect.poll(text).toBe(`Employee details updated|${expected}`);
});

test("a request that goes on after an approval is in progress, in its own words", async () => {
  const { text } = await entryText({
    action: "requests.request.approved",
    entityType: "request",
    after: { status: "pending" },
  });
  await expect.poll(text).toMatch(/Status: In progress$/);
});

test("of many fields three show, then at most six", async () => {
  const after = { code: "1", title: "2", nameAr: "3", nameEn: "4", email: "5", mobile: "6", address: "7" };
  const { page } = await entryText({ after });
  const fields = () => page.container.querySelectorAll("dt").length;
  await expect.poll(fields).toBe(3);
  await page.getByRole("button", { name: "Show all (6)" }).click();
  expect(fields()).toBe(6);
  await page.getByRole("button", { name: "Show less" }).click();
  expect(fields()).toBe(3);
});

test.each<[string, Partial<ActivityEntry>, string]>([
  ["an item", { after: { itemNameAr: "", itemNameEn: "Laptop" } }, "Item returned: Laptop|"],
  [
    "a document, when the item has no name",
    { after: { itemNameEn: "", documentTypeNameAr: "جواز" } },
    "Item returned: جواز|",
  ],
  [
    "neither to who may not know",
    { restricted: true, after: { itemNameEn: "Laptop", code: "7" } },
    "Item returned|A change you may not see in detail.",
  ],
  [
    "a reason in the area's words",
    { reasonCode: "normal_wear", reason: "Old" },
    "Item returnedReason: Normal wear|Reason: Old",
  ],
  ["a reason as it came", { reasonCode: "stars" }, "Item returnedReason: stars|"],
])("a title names %s", async (_, fields, expected) => {
  const { text } = await entryText({ action: "custody.item.returned", entityType: "custodyItem", ...fields });
  await expect.poll(text).toBe(expected);
});

test("a story has its amounts and names in the sentence", async () => {
  const lines: Explanation["lines"] = [
    { code: "story.tenure", params: { hiredOn: "2026-02-25", years: 0, months: 0 } },
    { code: "story.salaryChanges", params: { count: 0, lastOn: null } },
    { code: "story.currentRole", params: { jobTitleId: "known", departmentId: "unknown", since: "2026-02-25" } },
    {
      code: "story.promotions",
      params: { count: { amount: "1500.0000", currency: "USD" }, lastOn: "2026-02-25" },
    },
    { code: "story.contract", params: { contractType: "indefinite", endsOn: null } },
    { code: "story.new", params: {} },
  ];
  const page = await renderEnglish(<StoryLines story={{ asOf: "2026-03-01", lines }} names={names} />);
  const told = () =>
    page
      .getByRole("listitem")
      .elements()
      .map(({ textContent }) => textContent?.replace(/[\u2066-\u2069]/g, ""));
  await expect
    .poll(told)
    .toEqual([
      "With the company since 25 February 2026.",
      "Pay has not changed since hiring.",
      "Sales in — since 25 February 2026.",
      "Promotions: 1,500\u00A0$, the last on 25 February 2026.",
      "Contract: Indefinite.",
      "story.new",
    ]);
});
