import * as v from "valibot";
import { changeOf, optionalText, rawText } from "./body";
import { editableSettings } from "./company-settings";
import { locale } from "./values";

type Settings = typeof editableSettings;
type Nullable = { [Name in keyof Settings]: v.NullableSchema<Settings[Name]["schema"], undefined> };
const nullable = Object.fromEntries(
  Object.entries(editableSettings).map(([name, { schema }]) => [name, v.nullable(schema as v.GenericSchema)]),
) as Nullable;

export const ChangeTenantSettings = changeOf({
  nameAr: optionalText(200),
  nameEn: optionalText(200),
  defaultLocale: locale,
  timezone: rawText(64),
  ...nullable,
});
export type ChangeTenantSettings = v.InferInput<typeof ChangeTenantSettings>;
