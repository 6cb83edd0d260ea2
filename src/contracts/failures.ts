import * as v from "valibot";

/** What a body is refused for, as `path CODE`: for the tables of cases in tests. */
export const failures = (schema: v.GenericSchema, input: unknown) =>
  (v.safeParse(schema, input).issues ?? []).map((issue) => `${v.getDotPath(issue) ?? ""} ${issue.message}`.trim());
