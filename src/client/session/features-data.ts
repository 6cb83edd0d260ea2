import { queryOptions, useQuery } from "@tanstack/react-query";
import { FeatureFlags } from "../../contracts/features";
import { path } from "../api/path";
import { api } from "../api/request";

const featuresQuery = queryOptions({
  queryKey: ["tenant", "features"],
  queryFn: () => api.get(path`/tenant/features`, FeatureFlags),
  staleTime: 300_000,
});

/** Only a company that has them switched off goes without: while nobody knows, they are offered. */
export function useBiometricDevicesEnabled(enabled = true) {
  const { data } = useQuery({ ...featuresQuery, enabled });
  return data?.biometricDevices !== false;
}
