/*
 * Turns the signed-in user's permissions into named flags for the recruitment screens.
 * `recruitmentAccess` is a plain function of the user, and the hook feeds it from the session.
 */
import { hasPermission, useSession } from "../client/session/session-data";
import type { Me } from "../contracts/me";

/** What the user may do in recruitment, for anyone at all; how far it reaches is the server's matter. */
export const recruitmentAccess = (me: Me | null) => ({
  me,
  employeeId: me?.user.employeeId ?? null,
  userId: me?.user.id ?? null,
  request: hasPermission(me, "requisition.create"),
  manage: hasPermission(me, "vacancy.manage"),
  readCandidates: hasPermission(me, "candidate.read"),
  manageCandidates: hasPermission(me, "candidate.manage"),
  flag: hasPermission(me, "candidate.flag"),
  offers: hasPermission(me, "offer.manage"),
  convert: hasPermission(me, "candidate.convert"),
  templates: hasPermission(me, "recruitmentTemplate.manage"),
  evaluate: hasPermission(me, "interview.evaluate"),
  apply: hasPermission(me, "vacancy.apply"),
  refer: hasPermission(me, "referral.create"),
});
export type RecruitmentAccess = ReturnType<typeof recruitmentAccess>;

export function useRecruitmentAccess() {
  const session = useSession();
  // Until the session is authenticated the user counts as null, so both ids are null too and
  // callers need no separate case for signing in.
  return recruitmentAccess(session.status === "authenticated" ? session.me : null);
}
