import { growingQuery } from "../../client/api/pages";
import { employeesQueryKey, listEmployees } from "../../client/kit/employee-search-data";
import type { Employee } from "../../contracts/employees";

/** The empty text stands for all. */
export type Choices = { branchId: string; departmentId: string; status: Employee["status"] | "" };

/** The company's people, page by page. What is not chosen is not asked for. */
export function directoryQuery(q: string, { branchId, departmentId, status }: Choices) {
  const filters = {
    ...(q && { q }),
    ...(branchId && { branchId }),
    ...(departmentId && { departmentId }),
    ...(status && { status }),
  };
  return growingQuery([...employeesQueryKey, filters], (cursor) => listEmployees({ ...filters, cursor }));
}
