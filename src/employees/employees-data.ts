import { type QueryClient, queryOptions } from "@tanstack/react-query";
import * as v from "valibot";
import { ApiRequestError } from "../client/api/errors";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { employeesQueryKey } from "../client/kit/employee-search-data";
import { loadPrefs } from "../client/prefs/prefs";
import type { ReasonInput } from "../contracts/body";
import { Employee } from "../contracts/employees";
import type {
  ArchiveEmployee,
  CorrectHireDate,
  EmployeeCreateInput,
  EmployeeUpdateInput,
} from "../contracts/employees-bodies";
import { id as anId } from "../contracts/values";
import { orgChartQueryKey } from "./org-data";

/** The root of an employee's file: everything read of it lies under this key. */
export const employeeQueryKey = (id: string) => ["employee", id];

/** After a change that lists and the org chart show too: the file at once, those in the background. */
export const refreshEmployee = (id: string) => async (cache: QueryClient) => {
  await refreshEmployeeFile(id)(cache);
  await refreshEmployeeLists(cache);
};

/** In the background. After somebody was added they are all there is to read again. */
export async function refreshEmployeeLists(cache: QueryClient) {
  for (const queryKey of [employeesQueryKey, orgChartQueryKey]) void cache.invalidateQueries({ queryKey });
}

/** After a change that stays inside the file, such as a document. */
export const refreshEmployeeFile = (id: string) => (cache: QueryClient) =>
  cache.invalidateQueries({ queryKey: employeeQueryKey(id) });

export const getEmployee = async (id: string) =>
  v.is(anId, id) ? api.get(path`/employees/${id}`, Employee) : Promise.reject(await unknownEmployee());

/** What the server would say of an address that names nobody. */
async function unknownEmployee() {
  const { errorCatalogue } = await import("../contracts/error-catalogue");
  const { status, ...texts } = errorCatalogue.EMPLOYEE_NOT_FOUND;
  return new ApiRequestError(status, "EMPLOYEE_NOT_FOUND", texts[loadPrefs().language]);
}

export const employeeQuery = (id: string) =>
  queryOptions({ queryKey: employeeQueryKey(id), queryFn: () => getEmployee(id) });

export const createEmployee = (body: EmployeeCreateInput) => api.post(path`/employees`, Employee, { body });

export const updateEmployee = (id: string, body: EmployeeUpdateInput, version: number) =>
  api.patch(path`/employees/${id}`, Employee, { body, ifMatch: version });

export const archiveEmployee = (id: string, body: ArchiveEmployee, version: number) =>
  api.post(path`/employees/${id}/archive`, Employee, { body, ifMatch: version });

export const restoreEmployee = (id: string, body: ReasonInput, version: number) =>
  api.post(path`/employees/${id}/restore`, Employee, { body, ifMatch: version });

export const changeHireDate = (id: string, body: CorrectHireDate, version: number) =>
  api.post(path`/employees/${id}/hire-date`, Employee, { body, ifMatch: version });
