import { queryOptions } from "@tanstack/react-query";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { Employee, MyJobDescriptionState } from "../../contracts/employees";

/** The user's own record, as far as employees may read it. */
export const getMyProfile = () => api.get(path`/me/profile`, Employee);
export const myProfileQuery = queryOptions({ queryKey: ["me", "file"], queryFn: getMyProfile });

export const getMyJobDescription = () => api.get(path`/me/job-description`, MyJobDescriptionState);
export const myJobDescriptionQuery = queryOptions({
  queryKey: ["me", "job-description"],
  queryFn: getMyJobDescription,
});

export const acknowledgeMyJobDescription = () =>
  api.post(path`/me/job-description/acknowledge`, MyJobDescriptionState, { body: {} });
