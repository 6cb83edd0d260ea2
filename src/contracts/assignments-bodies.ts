import * as v from "valibot";
import { effective } from "./body";
import { id, record } from "./values";

export const placement = {
  branchId: id,
  departmentId: id,
  jobTitleId: id,
  managerEmployeeId: v.nullish(id),
  locationId: v.nullish(id),
  costCenterId: v.nullish(id),
};

export const CreateAssignment = record({ ...placement, ...effective });
export type CreateAssignment = v.InferInput<typeof CreateAssignment>;
