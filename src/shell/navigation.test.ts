import { expect, test } from "vitest";
import type { Me, PermissionGrant } from "../contracts/me";
import { type RoleTemplateKey, roleTemplates } from "../contracts/role-templates";
import {
  activeNavKey,
  bottomBarEntries,
  buildNavModel,
  type NavModel,
  resolveSpace,
  type Space,
  spaceFromRoute,
} from "./navigation";

type Grants = Partial<Record<PermissionGrant["permission"], PermissionGrant["scopes"]>>;
const listOf = (grants: Grants) =>
  Object.entries(grants).map(([permission, scopes]) => ({ permission, scopes })) as PermissionGrant[];
const user = (grants: Grants, { employeeId = "e" as string | null, pending = {} as Grants } = {}) =>
  ({
    user: { employeeId },
    permissions: listOf(grants),
    pendingPermissions: listOf(pending),
    custodianCategoryIds: [],
  }) as unknown as Me;

const inRole = (role: RoleTemplateKey) => {
  const { permissions, defaultScope } = roleTemplates[role];
  return user(Object.fromEntries(permissions.map((permission) => [permission, [defaultScope]])));
};
const keysOf = (me: Me, space: Space) =>
  (buildNavModel(me).menus[space] ?? []).flatMap(({ items }) => items.map(({ key }) => key)).join(" ");

test.each([
  ["employee", "mine", ""],
  ["line_manager", "mine", "home inbox team recruitment reports"],
  [
    "hr",
    "work",
    "home inbox employees actions recruitment attendanceLeave payroll reports announcements companySettings",
  ],
  ["finance", "work", "home inbox payroll reports companySettings"],
  ["executive", "work", "home inbox employees payroll reports announcements"],
  ["recruiter", "mine", "home inbox recruitment"],
  ["it_admin", "work", "home inbox companySettings"],
  ["system_admin", "work", "home inbox users companySettings"],
] as const)("%s starts in %s and works with: %s", (role, space, work) => {
  expect(buildNavModel(inRole(role)).firstSpace).toBe(space);
  expect(keysOf(inRole(role), "work")).toBe(work);
});

test("who is no employee has the work space alone, with at least the inbox", () => {
  const { spaces } = buildNavModel(user({}, { employeeId: null }));
  expect(spaces).toEqual(["work"]);
  expect(keysOf(user({}, { employeeId: null }), "work")).toBe("home inbox");
});

test("what waits for the second factor is there, and locked", () => {
  const me = user(
    { "letter.issue": ["all"] },
    { pending: { "payrollRun.read": ["all"], "termination.manage": ["all"] } },
  );
  const items = buildNavModel(me).menus.work?.flatMap((group) => group.items);
  expect(items).toContainEqual({ key: "payroll", to: "/payroll", locked: true });
  expect(items).toContainEqual({ key: "actions", to: "/letters", locked: false });
  expect(bottomBarEntries("work", buildNavModel(me).menus.work ?? []).map((entry) => entry.kind)).toEqual([
    "item",
    "item",
    "item",
    "more",
  ]);
});

test.each([
  ["/leave/approvals", "work", "attendanceLeave"],
  ["/leave", "mine", null],
  ["/me/notifications", "mine", "inbox"],
  ["/", null, "home"],
  ["/inbox/1", null, "inbox"],
  ["/employees/import", "work", "companySettings"],
  ["/payrolls", null, null],
])("%s belongs to the space %s, and to %s in the work menu", (path, space, key) => {
  const model = buildNavModel(inRole("hr"));
  expect(spaceFromRoute(model, path)).toBe(space);
  expect(activeNavKey(model.menus.work ?? [], path)).toBe(key);
});

test.each([
  ["line_manager", "team", "/attendance", "/employees"],
  ["hr", "attendanceLeave", "/attendance", "/leave/approvals"],
  ["hr", "actions", "/discipline", "/custody"],
] as const)("%s finds behind %s what there is while its first page is still to come", (role, key, then, now) => {
  const targetIn = (model: NavModel) =>
    model.menus.work?.flatMap(({ items }) => items).find((item) => item.key === key)?.to;
  expect(targetIn(buildNavModel(inRole(role)))).toBe(then);
  expect(targetIn(buildNavModel(inRole(role), (to) => !/^.(attendance|discipline)/.test(to)))).toBe(now);
});

test("a space that was taken away falls back to the first", () => {
  expect(resolveSpace(buildNavModel(inRole("employee")), "work")).toBe("mine");
});

test("an employee's bottom bar has the request button in its middle", () => {
  const entries = bottomBarEntries("mine", buildNavModel(inRole("employee")).menus.mine ?? []);
  expect(entries.map((entry) => (entry.kind === "item" ? entry.item.key : entry.kind))).toEqual([
    "today",
    "myRequests",
    "request",
    "inbox",
    "myFile",
  ]);
});
