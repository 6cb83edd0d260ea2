/*
 * Finds changes that touch final months and turns them into differences to pay later. candidatesOf
 * lists people whose input differs from what a final run used; calculate runs the engine on the
 * old and the new input and stores a pending item if the net differs. Both share the compared map,
 * which lives in memory: a calculation takes the person off the list until their input changes
 * again.
 */
import { nextMonth } from "../../src/contracts/deduction-plan";
import type { RetroCandidate } from "../../src/contracts/retro-items";
import type { Asker } from "../core/access";
import { Refusal } from "../core/refusal";
import type { WithRuns } from "./area";
import { toCents } from "./cents";
import { changeOf, costsOf, netSumsOf } from "./difference";
import { calculatePay, type EngineInput } from "./engine";
import type { RetroRow } from "./records";
import { isFinal, type RunRow } from "./runs";

/** What a change in a locked month makes payable later. */
export function makeRetro({ audit, employees, payrollRuns, retroItems, pay }: WithRuns) {
  /** The month as it was last compared: nobody is asked about the same change twice. */
  const compared = new Map<string, string>();
  // Run and person together, so that one person's months are compared independently.
  const keyOf = (run: RunRow, employeeId: string) => `${run.id} ${employeeId}`;
  // Both functions read the input here because its JSON text is compared: a reading in another
  // shape would put people back on the list.
  const inputNow = (run: RunRow, employeeId: string) => pay.readerOf(run)(employees.get(employeeId));

  const finalRunsOf = (legalEntityId: string) =>
    payrollRuns.where((run) => run.legalEntityId === legalEntityId && isFinal(run));

  const candidatesOf = (legalEntityId: string): RetroCandidate[] =>
    finalRunsOf(legalEntityId).flatMap((run) =>
      [...pay.changedIn(run).changed].flatMap(([employeeId, reasons]) =>
        compared.get(keyOf(run, employeeId)) === JSON.stringify(inputNow(run, employeeId))
          ? []
          : {
              employeeId,
              employeeCode: employees.get(employeeId).employeeCode,
              month: run.month,
              payrollRunId: run.id,
              reasons,
              since: null,
            },
      ),
    );

  /** Null when the month comes out as it was paid. */
  function calculate(by: Asker, employeeId: string, month: string): RetroRow | null {
    const run = pay.finalRunOf(employeeId, month);
    const paid = run && pay.personIn(run, employeeId);
    if (!run || !paid) throw new Refusal("PAYROLL_RETRO_MONTH_NOT_LOCKED");
    // Differences build on each other. If 100 was paid and a first change made it 120, the item
    // holds 20; a second change to 130 starts from that item's input and adds 10, not 30.
    const last = retroItems
      .of(employeeId)
      .filter((item) => item.originalMonth === month && item.status !== "cancelled")
      .at(-1);
    const input = inputNow(run, employeeId);
    // Each result sits in a list of one, since the summing helpers take a list of people.
    const [before, now] = [last?.input ?? paid.input, input].map((each: EngineInput) => [calculatePay(each)]);
    // This comes before the input is noted as compared, so a person whose pay cannot be worked out
    // stays a candidate.
    if (!before?.[0]?.result || !now?.[0]?.result) throw new Refusal("PAYROLL_INPUT_INVALID");
    const net = (currency: "SYP" | "USD") =>
      changeOf("payroll.net", currency, netSumsOf(before, currency), netSumsOf(now, currency));
    const preview = {
      net: { SYP: net("SYP"), USD: net("USD") },
      employerCostSypEquivalent: changeOf("payroll.result", "SYP", costsOf(before), costsOf(now)),
    };
    const difference = { SYP: amountOf(preview.net.SYP), USD: amountOf(preview.net.USD) };
    // Noted before the early return below, so a change that makes no difference to the net also
    // leaves the list.
    compared.set(keyOf(run, employeeId), JSON.stringify(input));
    // The net alone decides; a change in the employer's cost by itself creates no item.
    if (!toCents(difference.SYP) && !toCents(difference.USD)) return null;
    // Months as year-month text sort correctly as strings. A correction to March while May is the
    // latest final month is meant for June.
    const lastFinal = finalRunsOf(run.legalEntityId).reduce(
      (latest, one) => (one.month > latest ? one.month : latest),
      month,
    );
    // The input is stored with the item because the next calculation for this month starts from
    // it.
    const change = () =>
      retroItems.add({
        employeeId,
        employeeCode: employees.get(employeeId).employeeCode,
        originalMonth: month,
        originalRunId: run.id,
        baseRetroItemId: last?.id ?? null,
        preview,
        difference,
        input,
        payMonth: nextMonth(lastFinal, 1),
        status: "pending",
        includedRunId: null,
        triggeredBy: by.user.id,
      });
    return audit("payroll.retroItem.calculated", { by, about: employeeId, change });
  }

  return { candidatesOf, calculate };
}

/**
 * A change whose value is not a money object counts as no difference.
 */
const amountOf = ({ value }: ReturnType<typeof changeOf>) => (typeof value === "object" ? value.amount : "0");
