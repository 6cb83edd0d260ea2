import { queryOptions } from "@tanstack/react-query";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { TenantSettings } from "../contracts/company-settings";

export const getTenantSettings = () => api.get(path`/tenant/settings`, TenantSettings);
export const companySettingsQuery = queryOptions({ queryKey: ["company-settings"], queryFn: getTenantSettings });
