import * as v from "valibot";
import { email, listFrom, phone, trimmed } from "./body";
import { ScreeningAnswer } from "./screening-questions-bodies";
import { id, record } from "./values";

export const ApplyToInternalVacancy = record({
  coverNote: v.optional(trimmed(1000)),
  cvFileId: v.optional(id),
  answers: v.optional(listFrom(0, 10, ScreeningAnswer), () => []),
});
export type ApplyToInternalVacancy = v.InferInput<typeof ApplyToInternalVacancy>;

export const CreateReferral = record({
  vacancyId: id,
  fullName: trimmed(120),
  phone,
  email: v.optional(email),
  cvFileId: id,
  note: v.optional(trimmed(1000)),
});
export type CreateReferral = v.InferInput<typeof CreateReferral>;
