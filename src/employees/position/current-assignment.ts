import { isInForce } from "../../client/prefs/days";
import type { Assignment } from "../../contracts/assignments";

type Period = Pick<Assignment, "validFrom" | "validTo" | "voidedAt">;

/** Where somebody works on a day; before their first day, where they are going to. */
export function currentAssignment<Row extends Period>(rows: Row[], day: string) {
  const live = rows.filter(({ voidedAt }) => !voidedAt);
  return live.find((row) => isInForce(row, day)) ?? live[0];
}
