import * as v from "valibot";
import { code, id, record, whole } from "./values";

export const screeningQuestionTypes = ["yes_no", "short_text", "choice"] as const;

/** A question as applicants see it. */
export const question = {
  id,
  position: whole,
  kind: code(screeningQuestionTypes),
  textAr: v.string(),
  textEn: v.string(),
  choices: v.nullable(v.array(record({ key: v.string(), ar: v.string(), en: v.string() }))),
  required: v.boolean(),
};

export const ScreeningQuestion = record({
  ...question,
  // The answer that an applicant must give: yes, no or the key of a choice.
  knockoutExpect: v.nullish(v.union([v.boolean(), v.string()])),
});
export type ScreeningQuestion = v.InferOutput<typeof ScreeningQuestion>;
