import { createContext, use } from "react";

export const languages = ["ar", "en"] as const;
export const numeralSystems = ["latn", "arab"] as const;
export const colorModes = ["light", "dark", "auto"] as const;

export type Language = (typeof languages)[number];
export type Prefs = {
  language: Language;
  numerals: (typeof numeralSystems)[number];
  colorMode: (typeof colorModes)[number];
};

export const isLanguage = (value: unknown): value is Language => value === "ar" || value === "en";
export const languageDirection = (language: Language) => (language === "ar" ? "rtl" : "ltr");

const storageKey = "zarnel.prefs";

/** What this device remembers; a choice that is missing or unknown takes its default. */
export function loadPrefs(): Prefs {
  const saved = readSaved();
  const known = <Choice>(choices: readonly Choice[], value: unknown) => choices.find((choice) => choice === value);
  return {
    language: known(languages, saved.language) ?? "ar",
    numerals: known(numeralSystems, saved.numerals) ?? "latn",
    colorMode: known(colorModes, saved.colorMode) ?? "auto",
  };
}

function readSaved(): { [Name in keyof Prefs]?: unknown } {
  try {
    return JSON.parse(localStorage.getItem(storageKey) ?? "") ?? {};
  } catch {
    return {}; // nothing stored, storage blocked, or not JSON
  }
}

export function savePrefs(prefs: Prefs) {
  try {
    localStorage.setItem(storageKey, JSON.stringify(prefs));
  } catch {} // storage full or blocked: they last as long as the page
}

export type PrefsContextValue = {
  prefs: Prefs;
  /** The user's own change. */
  setPrefs: (change: Partial<Prefs>) => void;
  /** What the server holds. It is not sent back. */
  applyServerPrefs: (prefs: Prefs) => void;
  /** Who is told of the user's own changes. */
  setRemoteSync: (tell: ((change: Partial<Prefs>) => void) | null) => void;
};

export const PrefsContext = createContext<PrefsContextValue | null>(null);

export function usePrefs() {
  const context = use(PrefsContext);
  if (!context) throw new Error("usePrefs must be used inside PrefsProvider");
  return context;
}
