/*
 * Checks `judgeDay` with a table of cases, each a plan, a list of punches as short texts and the
 * facts that differ from an ordinary day. The helpers build full facts from these and press the
 * verdict into one line of text, so that a case reads as one row. Unless a case sets another time,
 * the day is already over.
 */
import { expect, test } from "vitest";
import { defaultPolicy } from "../../src/contracts/attendance-policies";
import { instantAt } from "../core/clock";
import { type DayFacts, judgeDay } from "./judge-day";
import type { Planned } from "./schedules";

/**
 * The helpers below write out the two days after this one, so they have to change along with it.
 */
const day = "2026-03-01";
/**
 * The break is 0, so worked minutes are plain time between punches. The graces are null, so those
 * of the policy apply.
 */
const shift = (...segments: [start: string, end: string][]): Planned => ({
  type: "shift",
  source: "pattern",
  shift: {
    id: "shift",
    version: 1,
    createdAt: "",
    updatedAt: "",
    code: null,
    nameAr: null,
    nameEn: null,
    segments: segments.map(([start, end]) => ({ start, end })),
    breakMinutes: 0,
    graceLateMinutes: null,
    graceEarlyMinutes: null,
    isNight: false,
    color: "#000000",
    requiredMinutes: 480,
    archivedAt: null,
  },
});
const office = shift(["08:00", "16:00"]);
/**
 * The end is earlier than the start, which places it on the next morning.
 */
const night = shift(["22:00", "06:00"]);

/** `+06:05` is a time on the next morning; `in` and `out` say which way. */
const punch = (text: string, index: number) => {
  // "08:00 in" gives a time and a direction. "08:00" alone gives a null direction, as from a
  // device that does not tell which way.
  const [time = "", direction = null] = text.split(" ");
  const at = instantAt(time.startsWith("+") ? "2026-03-02" : day, time.replace("+", ""));
  return { id: String(index), punchedAt: new Date(at).toISOString(), direction: direction as "in" | null, flags: [] };
};
/**
 * `rest` is spread last, so a case can replace any fact, such as the policy, the leave or the
 * present time.
 */
const judge = (planned: Planned, punches: string[], rest: Partial<DayFacts> = {}) => {
  const blank = { policy: defaultPolicy, holidayId: null, missionId: null, leaves: [] };
  // `now` lies after `until`, which makes the day over. Cases about a running day bring their own
  // `now`.
  const times = { until: instantAt("2026-03-02", "10:00"), now: instantAt("2026-03-03") };
  const verdict = judgeDay({ day, planned, ...blank, ...times, punches: punches.map(punch), ...rest });
  if (!verdict) return null;
  const { status, workedMinutes, lateMinutes, earlyLeaveMinutes, overtime, reviewFlags } = verdict;
  // The three numbers in an expected text are worked, late and early minutes, in this order.
  // Overtime and review flags follow.
  const figures = [workedMinutes, lateMinutes, earlyLeaveMinutes];
  const extra = overtime.map((one) => `${one.kind} ${"minutes" in one ? one.minutes : one.days}`);
  return [status, figures.join(" "), ...extra, ...reviewFlags].join(", ");
};

const leave = { leaveRequestId: "l", leaveTypeId: "t", minutes: null, paid: true };
/**
 * Only leave in hours carries a start and an end; leave of a whole day goes without.
 */
const hoursOff = (start: string, end: string) => ({
  leaves: [{ ...leave, unit: "hours" as const, start: instantAt(day, start), end: instantAt(day, end) }],
});

// The default figures can be read from the rows. Coming at 08:25 is 25 minutes late and 15 are
// counted, so the grace is 10. Leaving at 17:55 is 115 minutes over and gives 105, seven full
// quarters. Of the 420 minutes from 16:00 to 23:00, the 60 after 22:00 are night.
test.each<[string, Planned, string[], Partial<DayFacts>, string | null]>([
  ["on time", office, ["07:55", "16:05"], {}, "present, 490 0 0"],
  ["late within the grace", office, ["08:10", "16:00"], {}, "present, 470 0 0"],
  ["late beyond it: the minutes past it", office, ["08:25", "16:00"], {}, "present, 455 15 0"],
  [
    "or all of them",
    office,
    ["08:25", "16:00"],
    { policy: { ...defaultPolicy, lateMode: "full" } },
    "present, 455 25 0",
  ],
  ["gone early", office, ["08:00", "15:20"], {}, "present, 440 0 40"],
  ["nobody came", office, [], {}, "absent, 0 0 0"],
  ["one punch of two", office, ["08:00"], {}, "incomplete, 0 0 0"],
  ["out for an hour", office, ["08:00", "12:00", "13:00", "16:00"], {}, "present, 420 0 0"],
  ["in twice, out once", office, ["08:00 in", "08:20 in", "16:00 out"], {}, "present, 480 0 0, odd_punches"],
  ["longer, in quarters of an hour", office, ["08:00", "17:55"], {}, "present, 595 0 0, regular 105"],
  ["too short to count", office, ["08:00", "16:29"], {}, "present, 509 0 0"],
  ["into the night", office, ["08:00", "23:00"], {}, "present, 900 0 0, regular 360, night 60"],
  ["a night that ends on the next morning", night, ["22:20", "+06:00"], {}, "present, 460 10 0"],
  [
    "two halves",
    shift(["09:00", "13:00"], ["17:00", "21:00"]),
    ["09:00", "13:00", "17:00", "21:00"],
    {},
    "present, 480 0 0",
  ],
  ["hours off in the morning", office, ["10:05", "16:00"], hoursOff("08:00", "10:00"), "present, 355 0 0"],
  ["hours off at the end", office, ["08:00", "14:00"], hoursOff("14:00", "16:00"), "present, 360 0 0"],
  ["on leave", office, [], { leaves: [{ ...leave, unit: "day" }] }, "leave, 0 0 0"],
  [
    "at work on leave",
    office,
    ["08:00", "10:00"],
    { leaves: [{ ...leave, unit: "day" }] },
    "leave, 120 0 0, worked_on_leave",
  ],
  ["on a holiday", office, [], { holidayId: "h" }, "holiday, 0 0 0"],
  ["at work on a holiday", office, ["08:00", "16:00"], { holidayId: "h" }, "holiday, 480 0 0, holiday_day 1"],
  ["half a day of rest worked", { type: "rest" }, ["08:00", "11:00"], {}, "rest, 180 0 0, rest_day 0.5"],
  [
    "at work without a plan",
    { type: "not_scheduled" },
    ["08:00", "11:00"],
    {},
    "not_scheduled, 180 0 0, worked_unscheduled",
  ],
  ["not there yet", office, [], { now: instantAt(day, "09:00") }, null],
  ["there since the morning", office, ["08:00"], { now: instantAt(day, "11:30") }, "present, 210 0 0"],
  ["gone for lunch", office, ["08:00", "12:00"], { now: instantAt(day, "12:30") }, "present, 240 0 0"],
])("%s", (_, planned, punches, rest, expected) => {
  expect(judge(planned, punches, rest)).toBe(expected);
});
