import { hasPermission } from "../client/session/session-data";
import type { Me } from "../contracts/me";
import { type AssistantRecipeKey, assistantRecipeKeys, assistantRecipes } from "../contracts/recipes";

export const canUseRecipe = (me: Me | null, key: AssistantRecipeKey) =>
  assistantRecipes[key].anyOf.some((permission) => hasPermission(me, permission));
export const canUseAnyRecipe = (me: Me | null) => assistantRecipeKeys.some((key) => canUseRecipe(me, key));
