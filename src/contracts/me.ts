import * as v from "valibot";
import { isPermission, type Permission, type PermissionScope } from "./permissions";
import { InternalAccess } from "./session";
import { bothNames, currency, id, locale, nullableId, numerals, record, theme, whole } from "./values";

export type PermissionGrant = { permission: Permission; scopes: PermissionScope[] };

const grants = v.pipe(
  v.array(record({ permission: v.string(), scopes: v.array(v.string()) })),
  v.transform((list) => list.filter(({ permission }) => isPermission(permission)) as PermissionGrant[]),
);

export const Me = record({
  user: record({ id, ...bothNames, employeeId: nullableId }),
  version: v.pipe(whole, v.minValue(1)),
  preferences: record({ locale, numerals, theme }),
  permissions: grants,
  mfaRequired: v.boolean(),
  pendingPermissions: v.optional(grants, []),
  custodianCategoryIds: v.optional(v.array(id), []),
  baseCurrency: currency,
  internalAccess: v.optional(InternalAccess),
});
export type Me = v.InferOutput<typeof Me>;

/** The user's own choices; null where the company's default holds. */
export const UserPreferences = record({
  version: whole,
  locale: v.nullable(locale),
  numerals: v.nullable(numerals),
  theme: v.nullable(theme),
});
export type UserPreferences = v.InferOutput<typeof UserPreferences>;
