import { expect, test } from "vitest";
import type { WorkItem } from "../contracts/work-items";
import { isMineToAct, parseWorkItemSummary, screenRouteOfWorkItem, workItemBucket } from "./work-items";

const item = (values: Partial<WorkItem>) =>
  ({ category: "action", kind: "step", requestType: "leave", sourceType: "", titleKey: "", ...values }) as WorkItem;

test.each<[string, Partial<WorkItem>, string]>([
  ["a decision", { titleKey: "inbox.leave.decide" }, "decide"],
  ["a late decision", { kind: "escalation", titleKey: "inbox.leave.escalated" }, "decide"],
  ["work on a request", { titleKey: "inbox.letter.fulfil" }, "todo"],
  ["a title of too few parts", { titleKey: "inbox.decide" }, "todo"],
  [
    "a question to HR, though it asks for a decision",
    { requestType: "ticket", titleKey: "inbox.ticket.decide" },
    "desk",
  ],
  ["news, even of a question to HR", { category: "info", requestType: "ticket" }, "info"],
  ["an area's task", { kind: "task", titleKey: "inbox.offboarding.decide" }, "todo"],
  ["a task that is a decision", { kind: "task", sourceType: "internalAccessRequest" }, "decide"],
  [
    "a payroll run to review",
    { kind: "task", sourceType: "payrollRun", titleKey: "inbox.payrollRun.hr_review" },
    "decide",
  ],
  ["a payroll run to lock", { kind: "task", sourceType: "payrollRun", titleKey: "inbox.payrollRun.approved" }, "todo"],
])("%s stands in its tab", (_, values, bucket) => {
  expect(workItemBucket(item(values))).toBe(bucket);
});

test("only at the service desk does a colleague's claim take an item away", () => {
  expect(isMineToAct("desk", "colleague", "me")).toBe(false);
  expect(isMineToAct("desk", "me", "me")).toBe(true);
  expect(isMineToAct("todo", "colleague", "me")).toBe(true);
  expect(isMineToAct("info", null, "me")).toBe(false);
});

const nothing = { refNo: null, subject: null, dates: null };
test.each<[string, unknown, object]>([
  ["no digest", null, nothing],
  ["a list", [], nothing],
  ["other shapes", { refNo: 7, subject: { nameEn: "Rana" }, line: "text" }, nothing],
  ["a first day alone", { line: { params: { fromDate: "2026-05-01" } } }, nothing],
  [
    "all of it",
    {
      refNo: "R-7",
      subject: { nameAr: "رنا", nameEn: null },
      line: { params: { from: "2026-05-01", toDate: "2026-05-03" } },
    },
    { refNo: "R-7", subject: { nameAr: "رنا" }, dates: { from: "2026-05-01", to: "2026-05-03" } },
  ],
])("a digest is read as far as it goes: %s", (_, summary, read) => {
  expect(parseWorkItemSummary(summary)).toEqual(read);
});

test("an item leads to its screen, and to the record there when it names one", () => {
  const task = (sourceType: string, params: WorkItem["params"] = {}) =>
    screenRouteOfWorkItem(item({ sourceType, sourceId: "7", requestId: null, params }));
  expect(task("interviewEvaluation")).toEqual({ to: "/recruitment" });
  expect(task("clearanceItem", { terminationId: "9" })).toMatchObject({ params: { terminationId: "9" } });
  expect(task("request")).toMatchObject({ params: { requestId: "7" } });
  expect(task("somethingNew")).toBe(undefined);
});
