import { isApiError } from "../../client/api/errors";

const prefix = "minimumWage.";

/** The least basic salary that the server would take, which it names in a refusal's field: `minimumWage.750`. */
export function minimumWageFromError(error: unknown) {
  if (!isApiError(error, "SALARY_BELOW_MINIMUM_WAGE")) return undefined;
  const amount = error.details.find(({ field }) => field.startsWith(prefix))?.field.slice(prefix.length);
  return amount?.trim() && Number.isFinite(Number(amount)) ? Number(amount) : undefined;
}
