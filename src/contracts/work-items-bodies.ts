import * as v from "valibot";
import { flag, pageQuery } from "./body";
import { requestType } from "./request-types";
import { notificationCategories } from "./shared-lists";
import { oneOf, record } from "./values";
import { workItemKinds, workItemStatuses } from "./work-items";

export const WorkItemListQuery = record({
  ...pageQuery,
  status: v.optional(oneOf(workItemStatuses)),
  category: v.optional(oneOf(notificationCategories)),
  kind: v.optional(oneOf(workItemKinds)),
  requestType: v.optional(requestType),
  overdue: v.optional(flag),
  claimed: v.optional(oneOf(["mine", "none"])),
  groupBy: v.optional(oneOf(["requestType"])),
});
export type WorkItemListQuery = v.InferInput<typeof WorkItemListQuery>;
