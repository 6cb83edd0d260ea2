import { queryOptions, useQuery } from "@tanstack/react-query";
import { TenantPublicInfo } from "../../contracts/company";
import { path } from "../api/path";
import { api } from "../api/request";

export const getTenant = () => api.get(path`/tenant`, TenantPublicInfo);
export const tenantQuery = queryOptions({ queryKey: ["tenant"], queryFn: getTenant });

export function useIsCloudTenant(enabled = true) {
  const { data } = useQuery({ ...tenantQuery, enabled });
  return enabled && data?.mode === "cloud";
}

export function useIsOnPremTenant(enabled = true) {
  const { data } = useQuery({ ...tenantQuery, enabled, staleTime: 300_000 });
  return enabled && data?.mode === "onprem";
}
