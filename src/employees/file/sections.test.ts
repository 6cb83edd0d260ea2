import { expect, test } from "vitest";
import type { Me, PermissionGrant } from "../../contracts/me";
import type { Permission } from "../../contracts/permissions";
import type { Session } from "../../contracts/session";
import { fileAccess } from "./file-access";
import { fileSections } from "./sections";

type Grants = Partial<Record<Permission, PermissionGrant["scopes"]>>;
const listed = (grants: Grants = {}) =>
  Object.entries(grants).map(([permission, scopes]) => ({ permission, scopes })) as PermissionGrant[];

type Case = {
  own?: boolean;
  holds?: Grants;
  pending?: Grants;
  keeps?: string[];
  verified?: boolean;
  methods?: string[];
};

test.each<[string, Case, string[]]>([
  [
    "rights over their own records alone, on a colleague's file",
    { holds: { "payslip.read": ["self"], "custody.read": ["self"] } },
    [],
  ],
  ["the same on their own", { own: true, holds: { "payslip.read": ["self"] } }, ["payslips"]],
  ["a right to change, and none to identity", { holds: { "employee.update": ["all"] } }, ["personal", "custom"]],
  [
    "rights that wait for the second factor",
    { pending: { "payProfile.read": ["all"], "assignment.read": ["all"], "employee.read.identity": ["branch"] } },
    ["personal", "dependents locked", "custom", "pay locked"],
  ],
  ["the same without a way to take it", { methods: [], pending: { "payProfile.read": ["all"] } }, []],
  ["a bank right, unverified", { holds: { "employee.read.bank": ["all"] } }, ["payment locked"]],
  ["a bank right, verified", { verified: true, holds: { "employee.read.bank": ["all"] } }, ["payment"]],
  ["a category of items to keep", { keeps: ["devices"] }, ["custody"]],
  ["one kind of paper to read", { holds: { "probationReview.read": ["team"] } }, ["documents"]],
])("with %s a user sees of a file", (_, { own, holds, pending, keeps = [], verified = false, methods }, expected) => {
  const me = {
    user: { employeeId: own ? "file" : "other" },
    permissions: listed(holds),
    pendingPermissions: listed(pending),
    custodianCategoryIds: keeps,
    mfaRequired: true,
  } as unknown as Me;
  const session = { mfaVerified: verified, mfaMethods: methods ?? ["totp"] } as Session;
  const access = fileAccess(me, session, { id: "file", status: "active" });
  const seen = fileSections.flatMap(({ name, shows }) => {
    const sight = shows(access);
    return sight ? [sight === "locked" ? `${name} locked` : name] : [];
  });
  expect(seen).toEqual(expected);
});
