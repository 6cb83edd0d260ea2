import { hasPermission } from "../client/session/session-data";
import type { Me } from "../contracts/me";
import { type AssistantRecipeKey, assistantRecipeKeys, assistantRecipes } from "../contracts/recipes";

export const canUseRecipe = (me: Me | null, key: AssistantRecipeKey) =>
  assistantRecipes[key].anyOf.some((permission) => hasPermission(me, permission));
export const canUseAnyRecipe = (me: Me | null) => assistantRecipeKeys.some((key) => canUseRecipe(me, key));

/** The pages of system administration, in the order of their tabs. */
export const adminSections = [
  { key: "users", to: "/admin/users", permission: "user.read" },
  { key: "roles", to: "/admin/roles", permission: "role.read" },
  { key: "flows", to: "/admin/approval-flows", permission: "approvalFlow.manage" },
  { key: "audit", to: "/admin/audit-log", permission: "auditLog.read" },
] as const;
export type AdminSection = (typeof adminSections)[number]["key"];
