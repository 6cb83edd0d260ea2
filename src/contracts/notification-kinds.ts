import * as v from "valibot";
import { listFrom, rawText, wholeFrom } from "./body";
import type { notificationCategories } from "./shared-lists";
import { day, matching, oneOf, record, timeOfDay } from "./values";

// What the server raises notifications from. Their texts are made where they are shown: `render-notification.ts`.

export const summaryLineCodes = [
  "overdue",
  "awaiting",
  "upcomingExpiry",
  "upcomingHolidays",
  "changes",
  "teamAway",
  "announcements",
] as const;

const count = wholeFrom(0, Number.MAX_SAFE_INTEGER);
export const MorningSummaryLine = record({
  code: oneOf(summaryLineCodes),
  count,
  link: matching(/^\/[\w\-/:.?=&]{0,199}$/),
});
export type MorningSummaryLine = v.InferOutput<typeof MorningSummaryLine>;

const text = v.nullable(rawText(200, 0));
const bilingual = record({ ar: text, en: text });
const code = matching(/^[a-z][a-zA-Z0-9_.-]{0,63}$/);

/** Each kind takes some of them. */
export const NotificationParams = v.partial(
  record({
    subjectName: bilingual,
    actorName: bilingual,
    documentTypeName: bilingual,
    deviceName: bilingual,
    title: bilingual,
    date: day,
    dateFrom: day,
    dateTo: day,
    time: timeOfDay,
    count,
    status: code,
    requestTypeCode: code,
    phraseCode: code,
    summaryLines: listFrom(0, 5, MorningSummaryLine),
  }),
);
export type NotificationParams = v.InferInput<typeof NotificationParams>;

type NotificationKindEntry = {
  category: (typeof notificationCategories)[number];
  params: (keyof NotificationParams)[];
  /** `:entityId` and `:workItemId` stand for the notification's own. */
  link: string;
  /** Part of what employees do for themselves. */
  selfService?: true;
  securityNotice?: true;
  /** The category is only the usual one: each notification is given its own. */
  categoryByCreator?: true;
  sensitive?: true;
  noEmailOrWhatsApp?: true;
  noWhatsApp?: true;
};

const kinds = {
  "account.ready": { category: "info", params: [], link: "/login", selfService: true },
  "account.locked": { category: "urgent", params: [], link: "/login", selfService: true, securityNotice: true },
  "access.roleChanged": { category: "info", params: [], link: "/me" },
  "employee.assignmentChanged": { category: "info", params: ["subjectName"], link: "/employees/:entityId" },
  "jobDescription.toAcknowledge": { category: "action", params: [], link: "/me/job-description" },
  "contract.toSign": { category: "action", params: [], link: "/me/documents", selfService: true },
  "probation.decided": { category: "info", params: ["status"], link: "/me/documents", selfService: true },
  "custody.toAcknowledge": { category: "action", params: [], link: "/me/custody", selfService: true },
  "custody.returnToConfirm": { category: "action", params: [], link: "/me/custody", selfService: true },
  "import.validated": { category: "info", params: [], link: "/employees/import/:entityId" },
  "import.committed": { category: "info", params: [], link: "/employees/import/:entityId" },
  "import.expired": { category: "info", params: [], link: "/employees/import/:entityId" },
  "payrollPolicy.decided": { category: "info", params: ["status"], link: "/settings/payroll" },
  "attendance.correctionDecided": {
    category: "info",
    params: ["date", "status"],
    link: "/me/attendance",
    selfService: true,
  },
  "attendance.overtimeDecided": {
    category: "info",
    params: ["date", "status"],
    link: "/me/attendance",
    selfService: true,
  },
  "attendance.missingPunch": { category: "info", params: ["date"], link: "/me/attendance", selfService: true },
  "roster.published": { category: "info", params: ["dateFrom", "dateTo"], link: "/me/roster", selfService: true },
  "roster.changed": { category: "action", params: ["date"], link: "/me/roster", selfService: true },
  "shiftSwap.responded": { category: "info", params: ["status"], link: "/me/roster", selfService: true },
  "shiftSwap.closed": { category: "info", params: ["status"], link: "/me/roster", selfService: true },
  "openShift.posted": { category: "info", params: ["date"], link: "/me/roster" },
  "openShift.assigned": { category: "info", params: ["date"], link: "/me/roster", selfService: true },
  "device.offline": { category: "urgent", params: ["deviceName"], link: "/devices/:entityId" },
  "device.clockSkewed": { category: "action", params: ["deviceName"], link: "/devices/:entityId" },
  "device.backOnline": { category: "info", params: ["deviceName"], link: "/devices/:entityId" },
  "leave.stepDecided": {
    category: "info",
    params: ["dateFrom", "dateTo"],
    link: "/me/leave/:entityId",
    selfService: true,
  },
  "leave.decided": {
    category: "info",
    params: ["dateFrom", "dateTo", "status"],
    link: "/me/leave/:entityId",
    selfService: true,
  },
  "leave.cancelled": {
    category: "info",
    params: ["subjectName", "dateFrom", "dateTo"],
    link: "/leave-requests/:entityId",
    selfService: true,
  },
  "leave.changed": { category: "info", params: ["dateFrom", "dateTo"], link: "/me/leave/:entityId", selfService: true },
  "leave.balanceAdjusted": { category: "info", params: [], link: "/me/leave", selfService: true },
  "holiday.upcoming": { category: "info", params: ["date"], link: "/me", selfService: true },
  "expiry.document": {
    category: "info",
    params: ["subjectName", "documentTypeName", "date", "status"],
    link: "/expiry-alerts/:entityId",
    categoryByCreator: true,
  },
  "expiry.documentGeneric": {
    category: "info",
    params: ["subjectName", "date", "status"],
    link: "/expiry-alerts/:entityId",
    categoryByCreator: true,
  },
  "expiry.myDocument": {
    category: "info",
    params: ["documentTypeName", "date", "status"],
    link: "/me/documents",
    selfService: true,
    categoryByCreator: true,
  },
  "expiry.myDocumentGeneric": {
    category: "info",
    params: ["date", "status"],
    link: "/me/documents",
    selfService: true,
    categoryByCreator: true,
  },
  "expiry.contract": {
    category: "info",
    params: ["subjectName", "date", "status"],
    link: "/expiry-alerts/:entityId",
    categoryByCreator: true,
  },
  "expiry.probation": {
    category: "info",
    params: ["subjectName", "date", "status"],
    link: "/expiry-alerts/:entityId",
    categoryByCreator: true,
  },
  "expiry.insurance": {
    category: "info",
    params: ["subjectName", "date", "status"],
    link: "/expiry-alerts/:entityId",
    categoryByCreator: true,
  },
  "workItem.awaiting": {
    category: "action",
    params: ["actorName", "subjectName", "requestTypeCode"],
    link: "/inbox/:workItemId",
  },
  "workItem.overdue": {
    category: "action",
    params: ["actorName", "subjectName", "requestTypeCode"],
    link: "/inbox/:workItemId",
  },
  "workItem.escalated": {
    category: "urgent",
    params: ["actorName", "subjectName", "requestTypeCode"],
    link: "/inbox/:workItemId",
  },
  "request.decided": {
    category: "info",
    params: ["status", "requestTypeCode"],
    link: "/me/requests/:entityId",
    selfService: true,
  },
  "request.commented": {
    category: "info",
    params: ["actorName", "requestTypeCode"],
    link: "/requests/:entityId",
    selfService: true,
  },
  "mission.assigned": { category: "info", params: [], link: "/me/requests/:entityId", selfService: true },
  "letter.issued": { category: "info", params: [], link: "/me/documents", selfService: true },
  "letter.stampedReady": { category: "info", params: [], link: "/me/documents", selfService: true },
  "payslip.ready": { category: "info", params: [], link: "/me/payslips", selfService: true },
  "payrollOutput.failed": { category: "action", params: [], link: "/payroll-runs/:entityId" },
  "summary.morning": { category: "info", params: ["date", "count", "summaryLines"], link: "/" },
  "announcement.published": {
    category: "info",
    params: ["title"],
    link: "/me/announcements/:entityId",
    selfService: true,
    categoryByCreator: true,
  },
  "announcement.reminder": {
    category: "action",
    params: ["title"],
    link: "/me/announcements/:entityId",
    selfService: true,
  },
  "announcement.audienceEmpty": { category: "action", params: ["title"], link: "/announcements/:entityId" },
  "checkIn.received": {
    category: "info",
    params: ["actorName", "phraseCode"],
    link: "/me",
    selfService: true,
    noEmailOrWhatsApp: true,
  },
  "notification.test": { category: "info", params: [], link: "/me/notifications", selfService: true },
  "discipline.investigationScheduled": {
    category: "action",
    params: ["date", "time"],
    link: "/me",
    selfService: true,
    sensitive: true,
  },
  "termination.lastWorkingDaySet": {
    category: "info",
    params: ["date"],
    link: "/me",
    selfService: true,
    sensitive: true,
  },
  "recipe.reminder": { category: "action", params: ["phraseCode", "count"], link: "/" },
  "vessa.keyProblem": { category: "action", params: [], link: "/settings/vessa" },
  "vessa.budgetWarning": { category: "info", params: [], link: "/settings/vessa" },
  "vessa.budgetReached": { category: "action", params: [], link: "/settings/vessa" },
  "recruitment.vacancyOpened": { category: "info", params: ["title"], link: "/recruitment" },
  "recruitment.longListUpdated": { category: "info", params: ["title", "count"], link: "/recruitment" },
  "recruitment.interviewAssigned": { category: "action", params: ["title", "date", "time"], link: "/recruitment" },
  "recruitment.interviewReminder": { category: "info", params: ["title", "time"], link: "/recruitment" },
  "recruitment.internalApplicantShortlisted": {
    category: "info",
    params: ["subjectName", "title"],
    link: "/recruitment",
    sensitive: true,
  },
  "recruitment.myApplicationShortlisted": {
    category: "info",
    params: ["title"],
    link: "/me",
    selfService: true,
    sensitive: true,
  },
  "recruitment.myApplicationUpdated": {
    category: "info",
    params: ["title", "status"],
    link: "/me",
    selfService: true,
    sensitive: true,
  },
  "recruitment.referralUpdated": { category: "info", params: ["title", "status"], link: "/me", selfService: true },
  "recruitment.offerAccepted": { category: "info", params: ["title"], link: "/recruitment" },
  "recruitment.offerDeclined": { category: "info", params: ["title"], link: "/recruitment" },
  "recruitment.newHireStarting": { category: "info", params: ["subjectName", "date"], link: "/recruitment" },
  "recruitment.welcome": { category: "info", params: ["actorName", "date"], link: "/me", selfService: true },
  "internalAccess.started": { category: "info", params: [], link: "/settings/internal-access" },
  "zarnelSupport.replied": { category: "info", params: [], link: "/zarnel-support/:entityId" },
  "zarnelSupport.resolved": { category: "info", params: [], link: "/zarnel-support/:entityId" },
  "zarnelBilling.invoiceIssued": { category: "info", params: [], link: "/zarnel-billing" },
  "onPrem.updateAvailable": { category: "info", params: ["title"], link: "/settings/system", noWhatsApp: true },
  "onPrem.updateResult": {
    category: "action",
    params: ["title", "status"],
    link: "/settings/system",
    noWhatsApp: true,
  },
  "onPrem.backupProblem": { category: "action", params: ["status"], link: "/settings/system", noWhatsApp: true },
  "onPrem.diskLow": { category: "action", params: ["status"], link: "/settings/system", noWhatsApp: true },
  "onPrem.supportAccess": { category: "info", params: ["status"], link: "/settings/system", noWhatsApp: true },
} satisfies Record<string, NotificationKindEntry>;
export type NotificationKind = keyof typeof kinds;
export const notificationKinds: Record<NotificationKind, NotificationKindEntry> = kinds;
