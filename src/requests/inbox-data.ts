import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { pageOf } from "../contracts/values";
import { WorkItem } from "../contracts/work-items";
import type { WorkItemListQuery } from "../contracts/work-items-bodies";

export const listWorkItems = (query: Partial<WorkItemListQuery> = {}) =>
  api.get(path`/me/work-items`, pageOf(WorkItem), { query: { status: "open", limit: 50, ...query } });
