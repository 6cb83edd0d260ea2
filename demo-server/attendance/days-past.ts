/*
 * Fills a demo company with a believable past: lateness, forgotten punches, overtime, corrections,
 * closed months and a lively today. Tables of places and working days ago are turned into real
 * dates, told to `habits` as what people did, and followed by requests and decisions planned in
 * the diary for the morning after. Everything is counted from the clock's today, so the same
 * stories appear whenever the company is opened. Habits have to be told before the planned steps
 * run, because those read the days that come out of them.
 */
import type { AttendanceCorrection } from "../../src/contracts/attendance-corrections";
import type { Shift } from "../../src/contracts/schedules";
import type { Company } from "../company";
import { addDays, instantAt } from "../core/clock";
import { scan } from "../core/paper";
import type { Move } from "../requests/engine";
import { peopleOfThePast } from "../requests/past";
import type { Habit } from "./habits";
import { spansOf } from "./shift-times";

/**
 * `out: null` means that no punch out was made.
 */
const forgotOut: Habit = { in: 2, out: null };
/**
 * Comes a little early and leaves the given minutes after the end.
 */
const stayed = (minutes: number): Habit => ({ in: -3, out: minutes });

/** Who did what, by place, so many of their working days ago. */
const stories: [place: number, daysAgo: number, habit: Habit | null][] = [
  // employee@ has forgotten to punch out, and has a past of everything.
  [23, 1, forgotOut],
  [23, 3, { in: 37, out: 6 }],
  [23, 5, { in: -4, out: 4, twice: true }],
  [23, 8, null],
  [23, 12, { in: 0, out: -55 }],
  // manager@'s people: something of every kind in the last days.
  [24, 1, null],
  [24, 2, forgotOut],
  [26, 2, { in: 0, out: -70 }],
  [27, 1, { in: 4, out: 3, flags: ["mock_location"] }],
  [28, 3, { in: -2, out: 5, twice: true }],
  [29, 2, { in: 42, out: 0 }],
  [31, 3, forgotOut],
  [5, 2, forgotOut],
  [48, 4, forgotOut],
  [62, 2, forgotOut],
  [80, 1, { in: 31, out: 4 }],
  [109, 3, null],
];

/** Who stayed how many minutes longer, and whether that was decided. */
const longDays: [place: number, daysAgo: number, minutes: number, decision?: Move][] = [
  [31, 2, 185],
  [26, 3, 152],
  [27, 4, 95],
  [23, 9, 125, "approve"],
  [24, 10, 65, "reject"],
  [70, 3, 130],
  [60, 6, 190, "approve"],
  [64, 7, 122, "approve"],
  [109, 8, 94, "approve"],
];

/**
 * `time` is a time of day on the corrected date; a void has none. `paper` asks for a scanned
 * attachment.
 */
type Asked = Pick<AttendanceCorrection, "kind" | "reasonCode"> & { time?: string; note?: string; paper?: true };
const corrections: [place: number, daysAgo: number, asked: Asked, decision?: Move | "cancel"][] = [
  [24, 2, { kind: "add_punch", reasonCode: "forgot", time: "16:10" }],
  [28, 3, { kind: "void_punch", reasonCode: "wrong_punch", note: "بصمت مرتين عالجهاز" }],
  [
    29,
    2,
    { kind: "replace_punch", reasonCode: "field_work", time: "08:05", note: "كنت عند زبون بالكسوة", paper: true },
  ],
  [5, 2, { kind: "add_punch", reasonCode: "device_down", time: "16:00" }],
  [23, 3, { kind: "replace_punch", reasonCode: "no_network", time: "08:00" }, "reject"],
  [23, 5, { kind: "void_punch", reasonCode: "wrong_punch" }, "approve"],
  [23, 8, { kind: "add_punch", reasonCode: "field_work", time: "08:00" }, "cancel"],
];

/** The company's days: mostly uneventful, with all that can go wrong in the last ones. */
export function planDays(company: Company) {
  const { clock, closedMonths, days, diary, employees, habits, legalEntities, options, overtime, requests } = company;
  // An empty company gets no past at all.
  if (options.company === "empty") return;
  const { actor, employee, next } = peopleOfThePast(company);
  const today = clock.today();

  /** Somebody's working day, so many of theirs ago. */
  function workDay(place: number, daysAgo: number) {
    // Counts back over days that the person works, never counting the start itself. With today
    // 2026-06-14, place 23 starts from the 12th and one working day ago is Thursday the 11th. The
    // loop ends only once enough worked days are found, so each place needs that many behind it.
    const id = employees.idAt(place);
    let day = place === 23 ? addDays(today, -2) : today; // employee@ is just back from a mission
    for (let left = daysAgo; left > 0; ) {
      day = addDays(day, -1);
      if (company.habits.isWorked(id, day)) left--;
    }
    return day;
  }
  // Both dates parse as midnight UTC, so the difference is a whole number of days.
  const distance = (day: string) => Math.round((Date.parse(today) - Date.parse(day)) / 86_400_000);
  /** On the morning after a day, or now if that is still to come. */
  const after = (day: string, act: () => void) =>
    diary.plan(distance(day), () => {
      // For 2026-06-11 the step runs with the clock at 09:30 on the 12th, so requests and
      // decisions carry a fitting time.
      const morning = new Date(instantAt(addDays(day, 1), "09:30")).toISOString();
      clock.at(morning, act);
    });

  // A null habit tells that the person did not come that day.
  for (const [place, daysAgo, habit] of stories) habits.tell(employees.idAt(place), workDay(place, daysAgo), habit);

  for (const [place, daysAgo, minutes, decision] of longDays) {
    const id = employees.idAt(place);
    const day = workDay(place, daysAgo);
    habits.tell(id, day, stayed(minutes));
    after(day, () => {
      // Settling must come first, as the entries it makes are looked up next. Only those of this
      // day with a request can be decided; without a decision in the table they are left waiting.
      overtime.settle(id, day);
      const waiting = overtime.entries.of(id).filter((one) => one.workDate === day && one.requestId);
      for (const { requestId } of decision ? waiting : [])
        next(requests.all.get(requestId ?? ""), decision, { reasonCode: decision === "reject" ? "policy" : undefined });
    });
  }

  for (const [place, daysAgo, { time = "", note, paper, ...asked }, decision] of corrections) {
    const id = employees.idAt(place);
    const workDate = workDay(place, daysAgo);
    after(workDate, () => {
      const by = employee(place);
      // A void takes the second punch, which is the extra one where the story says `twice`; a
      // replacement takes the first. For an added punch, "16:10" sorts after "12" and becomes
      // "out", while "08:00" leaves the direction null.
      const punchIds = days.dayFor(id, workDate)?.punchIds ?? [];
      const row = company.corrections.request(by, id, {
        ...asked,
        workDate,
        note,
        punchAt: time ? new Date(instantAt(workDate, time)).toISOString() : null,
        direction: asked.kind === "add_punch" && time > "12" ? "out" : null,
        targetPunchId: asked.kind === "add_punch" ? null : punchIds[asked.kind === "void_punch" ? 1 : 0],
        attachmentFileId: paper ? scan(company.files, by, "attendance_correction", "زيارة زبون.pdf", "Visit") : null,
      });
      // With no decision given, none of these branches runs and the correction stays pending.
      const request = requests.all.get(row.requestId ?? "");
      if (decision === "cancel") requests.withdraw(request, actor(by.user.id));
      else if (decision === "reject") next(request, decision, { reasonCode: "policy", reason: "الشبكة كانت شغالة" });
      else if (decision) next(request, decision);
    });
  }

  planToday(company);

  // A year of closed months, most of them paid; of the last one only the plant's is closed, in spite of its gaps.
  const [trading, plant] = legalEntities.all();
  let month = today.slice(0, 7);
  for (let ago = 1; ago <= 12; ago++) {
    // Taken before `month` steps back, so a month is closed on the 3rd of the one after it: with
    // today 2026-06-14 the first round gives 2026-06-03 and then turns to 2026-05. On the first
    // days of a month that moment is still ahead, and `closedAt` falls back to now.
    const closedAt = new Date(instantAt(`${month}-03`, "11:20")).toISOString();
    month = addDays(`${month}-01`, -1).slice(0, 7);
    const closed = {
      month,
      closedAt: closedAt < clock.now() ? closedAt : clock.now(),
      closedBy: company.somebody("hr").user.id,
    };
    const add = (legalEntityId: string, isLocked: boolean) =>
      closedMonths.rows.add({
        ...closed,
        legalEntityId,
        status: isLocked ? "locked" : "closed",
        lockedAt: isLocked ? closedAt : null,
        payrollRunId: null,
        forced: ago === 1,
      });
    // The first legal entity has its last month left open and the eleven before it locked. The
    // second has its last three closed and the older nine locked.
    if (trading && ago > 1) add(trading.id, true);
    if (plant) add(plant.id, ago > 3);
  }
  // The last day of the previous month. Each place goes back from it by its offset, then on to the
  // nearest day the person works, so the forgotten punch never lands on a day off.
  const lastMonth = addDays(`${today.slice(0, 7)}-01`, -1);
  for (const [place, offset] of [
    [45, 6],
    [50, 9],
    [61, 5],
    [87, 12],
  ] as const) {
    const id = employees.idAt(place);
    let day = addDays(lastMonth, -offset);
    while (!habits.isWorked(id, day)) day = addDays(day, -1);
    habits.tell(id, day, forgotOut);
  }
}

const minute = 60_000;
/**
 * A shift may have several spans; the end of the last one counts. Without spans it is 0, so the
 * shift is never taken as running.
 */
const endOf = (day: string, shift: Shift) => spansOf(day, shift).at(-1)?.end ?? 0;

/** Whatever the time of day, somebody of manager@'s team is at work, late, gone, due later, off or away. */
function planToday({ branches, clock, employees, habits, holidays, putOnRoster, shifts, options }: Company) {
  const today = clock.today();
  const now = Date.parse(clock.now());
  // Yesterday is included because a night shift that began then may still be running.
  const all = [addDays(today, -1), today].flatMap((day) =>
    shifts
      .all()
      .map((shift) => ({ day, id: shift.id, start: spansOf(day, shift)[0]?.start ?? 0, end: endOf(day, shift) })),
  );
  const lateAfter = 12 * minute;
  // More than 12 minutes must have passed since the start, so that somebody who has not come can
  // show as late. If nothing is running, the last shift in the list stands in.
  const running = all.filter(({ start, end }) => start < now - lateAfter && now < end).at(-1) ?? all.at(-1);
  // Late in the day no shift may be left to start, and the running one is used again.
  const later = all.find(({ start }) => start > now) ?? running;
  if (!running || !later) return;

  const plan = (place: number, { day, id }: { day: string; id?: string | null }, habit: Habit | null) => {
    if (day !== today) putOnRoster(employees.idAt(place), today, null); // from last night's shift they go home
    putOnRoster(employees.idAt(place), day, id);
    habits.tell(employees.idAt(place), day, habit);
  };
  plan(24, running, { in: -2, out: null });
  plan(25, running, null);
  plan(26, later, null);
  // Leaves about 20 minutes before now, counted from the shift's start: 180 minutes in gives 160.
  // Just 15 minutes in would give -5, so 5 is the least.
  plan(27, running, { in: 1, out: null, left: Math.max(5, (now - running.start) / minute - 20) });
  plan(28, { day: today }, null);
  plan(31, { day: today, id: null }, null);

  const latakia = branches.idAt(3);
  // The holiday is bound to a single branch, so that one shows as off while the others work on.
  if (options.company === "standard")
    holidays.add({
      nameAr: "عيد مدينة اللاذقية",
      nameEn: "Latakia City Day",
      startDate: today,
      endDate: today,
      branchIds: [latakia],
      templateCode: null,
      note: null,
      archivedAt: null,
    });
}
