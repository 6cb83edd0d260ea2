import { afterAll, afterEach, beforeAll, describe, expect, test, vi } from "vitest";
import type { LeaveRequest } from "../../src/contracts/leave-requests";
import { openCompany } from "../visit";

type Company = ReturnType<typeof openCompany>;
type Call = Awaited<ReturnType<Company["as"]>>;

// A Sunday without a holiday near it: Independence Day is the Friday of the week after.
const today = "2026-04-05";
let company: Company;
let employee: Call;
let manager: Call;
let hr: Call;
let types: Record<string, string>;
let people: { employeeId: string; nameEn: string }[];

beforeAll(async () => {
  vi.useFakeTimers({ now: new Date(`${today}T07:00:00Z`), toFake: ["Date"] });
  company = openCompany();
  [employee, manager, hr] = await Promise.all([company.as("employee"), company.as("manager"), company.as("hr")]);
  const { data } = (await hr("GET /leave-types")).answer;
  types = Object.fromEntries(data.map(({ code, id }: { code: string; id: string }) => [code, id]));
  people = (await hr("GET /org-chart")).answer.people;
});
afterAll(() => void vi.useRealTimers());

const idOf = (name: string) => people.find(({ nameEn }) => nameEn === name)?.employeeId ?? "";
type Asked = {
  type: string;
  from: string;
  to?: string;
  times?: [string, string];
  who?: string;
  [field: string]: unknown;
};
const bodyOf = ({ type, from, to = from, times, who, ...rest }: Asked) => ({
  leaveTypeId: types[type],
  startDate: from,
  endDate: to,
  ...(times && { startTime: times[0], endTime: times[1] }),
  ...(who && { employeeId: idOf(who) }),
  ...rest,
});
const ask = async (call: Call, asked: Asked) =>
  (await call(asked.who ? "POST /leave-requests" : "POST /me/leave-requests", { body: bodyOf(asked) })).answer;
const preview = async (asked: Asked) =>
  (await hr("POST /leave-requests/preview", { body: bodyOf({ who: "Samer Deeb", ...asked }) })).answer;
const send = async (call: Call, path: string, { id, version }: LeaveRequest, body: object = {}) => {
  const [start = "", move] = path.split(" ");
  return (await call(`POST ${start}/${id}/${move}`, { body, headers: { "If-Match": `"${version}"` } })).answer;
};
const balance = async (call: Call, type = "annual") =>
  (await call("GET /me/leave-balances")).answer.data.find(
    ({ leaveTypeId }: { leaveTypeId: string }) => leaveTypeId === types[type],
  );

test.each<[string, Asked, object]>([
  ["a week of an office has five days", { type: "annual", from: "2026-06-07", to: "2026-06-13" }, { total: "5.0000" }],
  ["a public holiday is not counted", { type: "annual", from: "2026-12-06", to: "2026-12-09" }, { total: "3.0000" }],
  ["sick days are counted through", { type: "sick", from: "2026-06-07", to: "2026-06-13" }, { total: "7.0000" }],
  [
    "two hours are a quarter of a day",
    { type: "hourly", from: "2026-06-07", times: ["10:00", "12:00"] },
    { total: "0.2500", hours: "2" },
  ],
  [
    "the plant works on Saturdays",
    { type: "annual", who: "Abir Kaddour", from: "2026-06-07", to: "2026-06-13" },
    { total: "6.0000" },
  ],
])("%s", async (_, asked, expected) => {
  expect(await preview(asked)).toMatchObject(expected);
});

test("each day says why it counts or not, and what it pays", async () => {
  const { days } = await preview({ type: "annual", from: "2026-12-08", to: "2026-12-11" });
  expect(days).toMatchObject([
    { counted: false, excluded: "holiday", holidayId: expect.any(String), payRate: null },
    { counted: true, fraction: "1", payRate: "1" },
    { counted: true },
    { counted: false, excluded: "rest", holidayId: null },
  ]);
  const sick = await preview({ type: "sick", who: "Ghassan Nahhas", from: "2026-06-01", to: "2026-08-31" });
  expect([sick.days[89].payRate, sick.days[90].payRate]).toEqual(["0.7", "0.8"]);
});

test.each<[string, Asked]>([
  ["attachment_required", { type: "sick", from: "2026-06-07", to: "2026-06-08" }],
  ["insufficient_balance", { type: "annual", who: "Ghassan Nahhas", from: "2026-06-07", to: "2026-09-30" }],
  ["team_coverage", { type: "unpaid", from: "2026-04-19", to: "2026-04-21" }],
])("the preview warns: %s", async (code, asked) => {
  expect((await preview(asked)).warnings).toContain(code);
});

test.each<[string, Asked]>([
  ["LEAVE_DATES_INVALID", { type: "annual", from: "2026-06-08", to: "2026-06-07" }],
  ["LEAVE_DATES_INVALID", { type: "hourly", from: "2026-06-08" }],
  ["LEAVE_OUTSIDE_EMPLOYMENT", { type: "annual", from: "2001-06-07" }],
  ["LEAVE_NOT_ELIGIBLE", { type: "maternity", from: "2026-06-07" }],
  ["LEAVE_NOT_YET_ELIGIBLE", { type: "annual", from: "2026-05-10", who: "Mazen Khabbaz" }],
  ["LEAVE_NO_WORKING_DAYS", { type: "annual", from: "2026-06-12", to: "2026-06-13" }],
  ["LEAVE_INSUFFICIENT_BALANCE", { type: "annual", who: "Ghassan Nahhas", from: "2026-06-07", to: "2026-09-30" }],
  ["LEAVE_ATTACHMENT_REQUIRED", { type: "sick", from: "2026-06-07", to: "2026-06-08" }],
  ["LEAVE_LIMIT_REACHED", { type: "bereavement", from: "2026-06-07", to: "2026-06-10" }],
  ["LEAVE_LIMIT_REACHED", { type: "hourly", from: "2026-06-07", times: ["08:00", "16:30"] }],
  ["LEAVE_TYPE_NOT_FOUND", { type: "custom_study", from: "2026-06-07" }],
])("%s: %o", async (code, asked) => {
  expect((await ask(hr, { who: "Samer Deeb", ...asked })).code).toBe(code);
});

test("two leaves share no day, unless their hours are apart", async () => {
  const morning = await ask(employee, { type: "hourly", from: "2026-07-05", times: ["08:00", "10:00"] });
  const hours = (...times: [string, string]) => ask(employee, { type: "hourly", from: "2026-07-05", times });
  expect((await hours("09:00", "11:00")).code).toBe("LEAVE_OVERLAP");
  expect((await ask(employee, { type: "annual", from: "2026-07-02", to: "2026-07-06" })).code).toBe("LEAVE_OVERLAP");
  const noon = await hours("10:00", "11:00");
  expect(noon).toMatchObject({ status: "pending", hours: "1", days: "0.1250" });
  for (const leave of [morning, noon]) await send(employee, "/me/leave-requests withdraw", leave);
});

test("a request that comes twice is filed once", async () => {
  const asked = { type: "unpaid", from: "2026-07-12", id: crypto.randomUUID() };
  const first = await ask(employee, asked);
  expect(first.id).toBe(asked.id);
  expect(await ask(employee, asked)).toMatchObject({ id: asked.id, duplicate: true });
  await send(employee, "/me/leave-requests withdraw", first);
});

test("preview, panel and explanation agree, from the question to the day after", async () => {
  const asked = { type: "annual", from: "2026-09-06", to: "2026-09-08" };
  const before = await balance(employee);
  expect((await preview(asked)).balance).toMatchObject({ before: before.available, booking: "year_end" });

  const filed = await ask(employee, asked);
  expect(filed).toMatchObject({ currentStep: 1, approvalSteps: ["manager", "hr"], days: "3.0000" });
  const pending = await balance(employee);
  expect(Number(pending.pending)).toBe(Number(before.pending) + 3);
  expect(Number(pending.available)).toBe(Number(before.available) - 3);
  const context = (await manager(`GET /leave-requests/${filed.id}/context`)).answer;
  expect(context.balance).toMatchObject({ before: before.available, after: pending.available });

  const byManager = await send(manager, "/leave-requests approve", filed);
  expect(byManager).toMatchObject({ status: "pending", currentStep: 2, decisions: [{ stepKind: "manager" }] });
  const approved = await send(hr, "/leave-requests approve", byManager);
  expect(approved).toMatchObject({ status: "approved", decisions: [{ step: 1 }, { step: 2, stepKind: "hr" }] });
  const reserved = await balance(employee);
  expect(reserved).toMatchObject({ pending: before.pending, available: pending.available });
  expect(Number(reserved.reserved)).toBe(Number(before.reserved) + 3);

  const { explanation, availability } = (await employee(`GET /me/leave-balances/${types.annual}/explain`)).answer;
  const sum = explanation.children.reduce((total: number, { value }: { value: number }) => total + value, 0);
  expect(explanation.value).toBeCloseTo(sum, 4);
  expect(availability).toEqual(reserved);
  expect(explanation.value.toFixed(4)).toBe(reserved.balance);

  company.control({ clock: "2026-09-09T07:00:00Z" });
  const later = await company.as("employee");
  const taken = (await later(`GET /me/leave-balances/${types.annual}/explain`)).answer;
  expect(taken.explanation.children.at(-1)).toMatchObject({
    code: "leave.taken",
    value: -3,
    params: { from: "2026-09-06", to: "2026-09-08" },
  });
  expect(taken.availability.available).toBe(reserved.available); // whenever one asks, the year has as many days
  company.control({ clock: null });
});

test("the days come back when leave is refused, called off, or ended early", async () => {
  const { available } = await balance(employee);
  const file = (from: string, to: string) => ask(employee, { type: "annual", from, to });
  const approve = async (leave: LeaveRequest) =>
    send(hr, "/leave-requests approve", await send(manager, "/leave-requests approve", leave));

  const refused = await file("2026-10-04", "2026-10-06");
  expect((await send(manager, "/leave-requests reject", refused)).code).toBe("REASON_REQUIRED");
  const rejected = await send(manager, "/leave-requests reject", refused, { reasonCode: "team_coverage" });
  expect(rejected.decisions).toMatchObject([{ decision: "rejected", reasonCode: "team_coverage" }]);
  expect((await send(manager, "/leave-requests approve", rejected)).code).toBe("LEAVE_INVALID_TRANSITION");

  const cancelled = await send(
    employee,
    "/me/leave-requests cancel",
    await approve(await file("2026-10-11", "2026-10-12")),
  );
  expect(cancelled).toMatchObject({ status: "cancelled", cancelledAt: expect.any(String) });
  expect((await balance(employee)).available).toBe(available);

  const long = await approve(await file("2026-10-18", "2026-10-22"));
  company.control({ clock: "2026-10-20T07:00:00Z" });
  const [later, hrLater] = [await company.as("employee"), await company.as("hr")];
  expect((await send(later, "/me/leave-requests cancel", long)).code).toBe("LEAVE_INVALID_TRANSITION");
  await send(hrLater, "/leave-requests revoke", long, { reasonCode: "business_need" });
  expect(Number((await balance(later)).available)).toBe(Number(available) - 2); // Sunday and Monday were taken
  company.control({ clock: null });
});

test("reasons for leave and for requests in general are both taken", async () => {
  const leave = await ask(employee, { type: "emergency", from: "2026-11-01" });
  const requests = (await manager("GET /requests?type=leave&awaitingMe=true&limit=100")).answer.data;
  const { id: requestId, version } = requests.find(({ entityId }: { entityId: string }) => entityId === leave.id);
  const body = { items: [{ requestId, version }], decision: "reject", reasonCode: "policy" };
  expect((await manager("POST /requests/bulk-decide", { body })).answer.data).toMatchObject([{ outcome: "decided" }]);
});

test("an approval that the balance no longer covers is refused, and nothing has happened", async () => {
  const { data } = (await hr("GET /leave-requests?awaitingMe=true&limit=100")).answer;
  const leave = data.find(({ employeeId }: LeaveRequest) => employeeId === idOf("Aws Abbas"));
  expect((await send(hr, "/leave-requests approve", leave)).code).toBe("LEAVE_INSUFFICIENT_BALANCE");
  expect((await hr(`GET /leave-requests/${leave.id}`)).answer).toEqual(leave);
});

test("a medical report opens for HR, and for the manager it is only there", async () => {
  const form = new FormData();
  form.set("purpose", "leave_attachment");
  form.set("file", new File(["%PDF-1.7"], "تقرير.pdf"));
  const { id: file } = (await employee("POST /files", { body: form })).answer;
  const asked = { type: "sick", from: "2026-04-05", to: "2026-04-06", attachmentFileIds: [file] };
  const leave = await ask(employee, asked);
  const seen = async (call: Call) => (await call(`GET /leave-requests/${leave.id}`)).answer;
  expect(await seen(hr)).toMatchObject({ hasAttachments: true, attachmentFileIds: [file] });
  expect(await seen(manager)).toMatchObject({ hasAttachments: true });
  expect(await seen(manager)).not.toHaveProperty("attachmentFileIds");
  expect((await hr(`GET /files/${file}/content`)).answer).toBe("%PDF-1.7");
  expect((await manager(`GET /files/${file}/content`)).answer.code).toBe("FILE_NOT_FOUND");
  const again = { ...asked, from: "2026-04-20", to: "2026-04-21" };
  expect((await ask(employee, again)).code).toBe("FILE_ALREADY_ATTACHED");
});

test("HR corrects a balance with a reason, and the employee hears of it", async () => {
  const before = await balance(employee, "compensatory");
  const adjust = (days: string, rest = {}) =>
    hr(`POST /employees/${idOf("Samer Deeb")}/leave-balances/${types.compensatory}/adjust`, {
      body: { days, effectiveOn: today, ...rest },
    });
  expect((await adjust("1.5")).answer.code).toBe("REASON_REQUIRED");
  expect((await adjust("1.5", { reasonCode: "compensation" })).status).toBe(204);
  expect(Number((await balance(employee, "compensatory")).balance)).toBe(Number(before.balance) + 1.5);
  const { data } = (await employee("GET /me/notifications?state=unread&limit=100")).answer;
  expect(data).toContainEqual(expect.objectContaining({ kind: "leave.balanceAdjusted" }));
});

test("a new year carries what is left over, and gives its allowance", async () => {
  company.control({ clock: "2026-12-31T07:00:00Z" });
  const end = Number((await balance(await company.as("employee"))).available);
  company.control({ clock: "2027-01-02T07:00:00Z" });
  const later = await company.as("employee");
  const lines = (await later(`GET /me/leave-balances/${types.annual}/explain`)).answer.explanation.children;
  expect(lines).toMatchObject([{ code: "leave.carried_over", params: { fromYear: 2026 } }, { code: "leave.accrued" }]);
  const pending = Number((await balance(later)).pending);
  expect(lines[0].value - pending).toBeCloseTo(end, 4);
  expect(await balance(later, "emergency")).toMatchObject({ balance: "6.0000" });
  company.control({ clock: null });
});

describe("around New Year", () => {
  const inDecember = async () => {
    company.control({ clock: "2026-12-01T07:00:00Z" });
    return [await company.as("employee"), await company.as("manager"), await company.as("hr")] as const;
  };
  const approve = async (byManager: Call, byHr: Call, leave: LeaveRequest) => {
    const decided = await send(byManager, "/leave-requests approve", leave);
    return decided.status === "pending" ? send(byHr, "/leave-requests approve", decided) : decided;
  };
  afterEach(() => company.control({ clock: null }));

  test("each day counts against its own year, when asked, decided and explained", async () => {
    const [asker, byManager, byHr] = await inDecember();
    const ofTypes = async () => [await balance(asker, "emergency"), await balance(asker)];
    const before = await ofTypes();
    const emergency = (from: string, to = from) => ask(asker, { type: "emergency", from, to });
    const january = await emergency("2027-01-10", "2027-01-13");
    const spring = await ask(asker, { type: "annual", from: "2027-03-07" });
    expect(await ofTypes()).toEqual(before);
    for (const leave of [january, spring])
      expect(await approve(byManager, byHr, leave)).toMatchObject({ status: "approved" });
    expect(await ofTypes()).toEqual(before);

    // Two days of each year, with New Year's Day and a weekend between them.
    const over = await emergency("2026-12-30", "2027-01-04");
    expect(over).toMatchObject({ days: "4.0000" });
    expect(Number((await balance(asker, "emergency")).available)).toBe(Number(before[0].available) - 2);
    expect((await emergency("2027-02-01")).code).toBe("LEAVE_INSUFFICIENT_BALANCE");
    expect(await emergency("2026-12-21")).toMatchObject({ status: "pending" });
    await approve(byManager, byHr, over);

    company.control({ clock: "2027-01-20T07:00:00Z" });
    const later = await company.as("employee");
    const { explanation } = (await later(`GET /me/leave-balances/${types.emergency}/explain`)).answer;
    expect(explanation).toMatchObject({
      value: 0,
      children: [
        { code: "leave.granted", value: 6 },
        { value: -2, params: { from: "2027-01-03", to: "2027-01-04" } },
        { value: -4 },
      ],
    });
  });

  test("days taken before leave was called off are not asked for again, and a new holiday gives its day back", async () => {
    const [asker, byManager, byHr] = await inDecember();
    const { available } = await balance(asker);
    const leave = await approve(
      byManager,
      byHr,
      await ask(asker, { type: "annual", from: "2026-12-13", to: "2026-12-17" }),
    );
    const day = { nameAr: "عطلة", nameEn: "Day off", startDate: "2026-12-15", endDate: "2026-12-15" };
    const holiday = (await byHr("POST /holidays", { body: day })).answer;
    expect(Number((await balance(asker)).available)).toBe(Number(available) - 4);
    expect((await asker("GET /me/leave-requests?limit=100")).answer.data).toContainEqual(
      expect.objectContaining({ id: leave.id, days: "4.0000" }),
    );
    await byHr(`POST /holidays/${holiday.id}/archive`, { headers: { "If-Match": `"${holiday.version}"` } });
    expect(Number((await balance(asker)).available)).toBe(Number(available) - 5);

    company.control({ clock: "2026-12-15T07:00:00Z" });
    const [later, hrLater] = [await company.as("employee"), await company.as("hr")];
    await send(hrLater, "/leave-requests revoke", leave, { reasonCode: "business_need" });
    expect((await ask(later, { type: "annual", from: "2026-12-14" })).code).toBe("LEAVE_OVERLAP");
    expect(await ask(later, { type: "annual", from: "2026-12-15" })).toMatchObject({ status: "pending" });
    expect(Number((await balance(later)).available)).toBe(Number(available) - 3);
  });
});

test("a company starts to track once, from the balances of its old books", async () => {
  const young = await openCompany({ company: "empty" }).as("hr");
  const { employeeId } = (await young("GET /me")).answer.user;
  const annual = (await young("GET /leave-types")).answer.data[0].id;
  expect((await young("GET /me/leave-balances")).answer).toMatchObject({ trackingStarted: false, data: [] });
  const opening = {
    body: { rows: [{ employeeId, leaveTypeId: annual, days: "7.5" }], reasonCode: "initial_migration" },
  };
  expect((await young("POST /leave-balances/opening", opening)).answer.code).toBe("LEAVE_TRACKING_NOT_STARTED");

  const start = (day: string, version: number) =>
    young("PATCH /leave-settings", { body: { leaveTrackingStartsOn: day }, headers: { "If-Match": `"${version}"` } });
  expect((await start("2026-04-01", 1)).answer).toMatchObject({ leaveTrackingLocked: true, version: 2 });
  expect((await start("2026-03-01", 2)).answer.code).toBe("LEAVE_TRACKING_ALREADY_STARTED");
  await young("POST /leave-balances/opening", opening);
  await young("POST /leave-balances/opening", opening); // corrected, not added
  const { data } = (await young(`GET /leave-balances?leaveTypeId=${annual}&asOf=2026-03-31`)).answer;
  expect(data).toMatchObject([{ employeeId, balance: "7.5000" }]);
});
