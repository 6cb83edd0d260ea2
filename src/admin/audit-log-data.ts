import { growingQuery } from "../client/api/pages";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { AuditEntry } from "../contracts/audit-log";
import type { AuditLogQuery } from "../contracts/audit-log-bodies";
import { pageOf } from "../contracts/values";
import { adminKeys } from "./admin-data";

type Filters = Omit<AuditLogQuery, "cursor" | "limit">;

export const listAuditLog = (filters: Filters, cursor?: string) =>
  api.get(path`/audit-log`, pageOf(AuditEntry), { query: { ...filters, cursor, limit: 50 } });

export const auditLogQuery = (filters: Filters) =>
  growingQuery([...adminKeys, "audit", filters], (cursor) => listAuditLog(filters, cursor));
