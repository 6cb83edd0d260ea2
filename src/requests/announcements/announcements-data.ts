import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { pageRows } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { Announcement, MyAnnouncement, MyAnnouncementList, ReadReceipts } from "../../contracts/announcements";
import type { CreateAnnouncement, ReadReceiptQuery } from "../../contracts/announcements-bodies";
import type { ReasonInput } from "../../contracts/body";
import { pageOf } from "../../contracts/values";
import { refreshNotifications } from "../notifications-data";

export const announcementsQueryKey = ["announcements"];

export const refreshAnnouncements = (cache: QueryClient) =>
  cache.invalidateQueries({ queryKey: announcementsQueryKey });

export const listAnnouncements = (status?: Announcement["status"], cursor?: string) =>
  api.get(path`/announcements`, pageOf(Announcement), { query: { status, cursor, limit: 50 } });
export const fetchAnnouncement = (id: string) => api.get(path`/announcements/${id}`, Announcement);
export const createAnnouncement = (body: CreateAnnouncement) => api.post(path`/announcements`, Announcement, { body });

export const actOnAnnouncement = (id: string, move: "publish" | "submit" | "remind") =>
  api.post(path`/announcements/${id}/${move}`, Announcement, { body: {} });
export const withdrawAnnouncement = (id: string, body: ReasonInput) =>
  api.post(path`/announcements/${id}/withdraw`, Announcement, { body });

export type ReceiptState = NonNullable<ReadReceiptQuery["state"]>;
export const listAnnouncementReceipts = (id: string, state: ReceiptState) =>
  api.get(path`/announcements/${id}/receipts`, ReadReceipts, { query: { state, limit: 100 } });

export const listMyAnnouncements = (includeExpired = false) =>
  api.get(path`/me/announcements`, MyAnnouncementList, { query: includeExpired ? { includeExpired: "true" } : {} });
export const fetchMyAnnouncement = (id: string) => api.get(path`/me/announcements/${id}`, MyAnnouncement);
export const actOnMyAnnouncement = (id: string, move: "read" | "acknowledge") =>
  api.post(path`/me/announcements/${id}/${move}`, MyAnnouncement, { body: {} });

/** The newest of them: search looks through these. */
export const announcementsQuery = (status: Announcement["status"] | "") =>
  queryOptions({
    queryKey: [...announcementsQueryKey, "list", status],
    queryFn: () => listAnnouncements(status || undefined),
    select: pageRows,
  });
export const announcementQuery = (id: string) =>
  queryOptions({ queryKey: [...announcementsQueryKey, "one", id], queryFn: () => fetchAnnouncement(id) });
export const receiptsQuery = (id: string, state: ReceiptState) =>
  queryOptions({
    queryKey: [...announcementsQueryKey, "receipts", id, state],
    queryFn: () => listAnnouncementReceipts(id, state),
  });

export const myAnnouncementsQuery = queryOptions({
  queryKey: [...announcementsQueryKey, "mine"],
  queryFn: () => listMyAnnouncements(),
});
export const myAnnouncementQuery = (id: string) =>
  queryOptions({ queryKey: [...announcementsQueryKey, "mine", id], queryFn: () => fetchMyAnnouncement(id) });

/** After the user has read or confirmed one: the list, and the notifications about it. */
export async function refreshMyAnnouncements(cache: QueryClient) {
  await cache.invalidateQueries({ queryKey: myAnnouncementsQuery.queryKey, exact: true });
  void refreshNotifications(cache);
}
