/*
 * Judges one day of one person from its plan, punches, leave, holiday and policy, and gives the
 * status, the minutes and the reasons. Punches are first reduced to alternating times of coming
 * and going, then paired into stays, from which the worked minutes follow. Leave, mission,
 * holiday, rest and an unplanned day are settled first, in that order; what remains is measured
 * against the plan. Nothing is stored and the present time is handed in, so the same facts give
 * the same verdict. Instants are in milliseconds, durations in minutes.
 */
import type { DailyAttendance } from "../../src/contracts/attendance-days";
import type { PolicyValues } from "../../src/contracts/attendance-policies";
import type { ExplanationNode } from "../../src/contracts/explanation";
import { instantAt, timeAt } from "../core/clock";
import type { PunchRow } from "./punches";
import type { Planned } from "./schedules";
import { minutesIn, overlap, type Span, spansOf } from "./shift-times";

/** What is known of somebody's day. */
export type DayFacts = {
  day: string;
  planned: Planned;
  policy: PolicyValues;
  holidayId: string | null;
  missionId: string | null;
  /**
   * `start` and `end` are there for leave in hours, which can move the awaited beginning or end of
   * the shift.
   */
  leaves: (DailyAttendance["leaves"][number] & Partial<Span>)[];
  /** Those that count, in their order. */
  punches: Pick<PunchRow, "id" | "punchedAt" | "direction" | "flags">[];
  /** When the day is over, its last punch included. */
  until: number;
  /**
   * Handed in by the caller instead of read from a clock, so that a day can be judged as of any
   * moment.
   */
  now: number;
};

type Verdict = Omit<DailyAttendance, "id" | "employeeId" | "computedAt">;

const doubleMinutes = 3; // who punches again so soon has not gone out
/**
 * In minutes. It separates hours from a whole day on a holiday and half a day from a whole one on
 * a rest day, and a break is taken off only from this much work on.
 */
const halfDay = 240;
/**
 * One of these on any punch raises `suspicious_punch`; other flags do not.
 */
const suspicious = new Set<string>(["mock_location", "outside_geofence", "clock_changed", "device_clock_skew"]);

const node = (code: string, params: object, rest: Partial<ExplanationNode> = {}): ExplanationNode => ({
  code: `attendance.day.${code}`,
  params: params as ExplanationNode["params"],
  ...rest,
});

/** What a day is worth, and why. Null while a working day has neither ended nor seen a punch. */
export function judgeDay(facts: DayFacts): Verdict | null {
  const { day, planned, policy, holidayId, missionId, leaves, punches, until, now } = facts;
  const isOver = now >= until;
  const times = timesOf(punches);
  // An odd number of times means that somebody is still in, or that a punch is missing.
  const isOpen = times.length % 2 === 1;
  // While the day runs, the present closes the open stay: in at 08:00 and judged at 11:30 gives
  // 210 minutes. Once the day is over, a time without a partner adds nothing.
  const stays = pairsOf(isOpen && !isOver ? [...times, now] : times);
  const spans = planned.type === "shift" ? spansOf(day, planned.shift) : [];
  const isAway = leaves.some(({ unit }) => unit === "day");
  // On such a day nobody is awaited, so there is a verdict at once, even without a punch.
  const isFree = isAway || missionId || holidayId || planned.type === "rest" || planned.type === "not_scheduled";
  if (!isOver && !isFree && times.length === 0) return null;

  const workedMinutes = workedIn(stays, spans, planned);
  // The order of these keys is the order of the flags in the verdict.
  const flags = {
    suspicious_punch: punches.some((punch) => punch.flags.some((flag) => suspicious.has(flag))),
    worked_on_leave: isAway && times.length > 0,
    worked_unscheduled: planned.type === "not_scheduled" && times.length > 0,
    odd_punches: punches.some(({ direction }, index) => direction && direction === punches[index - 1]?.direction),
  };
  const isMissing = isOver && isOpen;
  // Needs the times as well as the punches, since the direction of a single punch decides whether
  // it was a coming or a going.
  const [firstIn, lastOut] = endsOf(times, isOpen, isMissing, spans, punches);
  // The common ground of every verdict. Each return below spreads it and replaces only what
  // differs, so lateness and the rest stay 0 on free days.
  const verdict: Verdict = {
    workDate: day,
    status: "present",
    final: isOver,
    expected: expectedOf(day, planned, policy),
    firstIn: isoOf(firstIn),
    lastOut: isoOf(lastOut),
    workedMinutes,
    lateMinutes: 0,
    earlyLeaveMinutes: 0,
    shortMinutes: 0,
    overtime: [],
    leaves: leaves.map(({ start, end, ...leave }) => leave),
    holidayId,
    missionId,
    punchIds: punches.map(({ id }) => id),
    reviewFlags: (Object.keys(flags) as (keyof typeof flags)[]).filter((flag) => flags[flag]),
    explanation: [],
    computedAt: "",
  } as Verdict;

  const free = (status: Verdict["status"], why: ExplanationNode[], overtime: Verdict["overtime"] = []) => {
    const explanation = [...why, ...overtime.map((each) => node("overtime", overtimeParams(each)))];
    return { ...verdict, status, overtime, explanation };
  };
  // The order of these checks decides when several apply. Leave of a whole day on a holiday is
  // shown as leave and earns no overtime.
  const leave = leaves.find(({ unit }) => unit === "day");
  const sourceOf = (entityType: string, entityId: string) => ({ source: { entityType, entityId } });
  if (leave) return free("leave", [node("leave", { date: day }, sourceOf("leaveRequest", leave.leaveRequestId))]);
  if (missionId) return free("mission", [node("mission", { date: day }, sourceOf("mission", missionId))]);
  // Work on a free day earns something only once the day is over and the least overtime is
  // reached.
  const isWorked = isOver && workedMinutes >= policy.overtimeMinMinutes;
  if (holidayId) {
    const why = [node("holiday", { date: day }, sourceOf("holiday", holidayId))];
    const hours = { kind: "holiday_hour" as const, minutes: rounded(workedMinutes, policy) };
    // Less than 240 minutes are paid as rounded hours, 240 or more as one day.
    return free("holiday", why, isWorked ? [workedMinutes < halfDay ? hours : { kind: "holiday_day", days: "1" }] : []);
  }
  if (planned.type === "rest") {
    // 180 minutes on a rest day count as half a day, 240 as a whole one.
    const days = workedMinutes < halfDay ? "0.5" : "1";
    return free("rest", [node("rest", { date: day })], isWorked ? [{ kind: "rest_day", days }] : []);
  }
  if (planned.type === "not_scheduled") return free("not_scheduled", []);

  const origin = node("shiftFrom", { source: planned.type === "shift" ? planned.source : planned.type });
  // A day without punches gets this far only when it is over, because a running one has returned
  // null above.
  if (times.length === 0 && planned.type !== "hours")
    return { ...verdict, status: "absent", explanation: [node("absent", { date: day }, { children: [origin] })] };
  const incomplete = isMissing ? [node("incomplete", { date: day, punches: times.length })] : [];
  // Flexible and hours plans have no fixed beginning or end, so there is no lateness. A flexible
  // day of 480 minutes with 400 worked is 80 short, which is told only when the day is over.
  if (planned.type !== "shift") {
    const short = planned.type === "flexible" ? Math.max(0, planned.requiredMinutes - workedMinutes) : 0;
    const status = isMissing ? "incomplete" : "flexible_day";
    return { ...verdict, status, shortMinutes: isOver ? short : 0, explanation: [...incomplete, origin] };
  }

  const shift = awaited(spans, leaves);
  const graces = gracesOf(planned, policy);
  // With a single punch taken as the going, the coming is unknown and no lateness is counted.
  const late = firstIn === null ? 0 : beyond(minutesIn({ start: shift.start, end: firstIn }), graces.late, policy);
  // Leaving early can be judged only when the day is over and the going is known; until then
  // somebody may come back.
  const isDone = isOver && lastOut !== null;
  const early = isDone ? beyond(minutesIn({ start: lastOut, end: shift.end }), graces.early, policy) : 0;
  // With a punch missing, the time between coming and going is not known, so no overtime is given.
  const overtime = isDone && !isMissing ? overtimeOf(facts, shift, firstIn ?? shift.start, lastOut) : [];
  const [start, end] = [timeAt(shift.start), timeAt(shift.end)];
  const explanation = [
    ...incomplete,
    ...(late
      ? [
          node("late", {
            scheduledStart: start,
            firstIn: timeAt(firstIn ?? 0),
            grace: graces.late,
            minutes: late,
          }),
        ]
      : []),
    ...(early
      ? [node("earlyLeave", { scheduledEnd: end, lastOut: timeAt(lastOut ?? 0), grace: graces.early, minutes: early })]
      : []),
    ...overtime.map((each) => node("overtime", overtimeParams(each))),
  ];
  // The first reason carries the origin of the shift as its child. On an ordinary day the origin
  // stands alone.
  const first = explanation[0];
  return {
    ...verdict,
    status: isMissing ? "incomplete" : "present",
    lateMinutes: late,
    earlyLeaveMinutes: early,
    shortMinutes: isDone && spans.length > 1 ? missedBetween(stays, spans) : 0,
    overtime,
    // What is out of the ordinary says which shift it is measured by.
    explanation: first ? [{ ...first, children: [origin] }, ...explanation.slice(1)] : [origin],
  };
}

/** When somebody came and went. Of two punches in the same direction the first coming counts, and the last going. */
function timesOf(punches: DayFacts["punches"]) {
  const times: number[] = [];
  for (const [index, { punchedAt, direction }] of punches.entries()) {
    const at = Date.parse(punchedAt);
    // The comparison is with the punch just before in the list. Punches without a direction are
    // never repeated in this sense.
    const isRepeated = direction && direction === punches[index - 1]?.direction;
    // In at 08:00, out at 16:00 and out at 16:10 leave 08:00 and 16:10. Other punches must come
    // more than three minutes after the last time kept: of 08:00 and 08:02 only the first stays.
    if (isRepeated && direction === "out") times[times.length - 1] = at;
    else if (!isRepeated && at - (times.at(-1) ?? 0) > doubleMinutes * 60_000) times.push(at);
  }
  return times;
}

const isoOf = (at: number | null) => (at === null ? null : new Date(at).toISOString());

/**
 * Times 0 and 1 make a stay, then 2 and 3. An odd one at the end is left out.
 */
const pairsOf = (times: number[]): Span[] =>
  times.flatMap((start, index) => (index % 2 === 0 && times[index + 1] ? { start, end: times[index + 1] ?? 0 } : []));

/** The first coming and the last going. A single punch near the end of the shift was the going. */
function endsOf(
  times: number[],
  isOpen: boolean,
  isMissing: boolean,
  spans: Span[],
  punches: DayFacts["punches"],
): [number | null, number | null] {
  const [first = null, last = null] = [times[0], times.at(-1)];
  if (first === null || last === null) return [null, null];
  if (!isOpen) return [first, last];
  // Without a shift the end is infinitely far, so a single punch without a direction counts as the
  // coming.
  const [start, end] = [spans[0]?.start ?? first, spans.at(-1)?.end ?? Number.POSITIVE_INFINITY];
  const direction = punches[0]?.direction;
  // A known direction decides. Otherwise the nearer end of the shift does: for 08:00 to 16:00, a
  // punch at 15:00 is 60 minutes from the end and 420 from the beginning, so it was the going. At
  // 12:00 the distances are equal and it counts as the coming.
  const isGoing = direction ? direction === "out" : Math.abs(end - first) < Math.abs(first - start);
  return isMissing && times.length === 1 && isGoing ? [null, first] : [first, null];
}

/** The time at work, without the break: who went out for it has taken it already. */
function workedIn(stays: Span[], spans: Span[], planned: Planned) {
  const worked = stays.reduce((sum, stay) => sum + minutesIn(stay), 0);
  const unpaid = planned.type === "shift" ? planned.shift.breakMinutes : 0;
  const [first, last] = [stays[0], stays.at(-1)];
  // No break is taken off a split shift, whose gap already lies between its parts, nor off work of
  // less than 240 minutes.
  if (!first || !last || !unpaid || spans.length > 1 || worked < halfDay) return worked;
  const taken = minutesIn({ start: first.start, end: last.end }) - worked;
  // Only the part of the break that was not taken is removed. With a break of 60, stays from 08:00
  // to 12:00 and 12:30 to 16:00 make 450 minutes with 30 taken, so 30 more go and 420 remain.
  return worked - Math.max(0, unpaid - taken);
}

/** The shift as it is awaited: hours off at its beginning or end move that. */
function awaited(spans: Span[], leaves: DayFacts["leaves"]): Span {
  let [start, end] = [spans[0]?.start ?? 0, spans.at(-1)?.end ?? 0];
  for (const leave of leaves) {
    if (leave.start === undefined || leave.end === undefined) continue;
    // With leave from 08:00 to 10:00, a shift from 08:00 is awaited at 10:00, and coming at 10:05
    // is 5 minutes late. Leave in the middle touches neither end and moves nothing.
    if (leave.start <= start && leave.end > start) start = leave.end;
    else if (leave.end >= end && leave.start < end) end = leave.start;
  }
  return { start, end };
}

/**
 * A grace of 0 on the shift is kept; only null falls back to the policy.
 */
function gracesOf(planned: Planned, policy: PolicyValues) {
  const own = planned.type === "shift" ? planned.shift : null;
  return {
    late: own?.graceLateMinutes ?? policy.graceLateMinutes,
    early: own?.graceEarlyMinutes ?? policy.graceEarlyMinutes,
  };
}

/**
 * With a grace of 10, 10 minutes give 0. 25 minutes give 25 in "full" mode and 15 otherwise.
 */
const beyond = (minutes: number, grace: number, { lateMode }: PolicyValues) =>
  minutes <= grace ? 0 : lateMode === "full" ? minutes : minutes - grace;

/**
 * Rounds down to whole steps: 115 minutes in steps of 15 give 105. The step must be above 0.
 */
const rounded = (minutes: number, { overtimeRoundingMinutes: step }: PolicyValues) => Math.floor(minutes / step) * step;

/**
 * Time missed inside the parts of a split shift, between the first coming and the last going, so
 * lateness and early leaving are not counted twice. For 09:00 to 13:00 and 17:00 to 21:00, going
 * at 12:30 and returning at 17:00 gives 480 less 450, which is 30. Work in the gap makes up for
 * nothing.
 */
const missedBetween = (stays: Span[], spans: Span[]) => {
  const gaps = spans.slice(1).map((span, index) => ({ start: spans[index]?.end ?? 0, end: span.start }));
  const free = gaps.reduce((sum, gap) => sum + minutesIn(gap), 0);
  const [first, last] = [stays[0], stays.at(-1)];
  if (!first || !last) return 0;
  const present = stays.reduce(
    (sum, stay) => sum + spans.reduce((all, one) => all + minutesIn(overlap(stay, one)), 0),
    0,
  );
  const whole = spans.reduce((sum, span) => sum + minutesIn(overlap(span, { start: first.start, end: last.end })), 0);
  return free > 0 ? Math.max(0, whole - present) : 0;
};

/** What was worked after the shift, and before it where that counts; the part in the night on its own. */
function overtimeOf({ day, policy }: DayFacts, shift: Span, firstIn: number, lastOut: number): Verdict["overtime"] {
  // Who comes only after the shift has ended starts here with the coming, not with the end of the
  // shift.
  const after = { start: Math.max(shift.end, firstIn), end: lastOut };
  const before = policy.countEarlyArrival ? { start: firstIn, end: Math.min(shift.start, lastOut) } : null;
  const parts = before ? [before, after] : [after];
  // The least overtime is held against both parts together, before any rounding.
  if (parts.reduce((sum, part) => sum + minutesIn(part), 0) < policy.overtimeMinMinutes) return [];
  // The nights that begin the day before, on the day and the day after are all needed, because
  // early arrival can reach into the first and a night shift can run into a later one.
  const nights = [-1, 0, 1].map((offset) => {
    const midnight = instantAt(day) + offset * 86_400_000;
    const at = (time: string) => midnight + (Number(time.slice(0, 2)) * 60 + Number(time.slice(3, 5))) * 60_000;
    const [start, end] = [at(policy.nightStart), at(policy.nightEnd)];
    // An end that is not after the start belongs to the next day, as with 22:00 to 06:00.
    return { start, end: end > start ? end : end + 86_400_000 };
  });
  const inAll = parts.reduce((sum, part) => sum + minutesIn(part), 0);
  const inNight = parts.reduce(
    (sum, part) => sum + nights.reduce((all, one) => all + minutesIn(overlap(part, one)), 0),
    0,
  );
  // Each kind is rounded on its own. In steps of 15, 380 minutes with 20 in the night give 360
  // regular and 15 night.
  const minutes = { regular: rounded(inAll - inNight, policy), night: rounded(inNight, policy) };
  return (["regular", "night"] as const).flatMap((kind) => (minutes[kind] ? { kind, minutes: minutes[kind] } : []));
}

/**
 * Days are text in the verdict and become a number for the explanation.
 */
const overtimeParams = (overtime: Verdict["overtime"][number]) =>
  "minutes" in overtime ? overtime : { kind: overtime.kind, days: Number(overtime.days) };

/** What a schedule asked for. */
export function expectedOf(day: string, planned: Planned, policy: PolicyValues): Verdict["expected"] {
  if (planned.type === "rest" || planned.type === "not_scheduled") return { type: planned.type };
  if (planned.type === "hours") return planned;
  const toIso = ({ start, end }: Span) => ({ start: new Date(start).toISOString(), end: new Date(end).toISOString() });
  if (planned.type === "flexible") {
    // The core time runs through `spansOf` as a shift of one segment, so it becomes instants in
    // the same way.
    const core = planned.core && spansOf(day, { segments: [planned.core] })[0];
    return { type: "flexible", requiredMinutes: planned.requiredMinutes, core: core ? toIso(core) : null };
  }
  const { id: shiftId, breakMinutes, isNight, requiredMinutes } = planned.shift;
  // These are the same graces by which `judgeDay` measures, so what is shown as expected agrees
  // with the verdict.
  const { late: graceLate, early: graceEarly } = gracesOf(planned, policy);
  const segments = spansOf(day, planned.shift).map(toIso);
  return { type: "shift", shiftId, segments, breakMinutes, requiredMinutes, graceLate, graceEarly, isNight };
}
