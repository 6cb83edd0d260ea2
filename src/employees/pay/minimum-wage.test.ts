import { expect, test } from "vitest";
import { ApiRequestError } from "../../client/api/errors";
import { minimumWageFromError } from "./minimum-wage";

const refusal = (code: string, ...fields: string[]) =>
  new ApiRequestError(
    422,
    code,
    "",
    fields.map((field) => ({ field, code: "TOO_SMALL", message: "" })),
  );
const belowMinimum = "SALARY_BELOW_MINIMUM_WAGE";

test.each([
  [refusal(belowMinimum, "amount", "minimumWage.750"), 750],
  [refusal(belowMinimum, "minimumWage.750.5"), 750.5],
  [refusal(belowMinimum, "minimumWage.x"), undefined],
  [refusal(belowMinimum, "minimumWage."), undefined],
  [refusal(belowMinimum), undefined],
  [refusal("VALIDATION_FAILED", "minimumWage.750"), undefined],
  [new Error("minimumWage.750"), undefined],
])("a refusal names the minimum wage or does not: %#", (error, expected) => {
  expect(minimumWageFromError(error)).toBe(expected);
});
