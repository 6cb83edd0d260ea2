import { UserPreferences } from "../../contracts/me";
import type { ChangePreferences } from "../../contracts/me-bodies";
import { path } from "../api/path";
import { api } from "../api/request";
import type { Prefs } from "./prefs";

export const updateMyPreferences = (body: ChangePreferences, version: number) =>
  api.patch(path`/me/preferences`, UserPreferences, { body, ifMatch: version });

type Theme = NonNullable<ChangePreferences["theme"]>;
export const toServerTheme = (mode: Prefs["colorMode"]): Theme => (mode === "auto" ? "system" : mode);
export const fromServerTheme = (theme: Theme): Prefs["colorMode"] => (theme === "system" ? "auto" : theme);

export const toServerPrefs = ({ language, numerals, colorMode }: Partial<Prefs>): ChangePreferences => ({
  ...(language && { locale: language }),
  ...(numerals && { numerals }),
  ...(colorMode && { theme: toServerTheme(colorMode) }),
});
