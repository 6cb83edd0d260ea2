import * as v from "valibot";
import { type ErrorCode, errorCatalogue } from "../../src/contracts/error-catalogue";
import type { FieldCode } from "../../src/contracts/values";
import { fieldTexts } from "./field-texts";

/** Thrown by a handler to answer an error. The status and the texts are the catalogue's. */
export class Refusal extends Error {
  constructor(
    readonly code: ErrorCode,
    readonly wrong?: { field: string; issue: string }[],
    readonly retryAfter?: number,
  ) {
    super(code);
  }
  get status() {
    return errorCatalogue[this.code].status;
  }
  text(language: "ar" | "en") {
    return errorCatalogue[this.code][language];
  }
  fields(language: "ar" | "en") {
    return this.wrong?.map(({ field, issue }) => {
      // An issue without a code of ours has the library's English sentence.
      const code = Object.hasOwn(fieldTexts, issue) ? (issue as FieldCode) : "INVALID_VALUE";
      return { field, code, message: fieldTexts[code][language] };
    });
  }
}

/** Refuses one field of a body for a reason that the contract cannot know. */
export const wrongField = (field: string, issue: FieldCode) => new Refusal("VALIDATION_FAILED", [{ field, issue }]);

/** What a contract makes of what was sent, or a refusal that names the wrong fields. */
export function checked<Value>(schema: v.GenericSchema<unknown, Value> | undefined, value: unknown) {
  if (!schema) return value as Value;
  const { success, output, issues } = v.safeParse(schema, value);
  if (success) return output;
  const wrong = issues.map((issue) => ({ field: v.getDotPath(issue) ?? "", issue: issue.message }));
  throw new Refusal("VALIDATION_FAILED", wrong);
}
