import * as v from "valibot";
import { email, rawText, trimmed } from "./body";
import { publicCvMaxBytes } from "./public-vacancy";
import { ScreeningAnswer } from "./screening-questions-bodies";
import { matching, record, wrong } from "./values";

/** Ends a vacancy's public link. */
export const publicVacancyToken = matching(/^[\w-]{22}$/);

/** Sent as a form, so that every field but the file is a text. */
export const PublicApplication = record({
  fullName: trimmed(120),
  phone: trimmed(20, 6),
  email: v.optional(email),
  city: v.optional(trimmed(100)),
  answers: v.optional(v.pipe(rawText(20_000), v.parseJson({}, "INVALID_VALUE"), v.array(ScreeningAnswer))),
  consent: v.literal("true", wrong("INVALID_VALUE")),
  formToken: rawText(200, 10),
  website: rawText(200, 0), // hidden from people: what fills it in is a program
  cv: v.pipe(
    v.file(wrong("INVALID_VALUE")),
    v.mimeType(["application/pdf"], "INVALID_VALUE"),
    v.maxSize(publicCvMaxBytes, "TOO_BIG"),
  ),
});
export type PublicApplication = v.InferInput<typeof PublicApplication>;
