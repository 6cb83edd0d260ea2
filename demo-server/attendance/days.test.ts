/*
 * Runs the demo company through its routes to check corrections, closed months, month sums,
 * overtime and the team board. A fixed clock comes before each company is opened, because the
 * invented past is laid out backwards from it. Tests open their own company and act as employee,
 * manager or HR, so what one changes does not reach the next. The expected dates lean on the
 * stories told in days-past.ts.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { openCompany } from "../visit";

// A Sunday, so that the Thursday before it was the last working day of the offices.
beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-14T08:00:00Z"), toFake: ["Date"] }));
// Puts the real clock back, so the fixed date does not leak into other tests.
afterEach(() => void vi.useRealTimers());

type Day = { workDate: string; status: string; explanation: { code: string; params: Record<string, number> }[] };
/**
 * The day on which employee@ forgot to punch out: one working day back, counted from the 12th.
 */
const missing = "2026-06-11";

async function open() {
  const company = openCompany();
  const [employee, manager, hr] = await Promise.all([company.as("employee"), company.as("manager"), company.as("hr")]);
  // Asks for a period of a single day, so the first item is that day.
  const dayOf = async (date: string) => {
    const { answer } = await employee(`GET /me/attendance?from=${date}&to=${date}`);
    return answer.data[0] as Day & Record<string, unknown>;
  };
  const correction = { workDate: missing, kind: "add_punch", punchAt: `${missing}T13:05:00Z`, reasonCode: "forgot" };
  // Each call gets a fresh id unless the body brings one, so corrections count as repeats only
  // where a test wants that.
  const ask = (body: object = {}) =>
    employee("POST /me/attendance-corrections", { body: { id: crypto.randomUUID(), ...correction, ...body } });
  return { ...company, employee, manager, hr, dayOf, ask };
}
/**
 * The version goes in quotes, as an If-Match header writes it.
 */
const versioned = ({ version }: { version: number }) => ({ "If-Match": `"${version}"` });

test("an approved correction adds the punch that was missing, and the day and month change", async () => {
  const { employee, manager, dayOf, ask } = await open();
  expect(await dayOf(missing)).toMatchObject({ status: "incomplete", lastOut: null });

  const { answer: asked } = await ask();
  expect(asked).toMatchObject({ status: "pending", direction: null });
  // Asking alone changes nothing; the day stays incomplete until somebody approves.
  expect(await dayOf(missing)).toMatchObject({ status: "incomplete" });
  // Employees cannot approve their own correction, even with the right version.
  const own = await employee(`POST /attendance-corrections/${asked.id}/decide`, {
    headers: versioned(asked),
    body: { decision: "approve" },
  });
  expect(own.answer.code).toBe("SELF_APPROVAL_NOT_ALLOWED");

  // Both calls send the version from the first answer. The second is refused because the
  // correction is already decided, with the code for a wrong transition.
  const decide = () =>
    manager(`POST /attendance-corrections/${asked.id}/decide`, {
      headers: versioned(asked),
      body: { decision: "approve" },
    });
  // One id, as an added punch has no older one to void.
  expect((await decide()).answer).toMatchObject({ status: "approved", createdPunchIds: [expect.any(String)] });
  expect(await dayOf(missing)).toMatchObject({ status: "present", lastOut: `${missing}T13:05:00.000Z` });
  expect((await decide()).answer.code).toBe("ATTENDANCE_INVALID_TRANSITION");
});

test("a correction that comes twice is one; an old, future or closed day takes none", async () => {
  const { hr, ask } = await open();
  const id = crypto.randomUUID();
  await ask({ id });
  expect((await ask({ id })).answer).toMatchObject({ id, duplicate: true });
  // 25 days before the fixed today, which is past the age limit; the next line tries tomorrow.
  expect((await ask({ workDate: "2026-05-20" })).answer.code).toBe("ATTENDANCE_CORRECTION_TOO_OLD");
  expect((await ask({ workDate: "2026-06-15" })).answer.code).toBe("VALIDATION_FAILED");

  const { answer } = await hr("GET /attendance-months?month=2026-06");
  const body = { legalEntityId: answer.data[0].legalEntityId, month: "2026-06" };
  const close = (more = {}) => hr("POST /attendance-months/close", { body: { ...body, ...more } });
  // HR is stopped by blockers first and closes only with force and a reason. Then a correction for
  // a day that was fine before is refused, and reopening lets it through again.
  expect((await close()).answer.code).toBe("ATTENDANCE_MONTH_HAS_BLOCKERS");
  expect((await close({ force: true, reasonCode: "deadline" })).answer).toMatchObject({
    status: "closed",
    forced: true,
  });
  expect((await ask()).answer.code).toBe("ATTENDANCE_MONTH_CLOSED");
  const reopened = await hr("POST /attendance-months/reopen", { body: { ...body, reasonCode: "wrong_close" } });
  expect(reopened.answer).toMatchObject({ status: "open", closedAt: null });
  expect((await ask()).status).toBe(200);
});

test("what a month says of itself adds up", async () => {
  const { employee } = await open();
  const { answer: summary } = await employee("GET /me/attendance/summary?month=2026-05");
  const { answer: days } = await employee("GET /me/attendance?from=2026-05-01&to=2026-05-31");
  const count = (...statuses: string[]) => days.data.filter(({ status }: Day) => statuses.includes(status)).length;
  const [rate, punctuality] = summary.explanation;
  // The first child explains how many days were required, and the rest stand for one absence each.
  const [required, ...absences] = rate.children;
  const { scheduled, holidays, leaveDays, missionDays } = required.params;

  expect(required.value).toBe(scheduled - holidays - leaveDays - missionDays);
  // A day without a punch out still counts as attended, so "incomplete" is added to "present".
  expect(rate.params).toEqual({ attended: count("present", "incomplete"), required: required.value });
  expect(absences).toHaveLength(rate.params.required - rate.params.attended);
  expect(Number(summary.attendance.absentDays)).toBe(absences.length);
  // With one digit of precision the two may differ by less than 0.05, which leaves room for a
  // rounded rate.
  expect(rate.value).toBeCloseTo((rate.params.attended / rate.params.required) * 100, 1);
  // The child about lateness may be missing, in which case count and minutes are taken as 0.
  const late = punctuality.children?.[0]?.params ?? { count: 0, minutes: 0 };
  expect(punctuality.params.onTime).toBe(punctuality.params.attended - late.count);
  expect(Number(summary.attendance.lateMinutes)).toBe(late.minutes);
});

test("who works by the month owes its hours", async () => {
  const { hr, as, control } = await open();
  const { answer } = await hr("GET /work-schedules");
  const hours = answer.data.find(({ kind }: { kind: string }) => kind === "hours");
  const changed = await hr(`PATCH /work-schedules/${hours.id}`, {
    headers: versioned(hours),
    body: { isDefault: true },
  });
  expect(changed.status).toBe(200);
  // Moves on to August, so that July is over and its whole month can be summed.
  control({ clock: "2026-08-02T08:00:00Z" });
  // HR punches for herself, and has not.
  const summary = await (await as("hr"))("GET /me/attendance/summary?month=2026-07");
  const [rate] = summary.answer.explanation;
  const month = rate.children.find(({ code }: { code: string }) => code === "attendance.hoursMonth");
  // Each required day owes 480 minutes, so 20 such days would owe 9600. With no punches at all,
  // the days absent equal the days required.
  expect(month.params).toEqual({
    requiredMinutes: rate.params.required * 480,
    workedMinutes: 0,
    absentDays: rate.params.required,
  });
  expect(rate).toMatchObject({ value: 0, params: { attended: 0 } });
});

test("the end of a night shift lies on the next morning, whatever day is typed", async () => {
  const { hr } = await open();
  const chart = await hr("GET /org-chart");
  const crew = chart.answer.departments.find(({ nameEn }: { nameEn: string }) => nameEn === "Night Shift");
  const worker = chart.answer.people.filter((one: { departmentId: string }) => one.departmentId === crew.id).at(-1);
  // The time typed is 03:10Z on the work day itself, before the night shift has begun, so a day is
  // added. HR's filing is approved at once and the moved time can be read straight from the
  // answer.
  const body = {
    employeeId: worker.employeeId,
    workDate: "2026-06-10",
    kind: "add_punch",
    punchAt: "2026-06-10T03:10:00Z",
    reasonCode: "device_down",
  };
  const { answer } = await hr("POST /attendance-corrections", { body });
  expect(answer).toMatchObject({ status: "approved", punchAt: "2026-06-11T03:10:00.000Z" });
});

test("overtime counts once it is approved, in whole or in part", async () => {
  const { manager } = await open();
  const { answer } = await manager("GET /overtime?status=pending");
  const [entry] = answer.data;
  const decide = (approvedQuantity: string) =>
    manager(`POST /overtime/${entry.id}/decide`, {
      headers: versioned(entry),
      body: { decision: "approve", approvedQuantity },
    });
  // The refused quantity leaves the entry undecided and its version unchanged, so the next call
  // can use the same header.
  expect((await decide("99")).status).toBe(400);
  expect((await decide("0.5")).answer).toMatchObject({ status: "approved", approvedQuantity: "0.5" });
});

test("wherever the clock stands, the board shows people in every state", async () => {
  for (const now of ["2026-06-14T01:30:00Z", "2026-06-14T08:00:00Z", "2026-06-11T15:00:00Z"]) {
    // The clock is set before the company opens, since today's roster and habits are chosen by the
    // shift running at that moment.
    vi.setSystemTime(new Date(now));
    const hr = await openCompany().as("hr");
    const { answer } = await hr("GET /attendance/team-today");
    const states = new Set(answer.data.map(({ state }: { state: string }) => state));
    // The sets must match exactly: a state that is missing fails as much as one too many. `now` is
    // the message, which tells at which time it failed.
    expect([...states].sort(), now).toEqual(
      ["holiday", "in", "late", "mission", "not_scheduled", "not_yet", "on_leave", "out", "rest"].sort(),
    );
  }
});
