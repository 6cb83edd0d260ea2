import * as v from "valibot";
import { custodyConditions } from "./shared-lists";
import { code, id, instant, Money, nullableId, nullableInstant, nullableText, record, stored, whole } from "./values";

export const custodyTrackings = ["unique", "quantity"] as const;
export const custodyHolderStatuses = ["pending_ack", "held", "lost"] as const;
export const custodyLineStatuses = ["pending_ack", "held", "returned", "transferred", "lost", "settled"] as const;
export const custodyAckChannels = ["app", "paper"] as const;
export const custodySettlementKinds = ["deducted", "waived"] as const;
export const custodyDeductReasons = ["lost", "damaged", "not_returned", "other"] as const;
export const custodyWaiveReasons = ["normal_wear", "force_majeure", "management_decision", "other"] as const;

const custodyNames = { nameAr: v.string(), nameEn: nullableText };

export const CustodyCategory = record({
  ...stored,
  ...custodyNames,
  custodianUserId: nullableId, // manages the items of this category and no others
  archivedAt: nullableInstant,
});
export type CustodyCategory = v.InferOutput<typeof CustodyCategory>;

export const CustodyItem = record({
  ...stored,
  categoryId: id,
  ...custodyNames,
  tracking: code(custodyTrackings), // one piece with a serial number, or a stock of like pieces
  serialNumber: nullableText,
  quantityTotal: whole,
  quantityAvailable: whole,
  estimatedValue: v.nullish(Money),
  condition: code(custodyConditions),
  photoFileIds: v.array(id),
  holders: v.array(record({ assignmentId: id, employeeId: id, quantity: whole, status: code(custodyHolderStatuses) })),
  archivedAt: nullableInstant,
});
export type CustodyItem = v.InferOutput<typeof CustodyItem>;

/** An item in an employee's hands, from its issue to its return, transfer or settlement. */
export const CustodyAssignment = record({
  ...stored,
  itemId: id,
  item: record({
    categoryId: id,
    ...custodyNames,
    tracking: code(custodyTrackings),
    serialNumber: nullableText,
  }),
  employeeId: id,
  quantity: whole,
  status: code(custodyLineStatuses),
  issuedAt: instant,
  issuedBy: nullableId,
  conditionAtIssue: code(custodyConditions),
  acknowledgedAt: nullableInstant,
  acknowledgedVia: v.nullable(code(custodyAckChannels)),
  signedIssueFileId: nullableId,
  signedReturnFileId: nullableId,
  returnedAt: nullableInstant,
  returnedTo: nullableId,
  conditionAtReturn: v.nullable(code(custodyConditions)),
  returnConfirmedAt: nullableInstant, // by the employee
  transferredFromId: nullableId, // the colleague's assignment that this one continues
  settlement: v.nullable(code(custodySettlementKinds)),
  settlementAmount: v.nullish(Money),
  closedAt: nullableInstant,
});
export type CustodyAssignment = v.InferOutput<typeof CustodyAssignment>;
