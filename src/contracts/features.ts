import * as v from "valibot";
import { record } from "./values";

/** What can be switched off for a company, and where it stands at first. */
export const featureList = {
  whatsapp: false,
  vessa: true,
  biometricDevices: false,
  internalServiceDesk: false,
  recruitmentPublicApply: true,
};

const flag = v.optional(v.boolean());
export const FeatureFlags = record({
  whatsapp: flag,
  vessa: flag,
  biometricDevices: flag,
  internalServiceDesk: flag,
  recruitmentPublicApply: flag,
} satisfies Record<keyof typeof featureList, unknown>);
export type FeatureFlags = v.InferOutput<typeof FeatureFlags>;
