import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { TenantSettings } from "../../contracts/company-settings";
import type { ChangeTenantSettings } from "../../contracts/company-settings-bodies";

export const getTenantSettings = () => api.get(path`/tenant/settings`, TenantSettings);
export const companySettingsQuery = queryOptions({ queryKey: ["company-settings"], queryFn: getTenantSettings });

export const updateTenantSettings = (body: ChangeTenantSettings, version: number) =>
  api.patch(path`/tenant/settings`, TenantSettings, { body, ifMatch: version });

/** After a conflict. */
export const readSettingsAgain = (cache: QueryClient) =>
  cache.invalidateQueries({ queryKey: companySettingsQuery.queryKey });
