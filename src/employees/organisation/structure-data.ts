import { type QueryClient, queryOptions } from "@tanstack/react-query";
import type * as v from "valibot";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { Branch, CostCenter, Department, JobTitle, LegalEntity, Location } from "../../contracts/organisation";
import type { OrgKind } from "../access";
import { orgChartQueryKey } from "../org-data";

const records = {
  "legal-entities": LegalEntity,
  branches: Branch,
  departments: Department,
  "job-titles": JobTitle,
  "cost-centers": CostCenter,
  locations: Location,
};
export type OrgItem<Kind extends OrgKind = OrgKind> = v.InferOutput<(typeof records)[Kind]>;
type Versioned = Pick<OrgItem, "id" | "version">;

/** What a form sends of an item: null empties a field. */
export type OrgItemBody = Record<string, string | null>;

export const listCatalog = <Kind extends OrgKind>(kind: Kind) => fetchAllPages(path`/${kind}`, records[kind]);

export const createCatalogItem = (kind: OrgKind, body: OrgItemBody): Promise<OrgItem> =>
  api.post(path`/${kind}`, records[kind], { body });

export const updateCatalogItem = (kind: OrgKind, { id, version }: Versioned, body: OrgItemBody): Promise<OrgItem> =>
  api.patch(path`/${kind}/${id}`, records[kind], { body, ifMatch: version });

export const archiveCatalogItem = (kind: OrgKind, { id, version }: Versioned): Promise<OrgItem> =>
  api.post(path`/${kind}/${id}/archive`, records[kind], { ifMatch: version });

export const orgListKey = (kind: OrgKind) => ["org", kind];

export const orgListQuery = <Kind extends OrgKind>(kind: Kind) =>
  queryOptions({ queryKey: orgListKey(kind), queryFn: () => listCatalog(kind), select: withoutArchived });

const withoutArchived = <Item extends { archivedAt: string | null }>(items: Item[]) =>
  items.filter(({ archivedAt }) => archivedAt === null);

/** After a change of one kind: its list at once, the org chart in the background. */
export const refreshOrgKind = (kind: OrgKind) => async (cache: QueryClient) => {
  await cache.invalidateQueries({ queryKey: orgListKey(kind) });
  void cache.invalidateQueries({ queryKey: orgChartQueryKey });
};
