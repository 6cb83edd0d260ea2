import * as v from "valibot";
import { posting } from "./job-board";
import { question } from "./screening-questions";
import { BilingualName, record } from "./values";

export const publicCvMaxBytes = 5 * 1024 * 1024;

/** A vacancy as anybody with its link sees it. */
export const PublicVacancy = record({
  companyName: BilingualName,
  ...posting,
  city: BilingualName,
  questions: v.array(record(question)),
  consent: record({ ar: v.string(), en: v.string(), version: v.union([v.string(), v.number()]) }),
  formToken: v.string(),
});
export type PublicVacancy = v.InferOutput<typeof PublicVacancy>;
