/*
 * Drives payroll runs through the demo server's own requests, as three different roles, and checks
 * statuses, figures and refusals. openPayroll prepares a company with May 2026 closed and a draft
 * run for it, and returns helpers that share one current copy of that run. Time is simulated, so a
 * calculation moves on only when a test advances the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { RunEmployee } from "../../src/contracts/payroll-run-details";
import type { PayrollRun } from "../../src/contracts/payroll-runs";
import { openCompany } from "../visit";

// Only Date is faked, so promises and real timers go on working while the clock stands still. The
// date lies in June 2026, which makes May the month just ended.
beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-07T07:00:00Z"), toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

type Call = Awaited<ReturnType<ReturnType<typeof openCompany>["as"]>>;

/**
 * The order matters: attendance for May is closed before the run is made, since a calculation is
 * refused while the month is open, as the last test shows.
 */
async function openPayroll() {
  const company = openCompany();
  const [hr, finance, executive] = await Promise.all(["hr", "finance", "executive"].map(company.as));
  const people = { hr, finance, executive } as Record<"hr" | "finance" | "executive", Call>;
  const [entity] = (await people.hr("GET /org-chart")).answer.legalEntities;
  const close = { legalEntityId: entity.id, month: "2026-05", force: true, reasonCode: "accepted_as_is" };
  await people.hr("POST /attendance-months/close", { body: close });
  // Replaced by each read. The helpers below close over this variable, so they see the latest
  // version and status.
  let run: PayrollRun = (
    await people.hr("POST /payroll-runs", { body: { legalEntityId: entity.id, month: "2026-05" } })
  ).answer;
  const read = async () => {
    run = (await people.hr(`GET /payroll-runs/${run.id}`)).answer;
    return run;
  };
  // Gives back one text for either outcome: the new status when the request succeeds, the error
  // code when it does not. That lets a test expect both in the same way.
  const act = async (who: keyof typeof people, action: string, body: object = {}) => {
    // The server is told which version the caller has seen, so the copy held here must be up to
    // date before each action.
    const headers = { "If-Match": `"${run.version}"` };
    const { answer, status } = await people[who](`POST /payroll-runs/${run.id}/${action}`, { body, headers });
    // A successful action is followed by a read, so that the next one sends the current version.
    if (status === 200) await read();
    return status === 200 ? run.status : answer.code;
  };
  // Five seconds is more than the longest calculation, which takes 3000 milliseconds, so the read
  // that follows finds it finished.
  const calculate = async () => {
    await act("hr", "calculate");
    vi.advanceTimersByTime(5000);
    return read();
  };
  const employees = async (): Promise<RunEmployee[]> =>
    (await people.hr(`GET /payroll-runs/${run.id}/employees?limit=100`)).answer.data;
  // The run itself is not returned, because a caller would keep an old copy; read gives the
  // current one.
  return { ...people, entity, read, act, calculate, employees, runId: run.id };
}

test("a month goes from draft to paid, with a return and a second round", async () => {
  const { act, calculate, read, runId, hr, employees } = await openPayroll();
  // A draft has no figures yet, so it cannot be submitted.
  expect(await act("hr", "submit")).toBe("PAYROLL_RUN_INVALID_TRANSITION");
  expect(await act("hr", "calculate")).toBe("calculating");
  // One second is less than the shortest duration of two. With 100 people it lasts 2100
  // milliseconds, so 48 of them would be done by now.
  vi.advanceTimersByTime(1000);
  const { progress } = await read();
  expect(progress?.done).toBeGreaterThan(0);
  expect(progress?.done).toBeLessThan(progress?.total ?? 0);

  vi.advanceTimersByTime(5000);
  const { totals, status } = await read();
  expect(status).toBe("calculated");
  const people = await employees();
  // The total on the run must equal the sum over its people, which holds only if the one page of
  // 100 contains everybody.
  const sum = people.reduce((total, { net }) => total + Number(net?.SYP.amount), 0);
  expect([people.length, sum]).toEqual([totals?.employeeCount, Number(totals?.net.SYP.amount)]);

  const reason = { reasonCode: "inputs_changed" };
  expect(await act("hr", "submit")).toBe("hr_review");
  // Each step belongs to a role, so finance cannot approve for hr; a return also needs a reason.
  expect(await act("finance", "approve", { step: "hr" })).toBe("FORBIDDEN");
  expect(await act("hr", "return", { step: "hr" })).toBe("REASON_REQUIRED");
  expect(await act("hr", "return", { step: "hr", ...reason })).toBe("calculated");
  // A returned run is calculated afresh before it is submitted again, which opens the second
  // round.
  await calculate();
  await act("hr", "submit");
  expect(await act("hr", "approve", { step: "hr" })).toBe("finance_review");
  expect(await act("finance", "approve", { step: "finance" })).toBe("executive_review");
  expect(await act("executive", "approve", { step: "executive" })).toBe("approved");
  expect(await act("finance", "lock")).toBe("locked");
  expect(await act("hr", "calculate")).toBe("PAYROLL_RUN_LOCKED");
  expect(await act("finance", "mark-paid", { paidOn: "2026-06-07" })).toBe("paid");
  const { data } = (await hr(`GET /payroll-runs/${runId}/approvals`)).answer;
  // The exact list also proves that the two refused attempts above left no decision behind.
  expect(
    data.map((one: { round: number; decision: string; step: string }) => `${one.round} ${one.decision} ${one.step}`),
  ).toEqual(["1 returned hr", "2 approved hr", "2 approved finance", "2 approved executive"]);
});

test("what changes after the calculation marks the run, and nothing changes what was paid", async () => {
  const { calculate, read, employees, hr, entity } = await openPayroll();
  await calculate();
  const runs = async () =>
    (await hr(`GET /payroll-runs?legalEntityId=${entity.id}&limit=100`)).answer.data as PayrollRun[];
  // Taken before the change, to be compared with the same runs afterwards.
  const paid = (await runs()).filter(({ status }) => status === "paid").map(({ totals }) => totals);
  const person = (await employees())[9];
  const components = (await hr("GET /pay-components")).answer.data;
  // The change takes effect from April, before the month of the run, so it reaches back into
  // earlier pay as well.
  const changed = await hr(`POST /employees/${person?.employeeId}/pay-components`, {
    body: {
      payComponentId: components[4].id,
      amount: "3000",
      currency: "SYP",
      effectiveFrom: "2026-04-01",
      reasonCode: "correction",
    },
  });
  expect(changed.status).toBe(200);
  expect((await read()).stale).toBe(true);
  // Exactly one person may be marked, and for this one reason; a second marked person would fail
  // the comparison.
  expect((await employees()).filter(({ staleReasons }) => staleReasons.length)).toEqual([
    expect.objectContaining({ runEmployeeId: person?.runEmployeeId, staleReasons: ["pay_profile"] }),
  ]);
  expect((await runs()).filter(({ status }) => status === "paid").map(({ totals }) => totals)).toEqual(paid);
});

test("a month whose attendance is open cannot be calculated", async () => {
  const { hr, entity } = await openPayroll();
  const { answer } = await hr("POST /payroll-runs", { body: { legalEntityId: entity.id, month: "2026-06" } });
  // The helpers are bound to the May run, so this request builds its own version header for June.
  const headers = { "If-Match": `"${answer.version}"` };
  expect((await hr(`POST /payroll-runs/${answer.id}/calculate`, { body: {}, headers })).answer.code).toBe(
    "PAYROLL_ATTENDANCE_MONTH_NOT_CLOSED",
  );
});
