import { expect, test } from "vitest";
import type { WorkItem } from "../contracts/work-items";
import { isMineToAct, parseWorkItemSummary, workItemBucket } from "./work-items";

const item = (fields: Partial<WorkItem>) =>
  ({ category: "action", kind: "step", titleKey: "inbox.leave.decide", requestType: "leave", ...fields }) as WorkItem;

test.each<[string, Partial<WorkItem>]>([
  ["decide", {}],
  ["decide", { kind: "escalation", titleKey: "inbox.leave.escalated" }],
  ["todo", { titleKey: "inbox.leave.fulfil" }],
  ["todo", { titleKey: "inbox" }],
  ["info", { category: "info", requestType: "ticket" }],
  ["desk", { requestType: "ticket" }],
  ["decide", { kind: "task", requestType: null, sourceType: "internalAccessRequest" }],
  ["decide", { kind: "task", requestType: null, sourceType: "payrollRun", titleKey: "inbox.payrollRun.hr_review" }],
  ["todo", { kind: "task", requestType: null, sourceType: "payrollRun", titleKey: "inbox.payrollRun.approved" }],
])("%s: %j", (bucket, fields) => {
  expect(workItemBucket(item(fields))).toBe(bucket);
});

test("a ticket that somebody else has taken is not mine to act on, another task is", () => {
  expect(isMineToAct("desk", "them", "me")).toBe(false);
  expect(isMineToAct("desk", "me", "me")).toBe(true);
  expect(isMineToAct("todo", "them", "me")).toBe(true);
  expect(isMineToAct("info", null, "me")).toBe(false);
});

test("of a digest only what is whole is read", () => {
  const nothing = { refNo: null, subject: null, dates: null };
  expect(parseWorkItemSummary(null)).toEqual(nothing);
  expect(parseWorkItemSummary("text")).toEqual(nothing);
  expect(
    parseWorkItemSummary({ refNo: 7, subject: { nameEn: "Sami" }, line: { params: { from: "2026-01-01" } } }),
  ).toEqual(nothing);
  const params = { fromDate: "2026-01-01", to: "2026-01-03" };
  expect(parseWorkItemSummary({ refNo: "LV-1", subject: { nameAr: "سامي" }, line: { params } })).toEqual({
    refNo: "LV-1",
    subject: { nameAr: "سامي" },
    dates: { from: "2026-01-01", to: "2026-01-03" },
  });
});
