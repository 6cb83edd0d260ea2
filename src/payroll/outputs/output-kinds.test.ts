/*
 * Checks which kinds of file a set of grants opens up, and in what order. Without a user there are
 * none. A "self" scope on `employee.read.bank` adds nothing to the cash sheet, while "branch"
 * beside it brings in both payment files.
 */
import { expect, test } from "vitest";
import type { Me, PermissionGrant } from "../../contracts/me";
import { outputKindsFor } from "./output-kinds";

const me = (grants: Partial<Record<PermissionGrant["permission"], PermissionGrant["scopes"]>>) =>
  ({ permissions: Object.entries(grants).map(([permission, scopes]) => ({ permission, scopes })) }) as unknown as Me;

test.each([
  [null, []],
  [me({ "payrollRun.export": ["all"] }), ["cash_sheet"]],
  [me({ "payrollRun.export": ["all"], "employee.read.bank": ["self"] }), ["cash_sheet"]],
  [
    me({ "payrollRun.export": ["all"], "employee.read.bank": ["self", "branch"] }),
    ["bank_file", "sham_cash_file", "cash_sheet"],
  ],
  [me({ "report.read.payroll": ["all"], "payslip.read": ["self"] }), ["payslip_bundle"]],
])("%#: the files that a user may have made", (user, kinds) => {
  expect(outputKindsFor(user)).toEqual(kinds);
});
