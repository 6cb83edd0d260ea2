import * as v from "valibot";
import { boolean, listFrom, ownCode, rawText, trimmed } from "./body";
import { screeningQuestionTypes } from "./screening-questions";
import { id, oneOf, record, wrong } from "./values";

export const ScreeningChoice = record({ key: ownCode, ar: trimmed(200), en: trimmed(200) });

/** Takes the place of all the questions there were. */
export const SaveVacancyQuestions = record({
  questions: v.array(
    record({
      kind: oneOf(screeningQuestionTypes),
      textAr: trimmed(300),
      textEn: trimmed(300),
      choices: v.nullish(listFrom(2, 10, ScreeningChoice)),
      knockoutExpect: v.nullish(v.union([v.boolean(), rawText(40, 0)], "INVALID_VALUE")),
      required: v.optional(boolean),
    }),
    wrong("INVALID_VALUE"),
  ),
});
export type SaveVacancyQuestions = v.InferInput<typeof SaveVacancyQuestions>;

export const ScreeningAnswer = record({
  questionId: id,
  answer: v.union([v.boolean(), trimmed(500, 0)], wrong("INVALID_VALUE")),
});
export type ScreeningAnswer = v.InferInput<typeof ScreeningAnswer>;
