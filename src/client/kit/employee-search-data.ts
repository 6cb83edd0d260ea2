import { queryOptions } from "@tanstack/react-query";
import { Employee } from "../../contracts/employees";
import type { EmployeeListQuery } from "../../contracts/employees-bodies";
import { pageOf } from "../../contracts/values";
import { path } from "../api/path";
import { api } from "../api/request";

/** The root of every list of employees. */
export const employeesQueryKey = ["employees"];

/** One page of the directory. */
export const listEmployees = (filters: EmployeeListQuery = {}) =>
  api.get(path`/employees`, pageOf(Employee), { query: { ...filters, limit: filters.limit ?? "25" } });

/** The first active employees that match what was typed. */
export const employeePickQuery = (q: string) =>
  queryOptions({
    queryKey: [...employeesQueryKey, "pick", q],
    queryFn: () => listEmployees({ q, status: "active", limit: "20" }),
  });
