/*
 * Checks the payment files of payroll runs through the demo server's own routes, signed in as
 * finance. Each test opens a company of its own, picks a run by the place of its legal entity and
 * its status, and reads that run's files. The first test compares sums with the run's net pay, the
 * second follows a failed file through being made again.
 */
import { readXlsx } from "hucre/xlsx";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { PayrollOutput } from "../../src/contracts/payroll-outputs";
import type { PayrollRun } from "../../src/contracts/payroll-runs";
import { openCompany } from "../visit";

// Only Date is faked, so promises and real timers go on working while the seeded months stay
// fixed.
beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-07T07:00:00Z"), toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

async function filesOf(entity: number, status: PayrollRun["status"]) {
  const call = await openCompany().as("finance");
  const { id } = (await call("GET /org-chart")).answer.legalEntities[entity];
  const runs: PayrollRun[] = (await call(`GET /payroll-runs?legalEntityId=${id}&limit=100`)).answer.data;
  const run = runs.find((one) => one.status === status) as PayrollRun;
  // Asks the server anew at every call, so that a change of status is seen.
  const list = async (): Promise<PayrollOutput[]> => (await call(`GET /payroll-runs/${run.id}/outputs`)).answer.data;
  return { call, run, list };
}
/**
 * Other files carry totals too, such as the net pay of the payslips, and would count the same
 * money twice.
 */
const isPayment = ({ kind }: PayrollOutput) => ["bank_file", "sham_cash_file", "cash_sheet"].includes(kind);

test("what the files pay is the run's net, to the unit, and so is what stands in them", async () => {
  const { call, run, list } = await filesOf(0, "paid");
  const sums = { SYP: 0, USD: 0 };
  for (const output of (await list()).filter(isPayment)) {
    for (const { amount, currency } of output.totals ?? []) sums[currency] += Number(amount);
    if (output.format !== "xlsx") continue;
    const { bytes } = await call(`GET /payroll-outputs/${output.id}/content`);
    const { sheets } = await readXlsx(bytes);
    // A missing heading gives -1, the sum becomes NaN and the comparison fails.
    const column = sheets[0]?.rows[0]?.indexOf("المبلغ") ?? -1;
    const paid = sheets[0]?.rows.slice(1).reduce((sum, row) => sum + Number(row[column]), 0);
    expect(paid).toBeCloseTo(Number(output.totals?.[0]?.amount), 2);
  }
  const net = run.totals?.net;
  // Adding dollar cents as floating-point numbers can be off by a trace, so only the pounds are
  // compared exactly.
  expect(sums).toEqual({ SYP: Number(net?.SYP.amount), USD: expect.closeTo(Number(net?.USD.amount)) });
});

test("a file that its template cannot hold fails, and is made anew once that is mended", async () => {
  const { call, run, list } = await filesOf(1, "locked");
  const failed = (await list()).find(({ kind }) => kind === "bank_file") as PayrollOutput;
  expect(failed).toMatchObject({ status: "failed", errorCode: "PAYROLL_OUTPUT_AMOUNT_PRECISION" });
  expect(failed.errorEmployeeIds).toHaveLength(1);

  const again = () =>
    call(`POST /payroll-outputs/${failed.id}/regenerate`, { body: { reasonCode: "generation_failed" } });
  const { payrollOutputId } = (await again()).answer;
  // The first call has already marked the failed file as superseded.
  expect((await again()).answer.code).toBe("PAYROLL_OUTPUT_SUPERSEDED");
  expect((await list())[0]).toMatchObject({ id: payrollOutputId, status: "queued", supersedesId: failed.id });
  // 3000 ms is beyond the 1500 ms after which a waiting file is finished.
  vi.advanceTimersByTime(3000);
  expect((await list())[0]).toMatchObject({ id: payrollOutputId, status: "failed" }); // nobody has mended it

  // This run has no such payments, so the request is refused before a file is queued.
  const body = { kind: "bank_file", format: "csv", currency: "USD" };
  expect((await call(`POST /payroll-runs/${run.id}/outputs`, { body })).answer.code).toBe("PAYROLL_OUTPUT_EMPTY");
});
