import { localIsoDate } from "../client/prefs/days";
import type { Employee } from "../contracts/employees";

/** From when a change holds unless somebody says otherwise: today, or the hiring day that is still to come. */
export function firstDayOfChange({ hireDate }: Pick<Employee, "hireDate">) {
  const today = localIsoDate();
  return hireDate > today ? hireDate : today;
}
