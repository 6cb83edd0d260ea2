import type * as v from "valibot";
import { datedRow, id, nullableId, record } from "./values";

/** An employee's place in the company from a day on. */
export const Assignment = record({
  ...datedRow,
  branchId: id,
  departmentId: id,
  jobTitleId: id,
  managerEmployeeId: nullableId,
  locationId: nullableId,
  costCenterId: nullableId,
});
export type Assignment = v.InferOutput<typeof Assignment>;
