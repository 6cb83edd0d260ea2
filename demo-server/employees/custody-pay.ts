import type { Ground } from "../company";
import { dayOf } from "../core/clock";

/** What was lost and is paid back comes off the pay of the month in which that was settled. */
export const takeLossesFromPay = ({ custodyLines, payInputs }: Ground) =>
  payInputs.give(({ employeeId, month }) =>
    custodyLines
      .where((line) => line.employeeId === employeeId && line.settlement === "deducted")
      .flatMap(({ id, settlementAmount, closedAt }) =>
        settlementAmount && closedAt && dayOf(closedAt).startsWith(month)
          ? { code: "deduction", value: settlementAmount, source: { entityType: "custodyAssignment", entityId: id } }
          : [],
      ),
  );
