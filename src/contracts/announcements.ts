import * as v from "valibot";
import {
  bothNames,
  code,
  id,
  listOf,
  nullableDay,
  nullableId,
  nullableInstant,
  nullableText,
  pageOf,
  record,
  stored,
  whole,
} from "./values";

export const announcementStatuses = [
  "draft",
  "pending_approval",
  "scheduled",
  "published",
  "expired",
  "withdrawn",
] as const;
export const announcementImportances = ["normal", "important"] as const;
export const announcementAudienceLists = ["branches", "departments", "jobTitles", "employees"] as const;

/** The whole company, or those on a list. */
export const AnnouncementAudience = v.variant("kind", [
  record({ kind: v.literal("company") }),
  record({ kind: v.picklist(announcementAudienceLists), ids: v.array(id) }),
]);
export type AnnouncementAudience = v.InferOutput<typeof AnnouncementAudience>;

const content = {
  titleAr: nullableText,
  titleEn: nullableText,
  bodyAr: nullableText,
  bodyEn: nullableText,
  attachmentFileIds: v.array(id),
  importance: code(announcementImportances),
  requiresAck: v.boolean(), // readers confirm that they have read and understood it
  publishedAt: nullableInstant,
  expiresOn: nullableDay,
};

/** As those who write it see it. */
export const Announcement = record({
  ...stored,
  ...content,
  audience: AnnouncementAudience,
  status: code(announcementStatuses),
  publishAt: nullableInstant, // when a scheduled one comes out
  requestId: nullableId, // the request for its approval
  publishedBy: nullableId,
  withdrawnAt: nullableInstant,
  lastRemindedAt: nullableInstant,
  createdBy: nullableId,
});
export type Announcement = v.InferOutput<typeof Announcement>;

/** As its reader sees it. */
export const MyAnnouncement = record({ id, ...content, readAt: nullableInstant, acknowledgedAt: nullableInstant });
export type MyAnnouncement = v.InferOutput<typeof MyAnnouncement>;
export const MyAnnouncementList = listOf(MyAnnouncement);

export const ReadReceipt = record({
  id,
  userId: id,
  employeeId: nullableId,
  ...bothNames,
  departmentId: nullableId,
  readAt: nullableInstant,
  acknowledgedAt: nullableInstant,
});
export type ReadReceipt = v.InferOutput<typeof ReadReceipt>;
/** The counts are those of the whole audience. */
export const ReadReceipts = record({
  ...pageOf(ReadReceipt).entries,
  counts: record({ total: whole, read: whole, acknowledged: whole }),
});
export type ReadReceipts = v.InferOutput<typeof ReadReceipts>;
