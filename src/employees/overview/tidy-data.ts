import { queryOptions } from "@tanstack/react-query";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { TidyDismissal, TidyItemList } from "../../contracts/tidy";
import type { DismissTidyItem } from "../../contracts/tidy-bodies";
import { employeeQueryKey } from "../employees-data";

/** What the server finds missing or late in a file. */
export const getTidyItems = (employeeId: string) => api.get(path`/employees/${employeeId}/tidy`, TidyItemList);
export const tidyQuery = (employeeId: string) =>
  queryOptions({ queryKey: [...employeeQueryKey(employeeId), "tidy"], queryFn: () => getTidyItems(employeeId) });

export const dismissTidyItem = (body: DismissTidyItem) => api.post(path`/tidy-dismissals`, TidyDismissal, { body });

export const restoreTidyDismissal = (id: string, version: number) =>
  api.post(path`/tidy-dismissals/${id}/restore`, TidyDismissal, { body: {}, ifMatch: version });
