/*
 * Plays through shifts, schedules, policies, rosters and swaps by calling the demo company's
 * routes as an employee, a manager and HR. All tests share the one company opened in beforeAll, so
 * what one of them changes is still there for the next, and a test that needs the old state has to
 * put it back. Changes to existing records go through change, which sends the version last read,
 * while shiftOf shows what the team gets to see.
 */
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { openCompany } from "../visit";

type Call = Awaited<ReturnType<ReturnType<typeof openCompany>["as"]>>;
type Versioned = { id: string; version: number };
type Cell = { employeeId: string; workDate: string; shiftId: string | null };

// A Sunday. The roster of manager@'s team is out for this week and the next.
let employee: Call;
let manager: Call;
let hr: Call;
let shifts: Record<string, string>;
let people: { employeeId: string; nameEn: string; departmentId: string }[];

beforeAll(async () => {
  // The date is set before the company opens, because the seeded plans are laid out around today.
  // Only Date is faked, so real timers still run and nothing waiting on them hangs.
  vi.useFakeTimers({ now: new Date("2026-04-05T07:00:00Z"), toFake: ["Date"] });
  const company = openCompany();
  [employee, manager, hr] = await Promise.all([company.as("employee"), company.as("manager"), company.as("hr")]);
  const { data } = (await hr("GET /shifts")).answer;
  // Ids by English name, so that a test can write shifts.Morning.
  shifts = Object.fromEntries(data.map(({ nameEn, id }: { nameEn: string; id: string }) => [nameEn, id]));
  people = (await hr("GET /org-chart")).answer.people;
});
afterAll(() => void vi.useRealTimers());

/**
 * The version goes out as a quoted If-Match value. Pass the row from the latest answer, as an
 * older one is refused.
 */
const change = async (call: Call, name: string, { version }: Versioned, body: object = {}) =>
  (await call(name, { body, headers: { "If-Match": `"${version}"` } })).answer;
const personOf = (name: string) => people.find(({ nameEn }) => nameEn === name) ?? { employeeId: "", departmentId: "" };
/**
 * Reads the roster as the employee sees it: undefined means no published plan for the day, null a
 * day off.
 */
const shiftOf = async (name: string, day: string) => {
  const { data } = (await employee(`GET /me/team-roster?from=${day}&to=${day}`)).answer;
  return data.find((cell: Cell) => cell.employeeId === personOf(name).employeeId)?.shiftId;
};

test("a shift's time is counted, and one that is worked cannot be archived", async () => {
  const add = async (start: string, end: string) =>
    (
      await hr("POST /shifts", {
        body: { nameEn: "Short", segments: [{ start, end }], breakMinutes: 30, color: "#3b6e8f" },
      })
    ).answer;
  // 22:00 to 06:00 is 480 minutes across midnight, less the break of 30.
  expect(await add("22:00", "06:00")).toMatchObject({ requiredMinutes: 450, archivedAt: null });
  // 60 minutes less 30 leaves 30, which is too short.
  expect(await add("08:00", "09:00")).toMatchObject({ code: "VALIDATION_FAILED", details: [{ field: "segments" }] });
  // Equal times count as a full day, not as nothing: 1440 - 30 = 1410, which is too long.
  expect(await add("09:00", "09:00")).toMatchObject({ code: "VALIDATION_FAILED" });
  const { data } = (await hr("GET /shifts")).answer;
  const morning = data.find(({ id }: Versioned) => id === shifts.Morning);
  expect((await change(hr, `POST /shifts/${morning.id}/archive`, morning)).code).toBe("SHIFT_IN_USE");
  // The last shift in the list is in no live schedule and no coming plan, so it can go.
  expect((await change(hr, `POST /shifts/${data.at(-1).id}/archive`, data.at(-1))).archivedAt).toBeTruthy();
});

test("one schedule is the default, and it stays until another takes its place", async () => {
  const list = async () => (await hr("GET /work-schedules")).answer.data;
  const [office, plant] = await list();
  expect(office.isDefault).toBe(true);
  // The flag cannot simply be taken off, since then no schedule would be the default.
  expect((await change(hr, `PATCH /work-schedules/${office.id}`, office, { isDefault: false })).code).toBe(
    "SHIFT_IN_USE",
  );
  await change(hr, `PATCH /work-schedules/${plant.id}`, plant, { isDefault: true });
  // Read again because the office schedule lost its flag through the other's change, and the next
  // call needs its current version.
  const [before, after] = await list();
  expect([before.isDefault, after.isDefault]).toEqual([false, true]);
  // Puts the first default back for the tests that follow.
  await change(hr, `PATCH /work-schedules/${office.id}`, before, { isDefault: true });
  // A cycle of nothing but days off has no shift to work.
  const empty = { nameEn: "Nothing", kind: "pattern", cycle: [null], anchorDate: "2026-04-05" };
  expect((await hr("POST /work-schedules", { body: empty })).answer.code).toBe("WORK_SCHEDULE_INVALID");
});

test("a changed schedule holds from today on, for whoever works by it", async () => {
  const plant = (await hr("GET /work-schedules")).answer.data[1];
  const worker = people.find(({ nameEn }) => nameEn === "Abir Kaddour")?.employeeId;
  const leaveTypes = (await hr("GET /leave-types")).answer.data;
  const annual = leaveTypes.find(({ code }: { code: string }) => code === "annual").id;
  // Counts the leave days a request would take, which shows on how many days of that span the
  // schedule has the person working.
  const daysIn = async (startDate: string, endDate: string) =>
    (
      await hr("POST /leave-requests/preview", {
        body: { employeeId: worker, leaveTypeId: annual, startDate, endDate },
      })
    ).answer.total;
  // Both weeks run from Sunday to Saturday, one before the faked today and one after it.
  expect([await daysIn("2026-02-15", "2026-02-21"), await daysIn("2026-06-07", "2026-06-13")]).toEqual([
    "6.0000",
    "6.0000",
  ]);
  // The seventh day of the cycle becomes free. The week in June drops from 6 to 5, while the one
  // in February keeps the schedule as it was then.
  const cycle = [...plant.cycle.slice(0, 6), null];
  await change(hr, `PATCH /work-schedules/${plant.id}`, plant, { cycle });
  expect([await daysIn("2026-02-15", "2026-02-21"), await daysIn("2026-06-07", "2026-06-13")]).toEqual([
    "6.0000",
    "5.0000",
  ]);
});

test("a policy that is changed again on its first day holds as it was last written", async () => {
  const set = async (graceLateMinutes: number, validFrom: string) =>
    (await hr("POST /attendance-policies", { body: { validFrom, graceLateMinutes, reasonCode: "correction" } })).answer;
  // The second call has the same first day and so voids the first. The third starts later and only
  // ends the second, whose validTo becomes the third's validFrom.
  await set(15, "2026-04-05");
  await set(5, "2026-04-05");
  await set(20, "2026-05-01");
  const { data } = (await hr("GET /attendance-policies")).answer;
  const live = data.filter(({ voidedAt }: { voidedAt: string | null }) => !voidedAt);
  // Matching an array also checks its length, so exactly these two policies may be live.
  expect(live).toMatchObject([
    { graceLateMinutes: 5, validFrom: "2026-04-05", validTo: "2026-05-01" },
    { graceLateMinutes: 20, validTo: null },
  ]);
});

test("a roster is made, filled, published, and from then on changed with a reason", async () => {
  const { departmentId, employeeId } = personOf("Samer Deeb");
  // A week from Sunday to Saturday that lies after the seeded plans, which end on 25 April.
  const period = { departmentId, fromDate: "2026-05-03", toDate: "2026-05-09" };
  expect((await employee("POST /rosters", { body: period })).answer.code).toBe("FORBIDDEN");
  let roster = (await manager("POST /rosters", { body: period })).answer;
  expect(roster).toMatchObject({ status: "draft", entries: [] });
  // The same department already has a plan for these days, so a second one is refused.
  expect((await manager("POST /rosters", { body: period })).answer.details).toMatchObject([{ field: "fromDate" }]);

  const [office] = (await manager("GET /work-schedules")).answer.data;
  const pattern = { workScheduleId: office.id, employeeIds: [employeeId], fromDate: "2026-05-04" };
  roster = await change(manager, `POST /rosters/${roster.id}/apply-pattern`, roster, pattern);
  // The pattern starts on Monday, so the Sunday gets no entry: four mornings from Monday to
  // Thursday, then Friday and Saturday off.
  expect(roster.entries.map(({ shiftId }: Cell) => shiftId)).toEqual([...Array(4).fill(shifts.Morning), null, null]);
  // A draft stays hidden from the team until it is published.
  expect(await shiftOf("Samer Deeb", "2026-05-04")).toBeUndefined();
  roster = await change(manager, `POST /rosters/${roster.id}/publish`, roster);
  expect(await shiftOf("Samer Deeb", "2026-05-04")).toBe(shifts.Morning);

  const entries = [{ employeeId, workDate: "2026-05-04", shiftId: shifts.Evening }];
  // Sends whatever roster holds at the time of the call. The answers are not assigned back, so
  // after one successful save the version is out of date.
  const save = (body: object) => change(manager, `PUT /rosters/${roster.id}/entries`, roster, body);
  // This refusal changes nothing, so the next save can still use the same version.
  expect((await save({ entries })).code).toBe("REASON_REQUIRED");
  await save({ entries, reasonCode: "cover" });
  expect(await shiftOf("Samer Deeb", "2026-05-04")).toBe(shifts.Evening);
  // The save before it moved the version on, and this one still sends the old one.
  expect((await save({ entries, reasonCode: "cover" })).code).toBe("VERSION_MISMATCH");
});

test("a swap needs the colleague and the manager, and then two plans change places", async () => {
  // A Tuesday in the second published week, when some people have the evening duty and plans
  // therefore differ.
  const day = "2026-04-14";
  const swaps = async (call: Call) => (await call("GET /shift-swaps")).answer.data;
  const statuses = (await swaps(manager)).map(({ status }: { status: string }) => status);
  expect(new Set(statuses).size).toBe(6);

  // It has to be a request to Samer Deeb, because the employee's login accepts it further down.
  const asked = (await swaps(employee)).find(
    (one: { status: string; colleagueEmployeeId: string }) =>
      one.status === "requested" && one.colleagueEmployeeId === personOf("Samer Deeb").employeeId,
  );
  expect(asked.requesterDate).toBe(day);
  const requester = people.find(({ employeeId }) => employeeId === asked.requesterEmployeeId)?.nameEn ?? "";
  const before = [await shiftOf("Samer Deeb", day), await shiftOf(requester, day)];
  // With equal shifts the swap would leave no trace, and the last comparison would prove nothing.
  expect(before[0]).not.toBe(before[1]);
  // The manager cannot decide before the colleague has agreed. The refusal leaves the version
  // alone, so asked still serves for accepting.
  expect((await change(manager, `POST /shift-swaps/${asked.id}/decide`, asked, { decision: "approve" })).code).toBe(
    "ATTENDANCE_INVALID_TRANSITION",
  );
  const accepted = await change(employee, `POST /me/shift-swaps/${asked.id}/accept`, asked);
  expect(accepted.status).toBe("colleague_accepted");
  // Takes accepted rather than asked, since accepting gave the request a new version.
  const approved = await change(manager, `POST /shift-swaps/${asked.id}/decide`, accepted, { decision: "approve" });
  expect(approved.status).toBe("approved");
  expect([await shiftOf("Samer Deeb", day), await shiftOf(requester, day)]).toEqual(before.reverse());

  // The roles are turned round: the former colleague now asks, with the day that was just swapped.
  const again = { requesterDate: day, colleagueDate: "2026-04-13", colleagueEmployeeId: asked.requesterEmployeeId };
  expect((await employee("POST /me/shift-swaps", { body: again })).answer.code).toBe("SHIFT_SWAP_NOT_ELIGIBLE");
});
