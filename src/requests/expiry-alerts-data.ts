import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { ExpiryAlert, ExpiryAlertList } from "../contracts/expiry-alerts";
import type { ExpiryAlertListQuery } from "../contracts/expiry-alerts-bodies";
import { pageOf } from "../contracts/values";

export const expiryAlertsQueryKey = ["expiry-alerts"];

export const listExpiryAlerts = (filters: ExpiryAlertListQuery = {}) =>
  api.get(path`/expiry-alerts`, pageOf(ExpiryAlert), { query: { ...filters, limit: 100 } });

export const listMyExpiryAlerts = () => api.get(path`/me/expiry-alerts`, ExpiryAlertList);
