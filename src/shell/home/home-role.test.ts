import { expect, test } from "vitest";
import type { Me } from "../../contracts/me";
import type { Permission, PermissionScope } from "../../contracts/permissions";
import { homeRoleOf } from "./home-role";

const roleWith = (...grants: [Permission, ...PermissionScope[]][]) =>
  homeRoleOf({ permissions: grants.map(([permission, ...scopes]) => ({ permission, scopes })) } as Me);

test.each([
  [
    "hr",
    [
      ["employee.create", "branch"],
      ["payrollRun.lock", "all"],
    ],
  ],
  ["other", [["employee.update", "self"]]],
  [
    "finance",
    [
      ["payrollRun.markPaid", "all"],
      ["setting.update", "all"],
    ],
  ],
  ["executive", [["report.read.executive", "all"]]],
  [
    "admin",
    [
      ["role.manage", "all"],
      ["employee.read", "team"],
    ],
  ],
  ["manager", [["employee.read", "self", "team"]]],
  ["other", [["employee.read", "all"]]],
] as [string, [Permission, ...PermissionScope[]][]][])("%s sees the dashboard of %j", (role, grants) => {
  expect(roleWith(...grants)).toBe(role);
});
