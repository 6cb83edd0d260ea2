import type * as v from "valibot";
import { CustodyCategory, CustodyItem, custodyHolderStatuses } from "../../src/contracts/custody";
import {
  CustodyCategoryBody,
  CustodyCategoryPatch,
  CustodyItemBody,
  CustodyItemPatch,
  custodyListFilters,
} from "../../src/contracts/custody-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { catalogueRoutes } from "../core/catalogue";
import { money } from "../core/money";
import { takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import type { StoredItem, StoredLine } from "./papers";

export const isKeptBy = (userId: string) => (category: CustodyCategory) =>
  category.custodianUserId === userId && !category.archivedAt;

/** The custodian of the thing's category, and whoever manages all custody: of the employee, if one is concerned. */
export const keepsItem = (
  { custodyCategories }: Ground,
  asker: Asker,
  { categoryId }: { categoryId: string },
  employeeId?: string,
) =>
  custodyCategories.get(categoryId).custodianUserId === asker.user.id ||
  (employeeId ? asker.may("custody.manage", employeeId) : asker.has("custody.manage"));

const readsCatalogue = ({ custodyCategories }: Ground, asker: Asker) =>
  asker.has("custody.manage") ||
  asker.permissions.some(({ permission, scopes }) => permission === "custody.read" && scopes.includes("all")) ||
  custodyCategories.find(isKeptBy(asker.user.id)) !== undefined;

type Holder = CustodyItem["holders"][number];

/** Still out: what is lost counts until it is settled. */
export const isOpen = (line: StoredLine): line is StoredLine & Pick<Holder, "status"> =>
  (custodyHolderStatuses as readonly string[]).includes(line.status);

export const holdersOf = ({ custodyLines }: Ground, itemId: string): Holder[] =>
  custodyLines.all().flatMap((line) => {
    if (line.itemId !== itemId || !isOpen(line)) return [];
    const { id, employeeId, quantity, status } = line;
    return [{ assignmentId: id, employeeId, quantity, status }];
  });

export const piecesLeft = (company: Ground, { id, quantityTotal }: StoredItem) =>
  holdersOf(company, id).reduce((left, { quantity }) => left - quantity, quantityTotal);

function itemFor(company: Ground, asker: Asker, { estimatedValue, ...item }: StoredItem): CustodyItem {
  return {
    ...item,
    ...(asker.has("custody.manage") && { estimatedValue }),
    quantityAvailable: piecesLeft(company, item),
    holders: holdersOf(company, item.id),
  };
}

type ItemChange = Partial<v.InferOutput<typeof CustodyItemBody>>;

/** What a body changes of a thing that the asker keeps, and will keep. */
function changesOf(company: Ground, asker: Asker, body: ItemChange, before?: StoredItem): Partial<StoredItem> {
  const { custodyCategories, custodyItems } = company;
  const { categoryId, serialNumber, estimatedValue, quantityTotal, ...rest } = body;
  if (categoryId) {
    if (custodyCategories.peek(categoryId)?.archivedAt !== null) throw wrongField("categoryId", "INVALID_VALUE");
    if (!keepsItem(company, asker, { categoryId })) throw new Refusal("FORBIDDEN");
  }
  if (serialNumber && custodyItems.find((item) => item.serialNumber === serialNumber && item.id !== before?.id))
    throw new Refusal("CUSTODY_SERIAL_TAKEN");
  if (estimatedValue && !/[1-9]/.test(estimatedValue.amount)) throw wrongField("estimatedValue.amount", "TOO_SMALL");
  const isUnique = (before?.tracking ?? body.tracking) === "unique";
  if (isUnique && quantityTotal !== undefined && quantityTotal !== 1)
    throw wrongField("quantityTotal", "INVALID_VALUE");
  if (before && quantityTotal !== undefined && quantityTotal < before.quantityTotal - piecesLeft(company, before))
    throw new Refusal("CUSTODY_QUANTITY_EXCEEDED");
  return {
    ...rest,
    ...(categoryId && { categoryId }),
    ...(serialNumber !== undefined && { serialNumber }),
    ...(quantityTotal !== undefined && { quantityTotal }),
    ...(estimatedValue !== undefined && {
      estimatedValue: estimatedValue && money(estimatedValue.amount, estimatedValue.currency),
    }),
  };
}

export function createItem(company: Ground, asker: Asker, body: v.InferOutput<typeof CustodyItemBody>) {
  const { custodyItems, files, audit } = company;
  const { tracking, condition, nameAr, categoryId } = body;
  const blank = { nameEn: null, serialNumber: null, quantityTotal: 1, estimatedValue: null, photoFileIds: [] };
  const changes = changesOf(company, asker, body);
  return audit("custody.item.created", {
    by: asker,
    entityType: "custodyItem",
    change: () => {
      const item = custodyItems.add({
        ...blank,
        ...{ tracking, condition, nameAr, categoryId },
        ...changes,
        archivedAt: null,
      });
      files.attach(item.photoFileIds, "custody_photo", item.id, asker.user.id);
      return item;
    },
  });
}

export function custodyRoutes(route: Route, company: Ground) {
  const { custodyCategories, custodyItems, users, files, audit, clock } = company;

  files.letRead("custody_photo", (asker) => readsCatalogue(company, asker));

  catalogueRoutes(route, company, {
    path: "/custody/categories",
    table: custodyCategories,
    record: CustodyCategory,
    query: custodyListFilters.categories,
    create: CustodyCategoryBody,
    change: CustodyCategoryPatch,
    blank: { nameEn: null, custodianUserId: null },
    read: (asker) => readsCatalogue(company, asker),
    manage: "custody.manage",
    action: "custody.category",
    entityType: "custodyCategory",
    check: ({ custodianUserId }) => {
      if (custodianUserId && users.peek(custodianUserId)?.status !== "active")
        throw wrongField("custodianUserId", "INVALID_VALUE");
    },
  });

  route("GET /custody/items", {
    query: custodyListFilters.items,
    answer: pageOf(CustodyItem),
    handle: ({ asker, query: { includeArchived, inUse, categoryId, condition, serialNumber, ...page } }) => {
      if (!readsCatalogue(company, asker)) throw new Refusal("FORBIDDEN");
      const found = custodyItems.where(
        (item) =>
          (includeArchived || !item.archivedAt) &&
          (!categoryId || item.categoryId === categoryId) &&
          (!condition || item.condition === condition) &&
          (!serialNumber || item.serialNumber === serialNumber) &&
          (inUse === undefined || inUse === holdersOf(company, item.id).length > 0),
      );
      const { data, nextCursor } = takePage(found, page);
      return { data: data.map((item) => itemFor(company, asker, item)), nextCursor };
    },
  });

  route("POST /custody/items", {
    body: CustodyItemBody,
    answer: CustodyItem,
    handle: ({ asker, body }) => itemFor(company, asker, createItem(company, asker, body)),
  });

  route("PATCH /custody/items/:id", {
    body: CustodyItemPatch,
    answer: CustodyItem,
    handle: ({ asker, params, body, ifMatch }) => {
      const before = expectItem(company, asker, params.id, ifMatch);
      const changes = changesOf(company, asker, body, before);
      const change = () => {
        files.attach(addedPhotos(before, body.photoFileIds), "custody_photo", before.id, asker.user.id);
        return custodyItems.set(before.id, changes);
      };
      const item = audit("custody.item.updated", { by: asker, entityType: "custodyItem", before, change });
      return itemFor(company, asker, item);
    },
  });

  route("POST /custody/items/:id/archive", {
    answer: CustodyItem,
    handle: ({ asker, params, ifMatch }) => {
      const before = expectItem(company, asker, params.id, ifMatch);
      if (holdersOf(company, before.id).length) throw new Refusal("CUSTODY_ITEM_IN_USE");
      const change = () => custodyItems.set(before.id, { archivedAt: clock.now() });
      const item = audit("custody.item.archived", { by: asker, entityType: "custodyItem", before, change });
      return itemFor(company, asker, item);
    },
  });
}

const addedPhotos = (before: StoredItem, photoFileIds: string[] = []) =>
  photoFileIds.filter((id) => !before.photoFileIds.includes(id));

/** A thing in the catalogue that the asker keeps, in the version that they know. */
export function expectItem(company: Ground, asker: Asker, id: string, version: number) {
  if (!keepsItem(company, asker, company.custodyItems.get(id))) throw new Refusal("FORBIDDEN");
  const item = company.custodyItems.expect(id, version);
  if (item.archivedAt) throw new Refusal("CONFLICT");
  return item;
}
