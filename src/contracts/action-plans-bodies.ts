import * as v from "valibot";
import { listFrom, rawText, wholeFrom } from "./body";
import { reminderKinds } from "./recipes";
import { day, id, locale, month, oneOf, record, timeOfDay } from "./values";

/** What each recipe may be told. */
export const recipeArgs = {
  payrollReadiness: record({ legalEntityId: v.optional(id), month: v.optional(month) }),
  probationThisMonth: record({}),
  remindMissing: record({ kinds: v.optional(listFrom(1, reminderKinds.length, oneOf(reminderKinds))) }),
};

export const PreviewRecipe = record({ args: v.optional(v.record(v.string(), v.unknown()), {}) });
export type PreviewRecipe = v.InferInput<typeof PreviewRecipe>;

export const ConfirmActionPlan = record({ stepKeys: v.optional(listFrom(0, 100, rawText(80))) });
export type ConfirmActionPlan = v.InferInput<typeof ConfirmActionPlan>;

const run = record({ legalEntityId: id, month });

/** The `input` of a plan's step, by its `titleKey`. */
export const planStepInputs = {
  payrollRunCreate: run,
  payrollRunCalculate: run,
  reminder: record({
    reminderKind: oneOf(reminderKinds),
    recipientUserId: id,
    employeeIds: listFrom(0, 500, id),
    count: wholeFrom(1, 10_000),
  }),
  announcementReminder: record({ announcementId: id }),
  leaveRequest: record({
    leaveTypeId: id,
    startDate: day,
    endDate: day,
    startTime: v.nullish(timeOfDay),
    endTime: v.nullish(timeOfDay),
  }),
  letterRequest: record({ type: oneOf(["letter"]), data: record({ letterTypeId: id, language: locale }) }),
};
