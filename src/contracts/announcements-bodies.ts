import * as v from "valibot";
import { announcementAudienceLists, announcementImportances, announcementStatuses } from "./announcements";
import { boolean, changeOf, flag, listFrom, optionalText, pageQuery, rule, trimmed } from "./body";
import { day, id, instant, oneOf, record, wrong } from "./values";

const announcement = {
  titleAr: optionalText(150),
  titleEn: optionalText(150),
  bodyAr: trimmed(5000),
  bodyEn: optionalText(5000),
  attachmentFileIds: listFrom(0, 3, id),
  importance: oneOf(announcementImportances),
  requiresAck: boolean,
  audience: v.variant(
    "kind",
    [
      record({ kind: v.literal("company") }),
      record({ kind: v.picklist(announcementAudienceLists), ids: listFrom(1, 1000, id) }),
    ],
    wrong("INVALID_VALUE"),
  ),
  publishAt: v.nullish(instant),
  expiresOn: v.nullish(day),
};

export const CreateAnnouncement = v.pipe(
  record({
    ...announcement,
    attachmentFileIds: v.optional(announcement.attachmentFileIds, []),
    importance: v.optional(announcement.importance, "normal"),
    requiresAck: v.optional(announcement.requiresAck, false),
  }),
  rule("titleAr", "REQUIRED", ({ titleAr, titleEn }) => titleAr != null || titleEn != null),
);
export type CreateAnnouncement = v.InferInput<typeof CreateAnnouncement>;
export const ChangeAnnouncement = changeOf(announcement);
export type ChangeAnnouncement = v.InferInput<typeof ChangeAnnouncement>;

export const AnnouncementListQuery = record({ ...pageQuery, status: v.optional(oneOf(announcementStatuses)) });
export type AnnouncementListQuery = v.InferInput<typeof AnnouncementListQuery>;
export const ReadReceiptQuery = record({
  ...pageQuery,
  state: v.optional(oneOf(["unread", "read", "acknowledged"])),
});
export type ReadReceiptQuery = v.InferInput<typeof ReadReceiptQuery>;
export const MyAnnouncementQuery = record({ includeExpired: v.optional(flag, "false") });
export type MyAnnouncementQuery = v.InferInput<typeof MyAnnouncementQuery>;
