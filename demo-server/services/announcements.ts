/*
 * Keeps announcements from draft to publication, expiry or withdrawal, and records who has read
 * and acknowledged them. An announcement stores a rule for its audience rather than a list of
 * people, so its readers are worked out anew whenever they are needed. Both the route for
 * publishing and the approval of a request end in the same publish function, which either brings
 * the announcement out or leaves it scheduled for the clock to pick up. Changes asked for by HR
 * pass through moveAnnouncement, which checks right and state before the audited change. Employees
 * reach announcements through the routes under /me, which hide what is not out or not meant for
 * them.
 */
import type * as v from "valibot";
import { Announcement, MyAnnouncement, MyAnnouncementList, ReadReceipts } from "../../src/contracts/announcements";
import {
  AnnouncementListQuery,
  CreateAnnouncement,
  MyAnnouncementQuery,
  ReadReceiptQuery,
} from "../../src/contracts/announcements-bodies";
import type { AuditedAction } from "../../src/contracts/audited-actions";
import { ReasonInput } from "../../src/contracts/body";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import type { MakeTable, Stored } from "../core/table";
import type { WithPayroll } from "../payroll/area";

/** That somebody has read an announcement. */
type Reading = Stored & { announcementId: string; userId: string; readAt: string; acknowledgedAt: string | null };

/**
 * Twenty-four hours in milliseconds, the least time between two reminders of one announcement.
 */
const remindEveryMs = 24 * 3_600_000;

/** What the company tells its people, and who has read it. */
export function setUpAnnouncements(table: MakeTable, company: WithPayroll) {
  const { clock, employees, events, notify, passingTime, requests, users } = company;
  const announcements = table<Announcement>("announcements", "ANNOUNCEMENT_NOT_FOUND");
  const announcementReadings = table<Reading>("announcement-readings", "NOT_FOUND");

  // For each kind of audience other than the whole company, the employee field whose value is
  // looked up among the audience's ids. With kind "departments" and ids D1 and D2, an employee
  // whose departmentId is D2 belongs to the audience.
  const fields = {
    branches: "branchId",
    departments: "departmentId",
    jobTitles: "jobTitleId",
    employees: "id",
  } as const;
  const isFor = ({ audience }: Pick<Announcement, "audience">, employeeId: string | null) => {
    // A user need not be an employee, hence the lookup that may find nobody. Such a user and an
    // archived employee are left out even when the audience is the whole company.
    const employee = employees.peek(employeeId);
    if (!employee || employee.status === "archived") return false;
    return audience.kind === "company" || audience.ids.includes(employee[fields[audience.kind]] ?? "");
  };
  // Takes no more than the audience, so that a draft without an id can be tested before it is
  // stored. The result follows the present staff: somebody who moves into a chosen department
  // later counts as a reader from then on.
  const readersOf = (announcement: Pick<Announcement, "audience">) =>
    users.where(({ employeeId, status }) => status === "active" && isFor(announcement, employeeId));
  // At most one reading per user and announcement is expected here; read() below keeps to that by
  // looking before it adds.
  const readingOf = ({ id }: Pick<Announcement, "id">, userId: string) =>
    announcementReadings.find((one) => one.announcementId === id && one.userId === userId);

  // Both titles go along, so the notification itself is not tied to one language. The caller
  // decides whom to tell: all readers on publishing, those who have not read it on a reminder.
  function tell(announcement: Announcement, kind: "announcement.published" | "announcement.reminder", to: string[]) {
    const { id, titleAr, titleEn } = announcement;
    notify(to, kind, { title: { ar: titleAr, en: titleEn } }, { entityType: "announcement", entityId: id });
  }

  /** Brings it out at once or, when a later time was chosen, then. */
  function publish(before: Announcement, by: string | null): Announcement {
    // A time still to come leaves it scheduled, with nobody told and no event sent. The name of
    // whoever published it is stored now, because the clock that finishes the job later has none
    // to give.
    if (before.publishAt && before.publishAt > clock.now())
      return announcements.set(before.id, { status: "scheduled", publishedBy: by });
    // When the clock publishes, by is null and the name stored at scheduling stays. The readers
    // are worked out after this, so they are those of the moment it comes out, not of the moment
    // it was scheduled.
    const published = announcements.set(before.id, {
      status: "published",
      publishedAt: clock.now(),
      publishedBy: by ?? before.publishedBy,
    });
    const readers = readersOf(published).map(({ id }) => id);
    tell(published, "announcement.published", readers);
    events.publish("notifications.announcement.published");
    return published;
  }
  // Publishes what has fallen due. By then publishAt is no longer in the future, so publish()
  // takes its second path and the status leaves "scheduled", which keeps the next moment from
  // announcing it again.
  passingTime.eachMoment(() => {
    for (const one of announcements.where(({ status }) => status === "scheduled"))
      if ((one.publishAt ?? "") <= clock.now()) publish(one, null);
  });
  // The day of expiry itself still counts: with expiresOn on the 10th, it is still published on
  // the 10th and expires when the 11th has come. Without a day of expiry it stays published.
  passingTime.eachDay(() => {
    for (const { id, status, expiresOn } of announcements.all())
      if (status === "published" && expiresOn && expiresOn < clock.today())
        announcements.set(id, { status: "expired" });
  });

  const announcementOf = ({ entityId }: { entityId: string | null }) => announcements.get(entityId ?? "");
  // While its request is being decided, the announcement waits as pending_approval. Approval
  // publishes or schedules it; the three other outcomes make it a draft again, the one state from
  // which it can be submitted or published.
  requests.define("announcement", {
    on: {
      // The name of the approver becomes publishedBy, or null when there is no decision to take it
      // from.
      approved: (request, decision) => void publish(announcementOf(request), decision?.decidedBy ?? null),
      rejected: (request) => void announcements.set(announcementOf(request).id, { status: "draft" }),
      returned: (request) => void announcements.set(announcementOf(request).id, { status: "draft" }),
      withdrawn: (request) => void announcements.set(announcementOf(request).id, { status: "draft" }),
    },
    context: (request) => {
      // The audience is taken out and replaced by its kind, so whoever decides on the request gets
      // no list of ids.
      const { audience, ...announcement } = announcementOf(request);
      return { ...announcement, audienceKind: audience.kind };
    },
  });

  return {
    announcements,
    announcementReadings,
    announcementDesk: { isFor, publish, readersOf, readingOf, tell },
  };
}

type Draft = v.InferOutput<typeof CreateAnnouncement>;

/** Who may only propose reaches no further than their own people. */
export function writeAnnouncement(company: Company, asker: Asker, draft: Draft) {
  const { announcementDesk, announcements, audit } = company;
  const readers = announcementDesk.readersOf(draft);
  // This has to come before the check of scope: every() is true for an empty list, so an audience
  // of nobody would pass it.
  if (!readers.length) throw new Refusal("ANNOUNCEMENT_AUDIENCE_EMPTY");
  const mayReach = (employeeId: string) =>
    asker.may("announcement.publish", employeeId) || asker.may("announcement.propose", employeeId);
  // One reader out of reach is enough to refuse the draft. Either right will do, and it is asked
  // for each reader's employee, so somebody with rights over one department cannot address the
  // whole company.
  if (!readers.every(({ employeeId }) => mayReach(employeeId ?? "")))
    throw new Refusal("ANNOUNCEMENT_AUDIENCE_OUT_OF_SCOPE");
  return audit("notifications.announcement.created", {
    by: asker,
    // Fields left out of the body become null, since the stored row has a value for each of them.
    // The status starts as "draft" whatever publishAt says; the chosen time counts only once the
    // announcement is published.
    change: () =>
      announcements.add({
        ...draft,
        titleAr: draft.titleAr ?? null,
        titleEn: draft.titleEn ?? null,
        bodyEn: draft.bodyEn ?? null,
        publishAt: draft.publishAt ?? null,
        expiresOn: draft.expiresOn ?? null,
        status: "draft",
        requestId: null,
        publishedAt: null,
        publishedBy: null,
        withdrawnAt: null,
        lastRemindedAt: null,
        createdBy: asker.user.id,
      }),
  });
}

export type AnnouncementMove = "publish" | "submit" | "remind" | "withdraw";

/** Moves an announcement on, as far as its state and the user's rights allow. */
export function moveAnnouncement(
  company: Company,
  asker: Asker,
  before: Announcement,
  name: AnnouncementMove,
  body: ReasonInput = {},
) {
  const { announcementDesk, announcements, audit, clock, requests } = company;
  const { publish, readersOf, readingOf, tell } = announcementDesk;
  // Per move, the right it needs, the states it may start from, the verb for the audit entry, and
  // the change itself. The functions only run once the checks below have passed.
  const moves = {
    publish: {
      needs: "announcement.publish",
      from: ["draft"],
      verb: "published",
      // The result may be "scheduled" instead of "published" when publishAt lies ahead.
      act: () => publish(before, asker.user.id),
    },
    submit: {
      needs: "announcement.propose",
      from: ["draft"],
      verb: "submitted",
      // The request is made first because its id is stored on the announcement.
      act: () => {
        const { id: requestId } = requests.submit({
          type: "announcement",
          by: asker,
          subjectEmployeeId: asker.employeeId ?? "",
          entityType: "announcement",
          entityId: before.id,
        });
        return announcements.set(before.id, { status: "pending_approval", requestId });
      },
    },
    remind: {
      needs: "announcement.readReceipts",
      from: ["published"],
      verb: "reminded",
      act: () => {
        // Reminded at 10:00, it can be reminded again from 10:00 the next day; an attempt at 09:00
        // is refused. The test stands before tell(), so a refused reminder reaches nobody.
        if (before.lastRemindedAt && before.lastRemindedAt > clock.after(-remindEveryMs))
          throw new Refusal("ANNOUNCEMENT_REMINDER_TOO_SOON");
        // Reading is what counts here: somebody who has read it but not acknowledged it gets no
        // reminder.
        const waiting = readersOf(before).filter(({ id }) => !readingOf(before, id));
        tell(
          before,
          "announcement.reminder",
          waiting.map(({ id }) => id),
        );
        return announcements.set(before.id, { lastRemindedAt: clock.now() });
      },
    },
    withdraw: {
      needs: "announcement.publish",
      from: ["published", "scheduled"],
      verb: "withdrawn",
      // A scheduled one can be withdrawn as well; with its status changed, the clock no longer
      // finds it to publish.
      act: () => announcements.set(before.id, { status: "withdrawn", withdrawnAt: clock.now() }),
    },
  } as const;
  const { needs, from, verb, act } = moves[name];
  // The right is tested before the state, so somebody without it does not learn from the refusal
  // what state the announcement is in.
  asker.demand(needs);
  // The cast widens the literal states of the table, whose includes() would otherwise not accept
  // every possible status.
  if (!(from as readonly string[]).includes(before.status)) throw new Refusal("ANNOUNCEMENT_INVALID_TRANSITION");
  const action: AuditedAction = `notifications.announcement.${verb}`;
  return audit(action, { by: asker, body, before, change: act });
}

export function announcementRoutes(route: Route, company: Company) {
  const { announcementDesk, announcementReadings, announcements, audit, clock, employees } = company;
  const { isFor, readersOf, readingOf } = announcementDesk;

  route("GET /announcements", {
    needs: "announcement.read",
    query: AnnouncementListQuery,
    answer: pageOf(Announcement),
    handle: ({ query: { status, ...page } }) =>
      takePage(
        announcements
          .where((one) => !status || one.status === status)
          .sort((one, other) => other.createdAt.localeCompare(one.createdAt)),
        page,
      ),
  });
  route("GET /announcements/:id", {
    needs: "announcement.read",
    answer: Announcement,
    handle: ({ params }) => announcements.get(params.id),
  });
  route("POST /announcements", {
    needs: ["announcement.propose", "announcement.publish"],
    body: CreateAnnouncement,
    answer: Announcement,
    handle: ({ asker, body }) => writeAnnouncement(company, asker, body),
  });
  // These routes declare no right of their own, since it differs by move and moveAnnouncement
  // demands it.
  for (const move of ["publish", "submit", "remind", "withdraw"] as const)
    route(`POST /announcements/:id/${move}`, {
      body: ReasonInput,
      answer: Announcement,
      handle: ({ asker, params, body }) => moveAnnouncement(company, asker, announcements.get(params.id), move, body),
    });

  route("GET /announcements/:id/receipts", {
    needs: "announcement.readReceipts",
    query: ReadReceiptQuery,
    answer: ReadReceipts,
    handle: ({ params, query: { state, ...page } }) => {
      const announcement = announcements.get(params.id);
      // Starts from today's readers rather than from the readings, so people who have not read it
      // appear with nulls, and a reading by somebody no longer in the audience is not counted.
      const receipts = readersOf(announcement).map(({ id, employeeId, nameAr, nameEn }) => {
        const { readAt = null, acknowledgedAt = null } = readingOf(announcement, id) ?? {};
        const departmentId = employees.peek(employeeId)?.departmentId ?? null;
        return { id, userId: id, employeeId, nameAr, nameEn, departmentId, readAt, acknowledgedAt };
      });
      const read = receipts.filter(({ readAt }) => readAt);
      const acknowledged = receipts.filter(({ acknowledgedAt }) => acknowledgedAt);
      const shown = { unread: receipts.filter(({ readAt }) => !readAt), read, acknowledged };
      // The counts cover all readers, whatever state or page was asked for. With 10 readers of
      // whom 4 have read and 1 of these acknowledged, state "unread" lists 6, while the counts
      // stay 10, 4 and 1.
      return {
        ...takePage(state ? shown[state] : receipts, page),
        counts: { total: receipts.length, read: read.length, acknowledged: acknowledged.length },
      };
    },
  });

  const mine = (asker: Asker, announcement: Announcement) => {
    const { readAt = null, acknowledgedAt = null } = readingOf(announcement, asker.user.id) ?? {};
    return { ...announcement, readAt, acknowledgedAt };
  };
  // A draft, a withdrawn announcement and one for other people are all refused as not found, so
  // the answer does not reveal that they exist. Expired ones can still be opened.
  const find = (asker: Asker, id: string) => {
    const announcement = announcements.get(id);
    const isOut = announcement.status === "published" || announcement.status === "expired";
    if (!isOut || !isFor(announcement, asker.employeeId)) throw new Refusal("ANNOUNCEMENT_NOT_FOUND");
    return announcement;
  };

  route("GET /me/announcements", {
    query: MyAnnouncementQuery,
    answer: MyAnnouncementList,
    // Expired announcements are left out unless asked for. The order is by time of publication,
    // newest first, unlike the list for HR, which goes by creation.
    handle: ({ asker, query: { includeExpired } }) => ({
      data: announcements
        .where(({ status }) => status === "published" || (includeExpired && status === "expired"))
        .filter((one) => isFor(one, asker.employeeId))
        .sort((one, other) => (other.publishedAt ?? "").localeCompare(one.publishedAt ?? ""))
        .map((one) => mine(asker, one)),
    }),
  });
  route("GET /me/announcements/:id", {
    answer: MyAnnouncement,
    handle: ({ asker, params }) => mine(asker, find(asker, params.id)),
  });

  // Reading twice changes nothing: the first reading is returned with its original time.
  function read(asker: Asker, announcement: Announcement) {
    const userId = asker.user.id;
    return (
      readingOf(announcement, userId) ??
      announcementReadings.add({ announcementId: announcement.id, userId, readAt: clock.now(), acknowledgedAt: null })
    );
  }
  route("POST /me/announcements/:id/read", {
    answer: MyAnnouncement,
    handle: ({ asker, params }) => {
      const announcement = find(asker, params.id);
      // The reading must be stored before mine() looks it up again for the answer.
      read(asker, announcement);
      return mine(asker, announcement);
    },
  });
  route("POST /me/announcements/:id/acknowledge", {
    needs: "announcement.acknowledge",
    answer: MyAnnouncement,
    handle: ({ asker, params }) => {
      const announcement = find(asker, params.id);
      if (!announcement.requiresAck) throw new Refusal("ANNOUNCEMENT_ACK_NOT_REQUIRED");
      // Acknowledging implies reading, so an acknowledged announcement has a readAt too.
      const before = read(asker, announcement);
      // A repeated acknowledgement keeps the first time and writes no second audit entry, yet gets
      // the same answer.
      if (!before.acknowledgedAt)
        audit("notifications.announcement.acknowledged", {
          by: asker,
          about: asker.employeeId ?? "",
          before,
          change: () => announcementReadings.set(before.id, { acknowledgedAt: clock.now() }),
        });
      return mine(asker, announcement);
    },
  });
}
