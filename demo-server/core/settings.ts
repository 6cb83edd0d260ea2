import type * as v from "valibot";
import { featureList } from "../../src/contracts/features";
import { companySettings } from "../../src/contracts/settings-registry";

type Registry = typeof companySettings;
export type Settings = { [Name in keyof Registry]: v.InferOutput<Registry[Name]["schema"]> };

/** What the company has decided; the registry decides the rest. */
export function makeSettings() {
  const decided: Partial<Settings> = {};
  return {
    /** What is switched on for the company. */
    features: { ...featureList, biometricDevices: true },
    setting: <Name extends keyof Settings>(name: Name) =>
      (decided[name] ?? companySettings[name].default) as Settings[Name],
    decide: (changes: Partial<Settings>) => void Object.assign(decided, changes),
  };
}
