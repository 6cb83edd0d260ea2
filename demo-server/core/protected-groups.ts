import type { Permission } from "../../src/contracts/permissions";

/** What only some may read of an employee. */
export const protectedGroups = {
  identity: {
    permission: "employee.read.identity",
    fields: ["motherNameAr", "birthDate", "birthPlace", "nationalId", "passportNumber", "socialInsuranceNumber"],
  },
  health: { permission: "employee.read.health", fields: ["healthNotes", "disability"] },
  bank: { permission: "employee.read.bank", fields: ["accountNumber", "iban", "walletNumber"] },
  payroll: { permission: "payProfile.read", fields: ["basicSalary"] },
} as const satisfies Record<string, { permission: Permission; fields: readonly string[] }>;
export type ProtectedGroup = keyof typeof protectedGroups;
export const groupNames = Object.keys(protectedGroups) as ProtectedGroup[];

export const isIn = (group: ProtectedGroup, field: string) =>
  (protectedGroups[group].fields as readonly string[]).includes(field);
