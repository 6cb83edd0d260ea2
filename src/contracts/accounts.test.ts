import * as v from "valibot";
import { expect, test } from "vitest";
import { AssignRole, ChangeRole, CreateUser, GrantPayrollAccess } from "./accounts-bodies";
import { reasonRule } from "./action-reasons";
import { isKnownErrorCode } from "./error-catalogue";
import { failures } from "./failures";
import { Me } from "./me";
import { isRoleTemplateKey } from "./role-templates";

const id = "00000000-0000-0000-0000-000000000000";
const user = { nameAr: "سارة", nameEn: "Sara" };
const role = { userId: id, roleId: id };

test.each([
  [AssignRole, { ...role, scope: "team" }, []],
  [AssignRole, { ...role, scope: "team", scopeRefId: id }, ["scopeRefId INVALID_VALUE"]],
  [AssignRole, { ...role, scope: "branch" }, ["scopeRefId INVALID_VALUE"]],
  [AssignRole, { ...role, scope: "branch", scopeRefId: id }, []],
  [ChangeRole, { permissions: ["employee.fire"] }, ["permissions.0 INVALID_VALUE"]],
  [CreateUser, user, ["email REQUIRED"]],
  [CreateUser, { ...user, phone: "+9631234567" }, []],
  [CreateUser, { ...user, phone: "+0963123456" }, ["phone INVALID_FORMAT"]],
  [CreateUser, { ...user, phone: "9631234567" }, ["phone INVALID_FORMAT"]],
])("%#: a body is refused at the right field", (schema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

test("payroll access shows totals unless more is asked for", () => {
  expect(v.parse(GrantPayrollAccess, {})).toEqual({ payrollVisibility: "totals" });
});

test("a permission that only a newer server knows does not lock an older app out", () => {
  const me = {
    user: { id, ...user, employeeId: null },
    version: 1,
    preferences: { locale: "ar", numerals: "latn", theme: "system" },
    permissions: [
      { permission: "employee.read", scopes: [] },
      { permission: "moon.read", scopes: ["galaxy"] },
    ],
    mfaRequired: false,
    baseCurrency: "SYP",
  };
  expect(v.parse(Me, me)).toMatchObject({
    permissions: [{ permission: "employee.read", scopes: [] }],
    pendingPermissions: [],
    custodianCategoryIds: [],
  });
  expect(failures(Me, { ...me, version: 0 })).toHaveLength(1);
});

test.each(["toString", "constructor", "", "validation_failed", "NETWORK_ERROR", "Line manager"])(
  "no code: %j",
  (text) => {
    expect([isKnownErrorCode(text), isRoleTemplateKey(text)]).toEqual([false, false]);
  },
);

test("what a change asks as its reason", () => {
  expect(reasonRule("onPrem.supportTunnel.opened")).toEqual({ reason: "required", reasonCodes: [] });
  expect(reasonRule("org.branch.created")).toEqual({ reason: "optional", reasonCodes: [] });
  expect(reasonRule("payroll.payrollEntry.voided")).toEqual({
    reason: "required",
    reasonCodes: ["mistake", "duplicate", "other"],
  });
});
