import { TenantPublicInfo } from "../../src/contracts/company";
import { FeatureFlags } from "../../src/contracts/features";
import { Me, UserPreferences } from "../../src/contracts/me";
import { ChangePreferences } from "../../src/contracts/me-bodies";
import type { Company } from "../company";
import { Refusal } from "../core/refusal";

import type { Route } from "../core/server";
import { isKeptBy } from "../employees/custody";

export function meRoutes(route: Route, { tenant, features, users, custodyCategories }: Company) {
  route("GET /tenant", { open: true, answer: TenantPublicInfo, handle: () => tenant });

  route("GET /tenant/features", { answer: FeatureFlags, handle: () => features });

  route("GET /me", {
    answer: Me,
    handle: ({ asker: { user, session, permissions, pendingPermissions } }) => {
      const { preferences, preferencesVersion, mfaRequired } = users.get(user.id);
      return {
        user: { id: user.id, nameAr: user.nameAr, nameEn: user.nameEn, employeeId: user.employeeId },
        version: preferencesVersion,
        preferences: {
          locale: preferences.locale ?? tenant.defaultLocale,
          numerals: preferences.numerals ?? tenant.defaultNumerals,
          theme: preferences.theme ?? tenant.defaultTheme,
        },
        permissions,
        pendingPermissions,
        mfaRequired,
        custodianCategoryIds: custodyCategories.where(isKeptBy(user.id)).map(({ id }) => id),
        baseCurrency: "SYP",
        internalAccess: session.internalAccess,
      };
    },
  });

  route("PATCH /me/preferences", {
    body: ChangePreferences,
    answer: UserPreferences,
    handle: ({ asker, body, ifMatch }) => {
      const { preferences, preferencesVersion } = users.get(asker.user.id);
      if (Number.isNaN(ifMatch)) throw new Refusal("PRECONDITION_REQUIRED");
      if (ifMatch !== preferencesVersion) throw new Refusal("VERSION_MISMATCH");
      const changed = { preferences: { ...preferences, ...body }, preferencesVersion: preferencesVersion + 1 };
      users.set(asker.user.id, changed);
      return { version: changed.preferencesVersion, ...changed.preferences };
    },
  });
}
