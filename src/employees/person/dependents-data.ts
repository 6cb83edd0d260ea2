import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { Dependant } from "../../contracts/dependants";
import type { ChangeDependant, CreateDependant } from "../../contracts/dependants-bodies";
import { employeeQueryKey } from "../employees-data";

export const listDependents = (employeeId: string) =>
  fetchAllPages(path`/employees/${employeeId}/dependents`, Dependant);
export const dependentsQuery = (employeeId: string) =>
  queryOptions({
    queryKey: [...employeeQueryKey(employeeId), "dependents"],
    queryFn: () => listDependents(employeeId),
  });

export const addDependent = (employeeId: string, body: CreateDependant) =>
  api.post(path`/employees/${employeeId}/dependents`, Dependant, { body });

export const updateDependent = (id: string, body: ChangeDependant, version: number) =>
  api.patch(path`/dependents/${id}`, Dependant, { body, ifMatch: version });

export const removeDependent = ({ id, version }: Dependant) =>
  api.post(path`/dependents/${id}/remove`, Dependant, { body: {}, ifMatch: version });
