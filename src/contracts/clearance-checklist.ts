import * as v from "valibot";
import { listFrom, ownCode, shortNames, trimmed } from "./body";
import { record, wrong } from "./values";

const ClearanceChecklistItem = record({
  code: ownCode,
  ...shortNames,
  assignee: v.variant(
    "kind",
    [
      record({ kind: v.literal("subject_manager") }),
      record({
        kind: v.literal("queue"),
        queueCode: trimmed(40),
      }),
      record({
        kind: v.literal("permission_holders"),
        permissions: listFrom(1, Number.POSITIVE_INFINITY, v.pipe(v.string(), v.minLength(1))),
      }),
    ],
    wrong("INVALID_VALUE"),
  ),
});

/** Who signs that a leaver has nothing left to hand over: a setting of the company. */
export const ClearanceChecklist = v.pipe(
  listFrom(0, 20, ClearanceChecklistItem),
  v.check((items) => new Set(items.map(({ code }) => code)).size === items.length, "INVALID_VALUE"),
);
export type ClearanceChecklist = v.InferOutput<typeof ClearanceChecklist>;

export const defaultClearanceChecklist: ClearanceChecklist = [
  {
    code: "manager_handover",
    nameAr: "تسليم الشغل للمدير",
    nameEn: "Handover to the manager",
    assignee: { kind: "subject_manager" },
  },
  {
    code: "hr",
    nameAr: "الموارد البشرية (الملف، البطاقة، المفاتيح)",
    nameEn: "HR (file, badge, keys)",
    assignee: { kind: "queue", queueCode: "hr_desk" },
  },
  {
    code: "finance",
    nameAr: "المالية (ذمم خارج السلف والعهدة)",
    nameEn: "Finance (dues besides advances and custody)",
    assignee: { kind: "queue", queueCode: "finance" },
  },
];
