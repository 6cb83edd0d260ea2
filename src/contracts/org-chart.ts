import * as v from "valibot";
import { day, id, names, nullableId, record } from "./values";

const named = { id, ...names };

/** The company's structure on one day, in one answer. Every area takes the names of people and units from it. */
export const OrgChartSnapshot = record({
  asOf: day,
  legalEntities: v.array(record(named)),
  branches: v.array(record({ ...named, legalEntityId: id })),
  departments: v.array(record({ ...named, parentId: nullableId, branchId: nullableId, headEmployeeId: nullableId })),
  jobTitles: v.array(record(named)),
  people: v.array(
    record({
      employeeId: id,
      ...names,
      jobTitleId: id,
      departmentId: id,
      managerEmployeeId: nullableId,
      photoFileId: nullableId,
    }),
  ),
});
export type OrgChartSnapshot = v.InferOutput<typeof OrgChartSnapshot>;
