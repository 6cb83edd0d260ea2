import type { Role, UserRole } from "../../src/contracts/accounts";
import type { Employee } from "../../src/contracts/employees";
import type { Permission } from "../../src/contracts/permissions";
import { type RoleTemplateKey, roleTemplates } from "../../src/contracts/role-templates";
import type { MfaMethod } from "../../src/contracts/session";
import type { User } from "./access";
import type { MakeTable } from "./table";

/** A sign-in account, with what only the server knows of it. */
export type Account = User & {
  phone: string | null;
  status: "active" | "disabled";
  locked: boolean;
  lockedUntil: string | null;
  failedSignIns: number;
  mfaMethods: MfaMethod[];
  /** The authenticator's key: `next` until its first code has confirmed it. */
  totp: { secret: string | null; next: string | null };
  preferences: {
    locale: "ar" | "en" | null;
    numerals: "latn" | "arab" | null;
    theme: "light" | "dark" | "system" | null;
  };
  preferencesVersion: number;
};

export type Staff = {
  /** What stands before the @; those who work without a desk sign in with their number. */
  name: string | null;
  role: RoleTemplateKey;
  employee: Pick<Employee, "id" | "nameAr" | "nameEn" | "mobile" | "employmentState"> | null;
};

const seesSalaries = new Set<RoleTemplateKey>(["hr", "finance", "executive"]);

export function seedAccounts(table: MakeTable, staff: Staff[], authenticatorKey: string) {
  const templates = Object.entries(roleTemplates) as [RoleTemplateKey, (typeof roleTemplates)[RoleTemplateKey]][];
  const roles = table<Role>("roles", "NOT_FOUND", [
    ...templates.map(([key, { nameAr, nameEn, permissions }]) => ({
      key,
      nameAr,
      nameEn,
      permissions,
      basedOnRoleId: null,
      archivedAt: null,
    })),
    {
      key: null,
      nameAr: "منح صلاحية الرواتب",
      nameEn: "Payroll access",
      permissions: ["payrollAccess.grant"] as Permission[],
      basedOnRoleId: null,
      archivedAt: null,
    },
  ]);
  const directory = roles.add({
    key: null,
    nameAr: "دليل الموظفين",
    nameEn: "Employee directory",
    permissions: ["employee.read"],
    basedOnRoleId: null,
    archivedAt: null,
  });
  const roleOf = (key: RoleTemplateKey | null) => roles.find((role) => role.key === key)?.id ?? "";

  const users = table<Account>("users", "NOT_FOUND");
  const userRoles = table<UserRole>("userRoles", "NOT_FOUND");

  const give = (userId: string, roleId: string, scope: UserRole["scope"], payrollAccess: boolean) =>
    userRoles.add({
      userId,
      roleId,
      scope,
      scopeRefId: null,
      payrollAccess,
      payrollVisibility: payrollAccess ? "full" : null,
      payrollAccessGrantedBy: null,
      payrollAccessGrantedAt: null,
      createdBy: null,
      revokedBy: null,
      revokedAt: null,
    });

  const openAccount = (account: Partial<Account> & Pick<Account, "nameAr" | "nameEn">) =>
    users.add({
      employeeId: null,
      email: null,
      phone: null,
      status: "active",
      locked: false,
      lockedUntil: null,
      failedSignIns: 0,
      mfaRequired: false,
      mfaMethods: [],
      totp: { secret: null, next: null },
      preferences: { locale: null, numerals: null, theme: null },
      preferencesVersion: 1,
      ...account,
    });

  for (const { name, role, employee } of staff) {
    const mfaMethods: MfaMethod[] = name === "authenticator" ? ["totp"] : name === "codes" ? ["email", "whatsapp"] : [];
    const { id } = openAccount({
      employeeId: employee?.id ?? null,
      nameAr: employee?.nameAr ?? employee?.nameEn ?? "مدير النظام",
      nameEn: employee?.nameEn ?? employee?.nameAr ?? "System admin",
      email: name && `${name}@acme.example`,
      phone: employee?.mobile ?? null,
      status: employee?.employmentState === "archived" ? "disabled" : "active",
      mfaRequired: mfaMethods.length > 0,
      mfaMethods,
      totp: { secret: name === "authenticator" ? authenticatorKey : null, next: null },
    });
    if (employee) give(id, roleOf("employee"), "self", false);
    if (role !== "employee") give(id, roleOf(role), roleTemplates[role].defaultScope, seesSalaries.has(role));
    if (role === "it_admin") give(id, directory.id, "all", false); // hands out the devices, so must find who gets them
    if (role === "system_admin") give(id, roleOf(null), "all", true);
  }
  /** Whoever is an employee sees their own file from the first moment. */
  const openWithRole: typeof openAccount = (account) => {
    const opened = openAccount(account);
    if (opened.employeeId) give(opened.id, roleOf("employee"), "self", false);
    return opened;
  };
  return { roles, users, userRoles, openAccount: openWithRole };
}
