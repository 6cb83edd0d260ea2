import { queryOptions } from "@tanstack/react-query";
import * as v from "valibot";
import { id, names, pageOf, record } from "../../contracts/values";
import { path } from "../api/path";
import { api } from "../api/request";

const FoundEmployee = record({
  id,
  employeeCode: v.string(),
  ...names,
  userId: v.nullable(id),
  status: v.picklist(["active", "archived"]),
});

export type EmployeeFilters = {
  q?: string;
  branchId?: string;
  departmentId?: string;
  status?: "active" | "archived";
  limit?: number;
  cursor?: string | null;
};

/** The root of every list of employees. */
export const employeesQueryKey = ["employees"];

/** One page of the directory. */
export const listEmployees = (filters: EmployeeFilters = {}) =>
  api.get(path`/employees`, pageOf(FoundEmployee), { query: { ...filters, limit: filters.limit ?? 25 } });

/** The first active employees that match what was typed. */
export const employeePickQuery = (q: string) =>
  queryOptions({
    queryKey: [...employeesQueryKey, "pick", q],
    queryFn: () => listEmployees({ q, status: "active", limit: 20 }),
  });
