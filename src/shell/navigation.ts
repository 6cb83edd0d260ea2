import { attendanceAccess, attendanceLandingPath, canOpenTeamAttendance, runsAttendance } from "../attendance/access";
import type { To } from "../client/kit/link";
import { hasPermissionBeyondSelf } from "../client/session/session-data";
import type { Me } from "../contracts/me";
import type { Permission } from "../contracts/permissions";
import { leadsOnlyTeam, readsCustodyCatalogue, runsEmployees } from "../employees/access";

export type Space = "mine" | "work";
export type ItemKey = "today" | "myRequests" | "myAttendance" | "myFile" | "company" | WorkKey;
export type GroupKey = keyof typeof navGroups;
type WorkKey = (typeof navGroups)[GroupKey][number];

/** `locked`: it opens once the second factor has been passed. */
export type NavItem = { key: ItemKey; to: To; locked: boolean };
export type NavGroup = { key: GroupKey | null; items: NavItem[] };
export type NavModel = { spaces: Space[]; firstSpace: Space; menus: { [Name in Space]?: NavGroup[] } };

export const emptyNavModel: NavModel = { spaces: [], firstSpace: "work", menus: {} };

const navGroups = {
  today: ["home", "inbox"],
  people: ["team", "employees", "actions", "recruitment"],
  timePay: ["attendanceLeave", "payroll"],
  reportsComms: ["reports", "announcements"],
  setup: ["users", "companySettings"],
} as const;

const companySettingsPermissions: Permission[] = [
  "setting.update",
  "branch.manage",
  "location.manage",
  "department.manage",
  "costCenter.manage",
  "jobTitle.manage",
  "legalEntity.manage",
  "customField.manage",
  "leaveType.manage",
  "holiday.manage",
  "shift.manage",
  "attendanceDevice.manage",
  "letterhead.manage",
  "letterType.manage",
  "vessaSetting.manage",
  "recruitmentTemplate.manage",
];

/** Work that does not make the work space a user's first. */
const secondaryWork = new Set<ItemKey>(["home", "inbox", "team", "recruitment", "reports"]);

/** Pages that belong to a menu entry besides the one it opens. */
const relatedRoutes: { [Key in ItemKey]?: To[] } = {
  myRequests: ["/my-missions", "/my-tickets"],
  myAttendance: ["/my-attendance", "/leave", "/roster"],
  myFile: ["/payslips", "/my-letters", "/my-discipline", "/my-exit"],
  company: ["/me/announcements", "/org/chart", "/me/vacancies"],
  inbox: ["/me/notifications"],
  team: ["/attendance", "/employees", "/activity", "/expiry-alerts", "/roster"],
  employees: ["/activity", "/expiry-alerts"],
  actions: ["/discipline", "/offboarding", "/letters", "/missions", "/custody"],
  attendanceLeave: ["/attendance", "/leave/approvals", "/roster"],
  payroll: ["/payment-transitions"],
  users: ["/admin" as To],
  companySettings: [
    "/org",
    "/leave/setup",
    "/attendance-settings",
    "/devices",
    "/letters/types",
    "/settings/vessa",
    "/payroll/letterhead",
    "/employees/import",
    "/recipes",
    "/zarnel-support",
    "/zarnel-billing",
    "/settings/system",
    "/recruitment/templates",
  ],
};

const anyPage = (_to: To) => true;

/** Where each work entry leads for a user with these permissions; an entry without a place is not theirs. */
export function workTargets(me: Me, permissions: Me["permissions"], isOpen = anyPage): { [Key in WorkKey]?: To } {
  const user = { ...me, permissions };
  const holds = (...names: Permission[]) => names.some((name) => hasPermissionBeyondSelf(user, name));
  const attendance = attendanceAccess(user);
  const attendanceHub = attendanceLandingPath(attendance);
  const when = <Path extends To>(test: boolean, path: Path) => (test ? path : undefined);
  const actionsHub =
    when(holds("disciplinaryAction.manage"), "/discipline") ??
    when(holds("termination.manage"), "/offboarding") ??
    when(holds("letter.issue"), "/letters");
  return {
    team: when(leadsOnlyTeam(user), attendance.team && isOpen(attendanceHub) ? attendanceHub : "/employees"),
    employees: when(runsEmployees(user), "/employees"),
    actions: actionsHub && !isOpen(actionsHub) && readsCustodyCatalogue(user) ? "/custody" : actionsHub,
    recruitment: when(holds("requisition.create", "vacancy.manage", "candidate.read", "offer.manage"), "/recruitment"),
    attendanceLeave: when(
      runsAttendance(user),
      canOpenTeamAttendance(attendance) && isOpen(attendanceHub) ? attendanceHub : "/leave/approvals",
    ),
    payroll: when(holds("payrollRun.read"), "/payroll"),
    reports: when(holds("report.read", "report.read.payroll", "report.read.executive"), "/reports"),
    announcements: when(holds("announcement.publish"), "/announcements"),
    users: when(holds("userRole.assign", "role.manage"), "/admin/users"),
    companySettings:
      when(holds(...companySettingsPermissions), "/settings") ??
      when(holds("paymentFileTemplate.manage"), "/payroll/templates"),
  };
}

/** The user's menus. `isOpen` leaves out pages that this client does not have yet. */
export function buildNavModel(me: Me, isOpen = anyPage): NavModel {
  const granted: { [Key in WorkKey]?: To } = { home: "/", inbox: "/inbox", ...workTargets(me, me.permissions, isOpen) };
  const widened = workTargets(me, [...me.permissions, ...me.pendingPermissions], isOpen);
  const work = Object.entries(navGroups).map(([key, keys]): NavGroup => {
    const items = keys.flatMap((item): NavItem[] => {
      const to = granted[item] ?? widened[item];
      return to ? [{ key: item, to, locked: !granted[item] }] : [];
    });
    return { key: key as GroupKey, items };
  });
  const workKeys = work.flatMap(({ items }) => items.map(({ key }) => key));

  const isEmployee = me.user.employeeId !== null;
  const hasWork = !isEmployee || workKeys.some((key) => key !== "home" && key !== "inbox");
  const ownDays: To = attendanceAccess(me).mine ? "/my-attendance" : "/leave";
  const mine: NavItem[] = [
    { key: "today", to: "/", locked: false },
    { key: "myRequests", to: "/me/requests", locked: false },
    { key: "myAttendance", to: isOpen(ownDays) ? ownDays : "/leave", locked: false },
    { key: "myFile", to: "/me", locked: false },
    { key: "company", to: "/me/announcements", locked: false },
  ];
  const open = (groups: NavGroup[]) =>
    groups
      .map((group) => ({ ...group, items: group.items.filter(({ to }) => isOpen(to)) }))
      .filter(({ items }) => items.length > 0);
  return {
    spaces: [...(isEmployee ? (["mine"] as const) : []), ...(hasWork ? (["work"] as const) : [])],
    firstSpace: !isEmployee || (hasWork && workKeys.some((key) => !secondaryWork.has(key))) ? "work" : "mine",
    menus: { ...(isEmployee && { mine: open([{ key: null, items: mine }]) }), ...(hasWork && { work: open(work) }) },
  };
}

export const resolveSpace = ({ spaces, firstSpace }: NavModel, wanted: Space | null | undefined) =>
  wanted && spaces.includes(wanted) ? wanted : firstSpace;

/** How much of the path a route covers; -1 when it covers nothing. */
export function routeMatchLength(path: string, route: string) {
  if (route === "/") return path === "/" ? 1 : -1;
  return path === route || path.startsWith(`${route}/`) ? route.length : -1;
}

export const itemMatchLength = ({ key, to }: NavItem, path: string) =>
  Math.max(...[to, ...(relatedRoutes[key] ?? [])].map((route) => routeMatchLength(path, route)));

/** The entry that covers most of the path; the earlier one of two equals. */
export function activeNavMatch(groups: NavGroup[], path: string) {
  let best: { key: ItemKey; length: number } | null = null;
  for (const item of groups.flatMap(({ items }) => items)) {
    const length = itemMatchLength(item, path);
    if (length > (best?.length ?? 0)) best = { key: item.key, length };
  }
  return best;
}
export const activeNavKey = (groups: NavGroup[], path: string) => activeNavMatch(groups, path)?.key ?? null;

/** The space that a page belongs to; none when it belongs to both, or to neither. */
export function spaceFromRoute({ spaces, menus }: NavModel, path: string): Space | null {
  if (path === "/zarneli" && spaces.includes("mine")) return "mine";
  const lengths = spaces.map((space) => {
    const match = activeNavMatch(menus[space] ?? [], path);
    return match && !["today", "home", "inbox"].includes(match.key) ? match.length : 0;
  });
  const longest = Math.max(0, ...lengths);
  const [first, ...others] = spaces.filter((_, index) => lengths[index] === longest);
  return longest > 0 && first && others.length === 0 ? first : null;
}

export type BottomBarEntry = { kind: "item"; item: NavItem } | { kind: "request" } | { kind: "more" };

const bottomBarPriority: ItemKey[] = [
  "team",
  "payroll",
  "users",
  "employees",
  "reports",
  "attendanceLeave",
  "companySettings",
  "actions",
  "recruitment",
  "announcements",
];

export function bottomBarEntries(space: Space, groups: NavGroup[]): BottomBarEntry[] {
  const items = groups.flatMap((group) => group.items);
  const find = (key: ItemKey) => items.find((item) => item.key === key);
  const entries = (...found: (NavItem | undefined)[]) =>
    found.flatMap((item): BottomBarEntry[] => (item ? [{ kind: "item", item }] : []));
  const inbox = find("inbox") ?? { key: "inbox", to: "/inbox", locked: false };
  if (space === "mine")
    return [...entries(find("today"), find("myRequests")), { kind: "request" }, ...entries(inbox, find("myFile"))];
  const offered = bottomBarPriority.flatMap((key) => find(key) ?? []).filter(({ locked }) => !locked);
  return [...entries(find("home"), inbox, ...offered.slice(0, 2)), { kind: "more" }];
}

/** What an employee can ask for from anywhere. */
export function requestShortcuts(me: Me | null) {
  if (!me?.user.employeeId) return [];
  const shortcuts: { key: "leave" | "correction" | "letter" | "mission" | "question"; to: To }[] = [
    { key: "leave", to: "/leave" },
    ...(attendanceAccess(me).mine ? [{ key: "correction", to: "/my-attendance" } as const] : []),
    { key: "letter", to: "/my-letters" },
    { key: "mission", to: "/my-missions" },
    { key: "question", to: "/my-tickets" },
  ];
  return shortcuts;
}
