/*
 * Fills the shift and schedule tables of a demo company and gives back a function that tells which
 * schedule an employee has on a day. The shifts go in first, because the schedules' cycles are
 * made of their ids. The returned function picks by job title and department and gives undefined
 * for people on the default schedule, so its caller has to find that one itself. The job titles
 * must already be in their table, in the order of the keys of titles.
 */
import type { Employee } from "../../src/contracts/employees";
import type { Shift, WorkSchedule } from "../../src/contracts/schedules";
import type { Ground } from "../company";
import { addDays } from "../core/clock";
import type { Table } from "../core/table";
import { type TitleKey, titles } from "../employees/structure";

const times: (Pick<Shift, "nameAr" | "nameEn" | "code" | "color" | "segments"> & Partial<Shift>)[] = [
  {
    nameAr: "صباحية",
    nameEn: "Morning",
    code: "M",
    color: "#3B6E8F",
    segments: [{ start: "08:00", end: "16:00" }],
  },
  { nameAr: "مسائية", nameEn: "Evening", code: "E", color: "#8A5A0B", segments: [{ start: "16:00", end: "00:00" }] },
  {
    nameAr: "ليلية",
    nameEn: "Night",
    code: "N",
    color: "#5A2F43",
    segments: [{ start: "22:00", end: "06:00" }],
    isNight: true,
  },
  {
    nameAr: "على فترتين",
    nameEn: "Split",
    code: "S",
    color: "#2F7D5B",
    segments: [
      { start: "09:00", end: "13:00" },
      { start: "17:00", end: "21:00" },
    ],
  },
];

/** In the order of the table. */
export const shiftKeys = ["Morning", "Evening", "Night", "Split"] as const;
export type ShiftKey = (typeof shiftKeys)[number];

/** A Sunday long ago. */
const anchorDate = "2020-01-05";
/** The Sunday from which on the drivers have a roster; before, they had the plant's week. */
export const driversSince = (today: string) => addDays(today, -42 - new Date(today).getUTCDay());

/** What the company's people work by: offices rest on Friday and Saturday, the plant and the warehouses on Friday. */
export function seedSchedules(
  { clock, departments, jobTitles, options }: Ground,
  shifts: Table<Shift>,
  schedules: Table<WorkSchedule>,
) {
  // An empty company starts without shifts and schedules. There is no default to fall back on
  // either, so its people count as not scheduled.
  if (options.company === "empty") return () => undefined;
  // The ids come back in the order of the times above, so moving a shift there changes who works
  // when. The fourth shift is stored too, but no cycle here uses it.
  const [morning = "", evening = "", night = ""] = times.map(
    (shift) =>
      shifts.add({
        breakMinutes: 0,
        graceLateMinutes: null,
        graceEarlyMinutes: null,
        isNight: false,
        requiredMinutes: 480,
        archivedAt: null,
        ...shift,
      }).id,
  );
  // Own fields come last and override the defaults. The anchor goes with a cycle: it is a Sunday,
  // which makes place 0 of the lists below a Sunday too.
  const add = (nameAr: string, nameEn: string, own: Partial<WorkSchedule>) =>
    schedules.add({
      nameAr,
      nameEn,
      kind: "pattern",
      cycle: null,
      anchorDate: own.cycle ? anchorDate : null,
      workdays: null,
      dailyMinutes: null,
      coreStart: null,
      coreEnd: null,
      isDefault: false,
      archivedAt: null,
      ...own,
    }).id;
  // Counted from Sunday, place 5 is Friday, the one day of rest.
  const sixDays = (shift: string) => [shift, shift, shift, shift, shift, null, shift];
  const fiveDays = { workdays: [0, 1, 2, 3, 4], dailyMinutes: 480 };
  // Its id is not kept: whoever gets undefined from the function below is given the schedule
  // marked as default.
  add("دوام المكاتب", "Office week", {
    cycle: [morning, morning, morning, morning, morning, null, null],
    isDefault: true,
  });
  const plant = add("دوام المعمل والمستودعات", "Plant and warehouse week", { cycle: sixDays(morning) });
  // The keys have to equal the English names of departments, as the lookup goes by nameEn.
  // Maintenance has a cycle of 14 places: the first Monday, place 1, is a morning and the second,
  // place 8, an evening.
  const crews = new Map([
    ["Evening Shift", add("الوردية المسائية", "Evening crew", { cycle: sixDays(evening) })],
    ["Night Shift", add("الوردية الليلية", "Night crew", { cycle: sixDays(night) })],
    [
      "Maintenance",
      add("مناوبة الصيانة", "Maintenance rotation", { cycle: [...sixDays(morning), ...sixDays(evening)] }),
    ],
  ]);
  // Has no cycle and no workdays: the plan comes from roster entries alone.
  const roster = add("جدول السائقين", "Drivers' roster", { kind: "roster" });
  const flexible = add("دوام مرن", "Flexible hours", {
    kind: "flexible",
    ...fiveDays,
    coreStart: "10:00",
    coreEnd: "14:00",
  });
  add("ساعات شهرية", "Monthly hours", { kind: "hours", ...fiveDays });

  const keys = Object.keys(titles) as TitleKey[];
  // idAt counts from 1 and the keys from 0, hence the added 1.
  const keyOf = new Map(keys.map((key, index) => [jobTitles.idAt(index + 1), key]));
  const rosterSince = driversSince(clock.today());

  /** Which schedule somebody has who does not go by the default one. */
  return ({ jobTitleId, departmentId }: Employee, day: string): string | undefined => {
    const title = keyOf.get(jobTitleId ?? "");
    if (title === "developer") return flexible;
    if (title === "driver" && day >= rosterSince) return roster;
    if (!title || !("floor" in titles[title])) return undefined;
    // A floor title in a department without a crew of its own has the plant's week.
    return crews.get(departments.peek(departmentId)?.nameEn ?? "") ?? plant;
  };
}
