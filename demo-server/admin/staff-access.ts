import {
  InternalAccessGrant,
  InternalAccessMembers,
  InternalAccessRequest,
  type InternalSession,
  InternalSessions,
  RoleOption,
} from "../../src/contracts/staff-access";
import {
  GrantInternalAccess,
  InternalAccessRequestQuery,
  RejectInternalAccess,
} from "../../src/contracts/staff-access-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import { PageQuery, takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import type { MakeTable, Stored } from "../core/table";
import type { WithRecruitment } from "../recruitment/area";

type RequestRow = Stored & InternalAccessRequest;
type Visit = Stored & InternalSession;
const longest = 30 * 86_400_000;

/** The maker's own people: they ask, the company lets them in for a while, and every visit is written down. */
export function setUpStaffAccess(table: MakeTable, company: WithRecruitment) {
  const { access, clock, inbox, openAccount, roles, userRoles, users } = company;
  const requests = table<RequestRow>("internal-access-requests", "NOT_FOUND");
  const grants = table<InternalAccessGrant>("internal-access-grants", "NOT_FOUND");
  const visits = table<Visit>("internal-access-sessions", "NOT_FOUND");
  const members = [
    openAccount({ nameAr: "سامر الحلبي", nameEn: "Samer Halabi" }),
    openAccount({ nameAr: "هبة درويش", nameEn: "Hiba Darwish" }),
  ];
  const roleOf = (key: string) => roles.find((role) => role.key === key);
  const lent = { basedOnRoleId: null, archivedAt: null };
  const staffRoles = [
    roles.add({
      ...lent,
      key: "zarnel_support",
      nameAr: "دعم زرنال",
      nameEn: "Zarnel support",
      permissions: roleOf("hr")?.permissions ?? [],
    }),
    roles.add({
      ...lent,
      key: "zarnel_payroll_service",
      nameAr: "خدمة رواتب زرنال",
      nameEn: "Zarnel payroll service",
      permissions: roleOf("finance")?.permissions ?? [],
    }),
  ];

  /** Somebody of the staff wants in; whoever may allow it hears so. */
  function ask(wish: Partial<RequestRow> = {}) {
    const request = requests.add({
      tenantId: "00000000-0000-4000-8000-000000000001",
      internalUserId: members[0]?.id ?? "",
      reasonCode: "support_ticket",
      reasonNote: "منفحص ليش ما عم تطلع قسيمة موظف.",
      supportTicketNumber: "SUP-000412",
      requestedDays: 3,
      wantsPayroll: false,
      suggestedRoleKey: "zarnel_support",
      status: "pending",
      decidedAt: null,
      decisionNote: null,
      internalAccessGrantId: null,
      ...wish,
    });
    const source = { sourceModule: "access", sourceType: "internalAccessRequest", sourceId: request.id };
    for (const { id: userId } of access.holdersOf("internalAccess.grant", null, users.all()))
      inbox.raise({ ...source, userId, titleKey: "inbox.internalAccess.decide" });
    return request;
  }

  const activeGrant = () => grants.where(({ revokedAt, expiresAt }) => !revokedAt && expiresAt > clock.now()).at(-1);

  const grantFor = (minutes: number) =>
    grants.add({
      internalUserId: members[0]?.id ?? "",
      roleId: staffRoles[0]?.id ?? "",
      payrollAccess: false,
      reason: "دعم",
      startsAt: clock.now(),
      expiresAt: clock.after(minutes * 60_000),
      grantedBy: users.find(({ email }) => email === "admin@acme.example")?.id ?? "",
      revokedBy: null,
      revokedAt: null,
    });

  /** A role is lent for the visit alone, or its holder would be given the company's work. */
  const takeRoles = (member: string) => {
    for (const { id } of userRoles.where(({ userId, revokedAt }) => userId === member && !revokedAt))
      userRoles.set(id, { revokedAt: clock.now() });
  };

  return {
    staffAccess: {
      requests,
      grants,
      visits,
      members,
      staffRoles,
      ask,
      grantFor,
      /** Lets one of the staff in: under the company's latest grant, or under one made for the occasion. */
      enter(minutes: number) {
        const grant = activeGrant() ?? grantFor(minutes);
        takeRoles(grant.internalUserId);
        userRoles.add({
          userId: grant.internalUserId,
          roleId: grant.roleId,
          scope: "all",
          scopeRefId: null,
          payrollAccess: grant.payrollAccess,
          payrollVisibility: grant.payrollAccess ? "full" : null,
          payrollAccessGrantedBy: grant.grantedBy,
          payrollAccessGrantedAt: grant.startsAt,
          createdBy: grant.grantedBy,
          revokedBy: null,
          revokedAt: null,
        });
        return { grant, account: users.get(grant.internalUserId) };
      },
      /** A visit ends: the member left, or was shown out. */
      left(sessionId: string) {
        const visit = visits.peek(sessionId);
        if (!visit) return;
        visits.set(sessionId, { revokedAt: clock.now() });
        takeRoles(visit.internalUserId);
      },
    },
  };
}

export function staffAccessRoutes(route: Route, company: Company) {
  const { audit, clock, inbox, sessions, staffAccess } = company;
  const { requests, grants, visits, members, staffRoles, left } = staffAccess;
  const needs = "internalAccess.grant";

  route("GET /internal-access-requests", {
    needs,
    query: InternalAccessRequestQuery,
    answer: pageOf(InternalAccessRequest),
    handle: ({ query: { status, ...page } }) =>
      takePage(
        requests.where((one) => !status || one.status === status),
        page,
      ),
  });
  route("GET /internal-access-grants", {
    needs,
    query: PageQuery,
    answer: pageOf(InternalAccessGrant),
    handle: ({ query }) => takePage(grants.all(), query),
  });
  route("GET /internal-access-grants/roles", {
    needs,
    query: PageQuery,
    answer: pageOf(RoleOption),
    handle: ({ query }) => takePage(staffRoles, query),
  });
  route("GET /internal-access-sessions", { needs, answer: InternalSessions, handle: () => ({ data: visits.all() }) });
  route("GET /internal-access-members", { needs, answer: InternalAccessMembers, handle: () => ({ data: members }) });

  const pending = (id: string) => {
    const request = requests.get(id);
    if (request.status !== "pending") throw new Refusal("ACCESS_REQUEST_NOT_PENDING");
    return request;
  };

  route("POST /internal-access-grants", {
    needs,
    body: GrantInternalAccess,
    answer: InternalAccessGrant,
    handle: ({ asker, body }) => {
      const {
        internalAccessRequestId,
        reason,
        reasonCode,
        startsAt = clock.now(),
        payrollAccess = false,
        ...grant
      } = body;
      if (!reason) throw wrongField("reason", "REQUIRED");
      if (payrollAccess) asker.demand("payrollAccess.grant");
      if (!staffRoles.some(({ id }) => id === grant.roleId)) throw wrongField("roleId", "INVALID_VALUE");
      // A client's clock may run some minutes ahead.
      if (Date.parse(grant.expiresAt) > Date.parse(clock.after(longest + 3_600_000)))
        throw new Refusal("INTERNAL_ACCESS_GRANT_TOO_LONG");
      const request = internalAccessRequestId ? pending(internalAccessRequestId) : null;
      return audit("access.internalAccessGrant.created", {
        by: asker,
        body: { reason },
        change: () => {
          const made = grants.add({
            ...grant,
            reason,
            startsAt,
            payrollAccess,
            grantedBy: asker.user.id,
            revokedBy: null,
            revokedAt: null,
          });
          if (request) {
            requests.set(request.id, { status: "approved", decidedAt: clock.now(), internalAccessGrantId: made.id });
            inbox.closeTasks(request.id, "done", asker.user.id);
          }
          return made;
        },
      });
    },
  });

  route("POST /internal-access-requests/:id/reject", {
    needs,
    body: RejectInternalAccess,
    answer: InternalAccessRequest,
    handle: ({ asker, params, body: { note = null } }) => {
      const before = pending(params.id);
      return audit("access.internalAccessRequest.rejected", {
        by: asker,
        before,
        change: () => {
          inbox.closeTasks(before.id, "done", asker.user.id);
          return requests.set(before.id, { status: "rejected", decidedAt: clock.now(), decisionNote: note });
        },
      });
    },
  });

  route("POST /internal-access-grants/:id/revoke", {
    needs,
    answer: InternalAccessGrant,
    handle: ({ asker, params, ifMatch }) => {
      const before = grants.expect(params.id, ifMatch);
      const change = () => grants.set(before.id, { revokedAt: clock.now(), revokedBy: asker.user.id });
      const revoked = audit("access.internalAccessGrant.revoked", { by: asker, before, change });
      for (const [token, session] of sessions)
        if (session.internalAccess?.grantId === before.id) {
          left(session.sessionId);
          sessions.delete(token);
        }
      return revoked;
    },
  });
}

/** One has been in for a day last month; another asks to come. */
export function planStaffAccess({ clock, diary, options, staffAccess }: Company) {
  if (options.company === "empty") return;
  diary.plan(31, () => {
    const grant = staffAccess.grantFor(24 * 60);
    staffAccess.visits.add({
      internalUserId: grant.internalUserId,
      nameAr: staffAccess.members[0]?.nameAr ?? "",
      nameEn: staffAccess.members[0]?.nameEn ?? "",
      grantId: grant.id,
      startedAt: clock.now(),
      lastSeenAt: clock.after(2_400_000),
      expiresAt: clock.after(3_600_000),
      revokedAt: clock.after(2_500_000),
    });
  });
  diary.plan(1, () => staffAccess.ask());
}
