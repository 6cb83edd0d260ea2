import { type QueryClient, queryOptions, useQuery } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { useLocalizedName } from "../../client/prefs/format";
import { meQuery } from "../../client/session/session-data";
import { CustodyAssignment, CustodyCategory, CustodyItem } from "../../contracts/custody";
import type {
  CustodyActionBodies,
  CustodyCategoryBody,
  CustodyCategoryPatch,
  CustodyIssueBody,
  CustodyItemBody,
  CustodyItemPatch,
} from "../../contracts/custody-bodies";
import type { Me } from "../../contracts/me";
import { managesCustodyOf, readsCustodyCatalogue } from "../access";
import { employeeQueryKey } from "../employees-data";

export const custodyKey = ["custody"];
export const myCustodyKey = ["me", "custody"];

/** After an item changes hands: the file on screen at once, the catalogue in the background. */
export async function refreshCustody(cache: QueryClient) {
  await cache.invalidateQueries({ queryKey: ["employee"] }); // the colleague's too, if it was passed on
  for (const queryKey of [custodyKey, myCustodyKey]) void cache.invalidateQueries({ queryKey });
}

export const listCustodyCategories = () => fetchAllPages(path`/custody/categories`, CustodyCategory);
export const custodyCategoriesQuery = queryOptions({
  queryKey: [...custodyKey, "categories"],
  queryFn: listCustodyCategories,
  staleTime: 300_000,
});

/** The categories, asked for only by who may read the catalogue. */
export const useCustodyCategories = (me: Me | null) =>
  useQuery({ ...custodyCategoriesQuery, enabled: readsCustodyCatalogue(me) });

/** Names a category by its id. A page has read them for all its parts. */
export function useCustodyCategoryName() {
  const nameOf = useLocalizedName();
  const { data: categories } = useQuery({ ...custodyCategoriesQuery, enabled: false });
  return (id: string) => nameOf(categories?.find((category) => category.id === id) ?? {});
}

export const managedCategories = (me: Me | null, categories: CustodyCategory[]) =>
  categories.filter(({ id }) => managesCustodyOf(me, id));

/** The user may have become a category's custodian, or be it no longer. */
export async function refreshCustodyCategories(cache: QueryClient) {
  void cache.invalidateQueries({ queryKey: meQuery.queryKey });
  await cache.invalidateQueries({ queryKey: custodyKey });
}

export const createCustodyCategory = (body: CustodyCategoryBody) =>
  api.post(path`/custody/categories`, CustodyCategory, { body });

export const updateCustodyCategory = ({ id, version }: CustodyCategory, body: CustodyCategoryPatch) =>
  api.patch(path`/custody/categories/${id}`, CustodyCategory, { body, ifMatch: version });

export const archiveCustodyCategory = ({ id, version }: CustodyCategory) =>
  api.post(path`/custody/categories/${id}/archive`, CustodyCategory, { body: {}, ifMatch: version });

export const listCustodyItems = () => fetchAllPages(path`/custody/items`, CustodyItem);
export const custodyItemsQuery = queryOptions({ queryKey: [...custodyKey, "items"], queryFn: listCustodyItems });

/** In the catalogue, whose row shows at once what became of the item. */
export const refreshCustodyItems = (cache: QueryClient) =>
  cache.invalidateQueries({ queryKey: custodyItemsQuery.queryKey });

export const createCustodyItem = (body: CustodyItemBody) => api.post(path`/custody/items`, CustodyItem, { body });

export const updateCustodyItem = ({ id, version }: CustodyItem, body: CustodyItemPatch) =>
  api.patch(path`/custody/items/${id}`, CustodyItem, { body, ifMatch: version });

export const archiveCustodyItem = ({ id, version }: CustodyItem) =>
  api.post(path`/custody/items/${id}/archive`, CustodyItem, { body: {}, ifMatch: version });

/** Hands an item to an employee, which opens a line. */
export const issueCustodyItem = ({ id, version }: CustodyItem, body: CustodyIssueBody) =>
  api.post(path`/custody/items/${id}/issue`, CustodyAssignment, { body, ifMatch: version });

/** The lines of one employee: what they hold, or what they held before. */
export const listCustodyAssignments = (employeeId: string, status: "open" | "closed") =>
  fetchAllPages(path`/custody/assignments`, CustodyAssignment, { employeeId, status });
export const custodyLinesQuery = (employeeId: string, status: "open" | "closed") =>
  queryOptions({
    queryKey: [...employeeQueryKey(employeeId), "custody", status],
    queryFn: () => listCustodyAssignments(employeeId, status),
  });

const act =
  <Action extends keyof CustodyActionBodies>(action: Action) =>
  ({ id, version }: CustodyAssignment, body: CustodyActionBodies[Action]) =>
    api.post(path`/custody/assignments/${id}/${action}`, CustodyAssignment, { body, ifMatch: version });

/** With the scan of the issue form that the employee has signed. */
export const acknowledgeCustodyOnPaper = act("acknowledge-paper");
/** Answers the receiver's new line. */
export const transferCustody = act("transfer");
export const returnCustody = act("return");
export const reportCustodyLost = act("lost");
export const settleCustody = act("settle");

export const listMyCustody = () => fetchAllPages(path`/me/custody`, CustodyAssignment);
export const myCustodyQuery = queryOptions({ queryKey: myCustodyKey, queryFn: listMyCustody });

export const actOnMyCustody = ({ id, version }: CustodyAssignment, action: "acknowledge" | "confirm-return") =>
  api.post(path`/me/custody/${id}/${action}`, CustodyAssignment, { body: {}, ifMatch: version });
