import { expect, test } from "vitest";
import type { Me, PermissionGrant } from "../contracts/me";
import { attendanceAccess, attendanceLandingPath, canOpenTeamAttendance } from "./access";

const me = (
  employeeId: string | null,
  grants: Partial<Record<PermissionGrant["permission"], PermissionGrant["scopes"]>>,
) =>
  ({
    user: { employeeId },
    permissions: Object.entries(grants).map(([permission, scopes]) => ({ permission, scopes })),
  }) as unknown as Me;

test.each([
  [null, []],
  [me("e", { "dailyAttendance.read": ["self"], "approval.decide": ["all"] }), ["mine"]],
  [me(null, { "dailyAttendance.read": ["self"] }), []],
  [me("e", { "dailyAttendance.read": ["self", "team"], "overtime.approve": ["self"] }), ["mine", "team"]],
  [me(null, { "dailyAttendance.read": ["team"], "overtime.approve": ["team"] }), ["team", "approvesOvertime"]],
  [me(null, { "dailyAttendance.manage": ["branch"] }), ["manages"]],
  [me(null, { "dailyAttendance.manage": ["all"] }), ["manages", "closesMonth"]],
])("%#: what attendance opens to a user", (user, expected) => {
  const access = attendanceAccess(user);
  expect(Object.entries(access).flatMap(([name, may]) => (may ? name : []))).toEqual(expected);
});

test("who closes months without a team lands on the month", () => {
  const access = attendanceAccess(me(null, { "dailyAttendance.manage": ["all"] }));
  expect([canOpenTeamAttendance(access), attendanceLandingPath(access)]).toEqual([true, "/attendance/month"]);
});
