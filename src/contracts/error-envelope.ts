import * as v from "valibot";
import { record } from "./values";

/** The body of every failed answer. Read leniently: an error that cannot be read tells nobody anything. */
export const ErrorEnvelope = record({
  code: v.string(),
  message: v.fallback(v.string(), ""),
  details: v.fallback(v.array(record({ field: v.string(), code: v.string(), message: v.string() })), []),
  requestId: v.fallback(v.nullable(v.string()), null),
});
export type ErrorEnvelope = v.InferOutput<typeof ErrorEnvelope>;
export type FieldError = ErrorEnvelope["details"][number];
