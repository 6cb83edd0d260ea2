import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { Assignment } from "../../contracts/assignments";
import type { CreateAssignment } from "../../contracts/assignments-bodies";
import type { ReasonInput } from "../../contracts/body";
import { employeeQueryKey } from "../employees-data";

export const listAssignments = (employeeId: string) =>
  fetchAllPages(path`/employees/${employeeId}/assignments`, Assignment);
export const assignmentsQuery = (employeeId: string) =>
  queryOptions({
    queryKey: [...employeeQueryKey(employeeId), "assignments"],
    queryFn: () => listAssignments(employeeId),
  });

export const addAssignment = (employeeId: string, body: CreateAssignment) =>
  api.post(path`/employees/${employeeId}/assignments`, Assignment, { body });

export const voidAssignment = (id: string, body: ReasonInput) =>
  api.post(path`/assignments/${id}/void`, Assignment, { body });
