/*
 * Turns roles and their scopes into text for the pages and dialogs, with hooks that return a
 * function to call for each row. Branches and departments are read through the query cache.
 */
import { useQuery } from "@tanstack/react-query";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Role, UserRole } from "../../contracts/accounts";
import { type RoleTemplateKey, roleTemplates } from "../../contracts/role-templates";
import { orgListQuery } from "../../employees/organisation/structure-data";

/** The places on which a role may be given; none until they have been read. */
export function usePlaces() {
  const { data: branches = [] } = useQuery(orgListQuery("branches"));
  const { data: departments = [] } = useQuery(orgListQuery("departments"));
  return { branches, departments };
}

/**
 * A role without a key has no template. `Object.hasOwn` keeps a key like `toString` from matching
 * something inherited.
 */
export const templateOf = ({ key }: Role) =>
  key !== null && Object.hasOwn(roleTemplates, key) ? roleTemplates[key as RoleTemplateKey] : undefined;

export function useRoleName() {
  const nameOf = useLocalizedName();
  // The role's own name comes first, then its template's, and `""` for a role not found.
  return (role: Role | undefined) => (role && (nameOf(role) || nameOf(templateOf(role) ?? role))) || "";
}

/** On whom a role acts: `Branch: Aleppo`. */
export function useScopeLabel() {
  const t = useT();
  const nameOf = useLocalizedName();
  const { branches, departments } = usePlaces();
  return ({ scope, scopeRefId }: UserRole) => {
    // Without a matching place, as while the lists load, the scope's text stands alone.
    const place = (scope === "branch" ? branches : departments).find(({ id }) => id === scopeRefId);
    const text = t(`admin.scope.${scope}`);
    return place ? `${text}: ${nameOf(place)}` : text;
  };
}
