import { addMonths, monthOf } from "../client/prefs/days";
import type { PayrollRun } from "../contracts/payroll-runs";

type Run = Pick<PayrollRun, "month" | "status">;

const isFinal = ({ status }: Run) => status === "locked" || status === "paid";
/** Its month's pay may still change. */
export const isOpenRun = (run: Run) => !isFinal(run) && run.status !== "cancelled";

/** The month that a legal entity pays next: the first one still open, else the one after the last. */
export function suggestRunMonth(runs: Run[], today: string) {
  const months = (test: (run: Run) => boolean) =>
    runs
      .filter(test)
      .map(({ month }) => monthOf(month))
      .sort();
  const [open] = months(isOpenRun);
  const last = months(isFinal).at(-1);
  return open ?? (last ? addMonths(last, 1) : monthOf(today));
}
