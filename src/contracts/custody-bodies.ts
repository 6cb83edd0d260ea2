import * as v from "valibot";
import {
  changeOf,
  decimalFromZero,
  flag,
  MoneyInput,
  optionalText,
  pageQuery,
  printQuery,
  ReasonInput,
  reasonFields,
  trimmed,
  unique,
  wholeFrom,
} from "./body";
import { custodySettlementKinds, custodyTrackings } from "./custody";
import { custodyConditions } from "./shared-lists";
import { currency, id, oneOf, record, wrong } from "./values";

const category = { nameAr: trimmed(200), nameEn: optionalText(200), custodianUserId: v.nullish(id) };
const quantity = wholeFrom(1, 100_000);
const condition = oneOf(custodyConditions);
const item = {
  categoryId: id,
  nameAr: trimmed(200),
  nameEn: optionalText(200),
  serialNumber: optionalText(100),
  quantityTotal: v.optional(quantity),
  estimatedValue: v.nullish(MoneyInput),
  condition,
  photoFileIds: v.optional(v.pipe(v.array(id, wrong("INVALID_VALUE")), v.maxLength(5, "INVALID_VALUE"), unique())),
};

export const CustodyCategoryBody = record(category);
export type CustodyCategoryBody = v.InferInput<typeof CustodyCategoryBody>;
export const CustodyCategoryPatch = changeOf(category);
export type CustodyCategoryPatch = v.InferInput<typeof CustodyCategoryPatch>;

export const CustodyItemBody = record({ ...item, tracking: oneOf(custodyTrackings) });
export type CustodyItemBody = v.InferInput<typeof CustodyItemBody>;
export const CustodyItemPatch = changeOf(item);
export type CustodyItemPatch = v.InferInput<typeof CustodyItemPatch>;

export const CustodyIssueBody = record({
  employeeId: id,
  quantity: v.optional(quantity, 1),
  condition,
  note: v.optional(trimmed(1000)),
});
export type CustodyIssueBody = v.InferInput<typeof CustodyIssueBody>;

/** What is sent to `/custody/assignments/<id>/<action>`. */
export const custodyActionBodies = {
  "acknowledge-paper": record({ signedFileId: id }),
  transfer: record({ toEmployeeId: id, ...reasonFields }),
  return: record({ condition, signedFileId: v.optional(id), ...reasonFields }),
  lost: ReasonInput,
  settle: record({
    kind: oneOf(custodySettlementKinds),
    // Of a deduction.
    amount: v.optional(decimalFromZero),
    currency: v.optional(currency),
    ...reasonFields,
  }),
};
export type CustodyActionBodies = {
  [Action in keyof typeof custodyActionBodies]: v.InferInput<(typeof custodyActionBodies)[Action]>;
};

const status = v.optional(oneOf(["open", "closed"]));
export const custodyListFilters = {
  categories: record({ ...pageQuery, includeArchived: v.optional(flag) }),
  items: record({
    ...pageQuery,
    categoryId: v.optional(id),
    condition: v.optional(condition),
    inUse: v.optional(flag),
    serialNumber: v.optional(trimmed(100)),
    includeArchived: v.optional(flag),
  }),
  assignments: record({ ...pageQuery, employeeId: v.optional(id), itemId: v.optional(id), status }),
  mine: record({ ...pageQuery, status }),
};
export const CustodyFormQuery = record(printQuery);
