import { hasPermission, hasPermissionBeyondSelf, hasWidePermission } from "../client/session/session-data";
import type { Me } from "../contracts/me";

/** More people than a team are this user's work, so the menu has an entry for employees. */
export const runsEmployees = (me: Me | null) =>
  hasWidePermission(me, "employee.read") &&
  (["employee.update", "employee.create", "approval.decide"] as const).some((permission) =>
    hasPermissionBeyondSelf(me, permission),
  );

/** The menu has an entry for the team in its place. */
export const leadsOnlyTeam = (me: Me | null) =>
  !runsEmployees(me) &&
  Boolean(me?.permissions.some(({ permission, scopes }) => permission === "employee.read" && scopes.includes("team")));

export const canReadOrgChart = (me: Me | null) => hasPermission(me, "orgChart.read");
export const canImportEmployees = (me: Me | null) => hasPermission(me, "employee.import");

/** The kinds of units, by the name of their resource, and what their permissions begin with. */
const orgPermissions = {
  "legal-entities": "legalEntity",
  branches: "branch",
  departments: "department",
  "job-titles": "jobTitle",
  "cost-centers": "costCenter",
  locations: "location",
} as const;
export type OrgKind = keyof typeof orgPermissions;
export const orgKinds = Object.keys(orgPermissions) as OrgKind[];

export const canReadOrgKind = (me: Me | null, kind: OrgKind) => hasPermission(me, `${orgPermissions[kind]}.read`);
export const canManageOrgKind = (me: Me | null, kind: OrgKind) => hasPermission(me, `${orgPermissions[kind]}.manage`);
export const canReadAnyOrgKind = (me: Me | null) => orgKinds.some((kind) => canReadOrgKind(me, kind));
export const canManageAnyOrgKind = (me: Me | null) => orgKinds.some((kind) => canManageOrgKind(me, kind));

export const managesAllCustody = (me: Me | null) => hasPermission(me, "custody.manage");
/** A category's custodian manages its items without any permission. */
export const managesCustodyOf = (me: Me | null, categoryId: string) =>
  managesAllCustody(me) || Boolean(me?.custodianCategoryIds.includes(categoryId));
export const managesAnyCustody = (me: Me | null) => managesAllCustody(me) || Boolean(me?.custodianCategoryIds.length);
export const readsCustodyCatalogue = (me: Me | null) =>
  managesAnyCustody(me) ||
  Boolean(me?.permissions.some(({ permission, scopes }) => permission === "custody.read" && scopes.includes("all")));
