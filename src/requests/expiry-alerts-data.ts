import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import type { ReasonInput } from "../contracts/body";
import { ExpiryAlert, ExpiryAlertList } from "../contracts/expiry-alerts";
import type { ExpiryAlertListQuery } from "../contracts/expiry-alerts-bodies";
import { pageOf } from "../contracts/values";
import { inboxQueryKey } from "./counts-data";

export const expiryAlertsQueryKey = ["expiry-alerts"];

/** After an alert was closed: alerts at once, its task in the inbox in the background. */
export async function refreshExpiryAlerts(cache: QueryClient) {
  await cache.invalidateQueries({ queryKey: expiryAlertsQueryKey });
  void cache.invalidateQueries({ queryKey: inboxQueryKey });
}

export const listExpiryAlerts = (filters: ExpiryAlertListQuery = {}) =>
  api.get(path`/expiry-alerts`, pageOf(ExpiryAlert), { query: { ...filters, limit: 100 } });
export const getExpiryAlert = (id: string) => api.get(path`/expiry-alerts/${id}`, ExpiryAlert);
export const listMyExpiryAlerts = () => api.get(path`/me/expiry-alerts`, ExpiryAlertList);

export const resolveExpiryAlert = ({ id, version }: ExpiryAlert, body: ReasonInput) =>
  api.post(path`/expiry-alerts/${id}/resolve`, ExpiryAlert, { body, ifMatch: version });

/** The most urgent of them. */
export const expiryAlertsQuery = (status: ExpiryAlert["status"] | "", kind: ExpiryAlert["kind"] | "") =>
  queryOptions({
    queryKey: [...expiryAlertsQueryKey, "list", status, kind],
    queryFn: () => listExpiryAlerts({ ...(status && { status }), ...(kind && { kind }) }),
    select: ({ data }) => data,
  });
export const expiryAlertQuery = (id: string) =>
  queryOptions({ queryKey: [...expiryAlertsQueryKey, "one", id], queryFn: () => getExpiryAlert(id) });
