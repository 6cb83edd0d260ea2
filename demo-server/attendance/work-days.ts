import type { Employee } from "../../src/contracts/employees";
import type { FlowDuration } from "../../src/contracts/flow-duration";
import type { Holiday } from "../../src/contracts/holidays";
import type { JobTitle } from "../../src/contracts/organisation";
import { addDays, type Clock, dayOf } from "../core/clock";
import type { Table } from "../core/table";
import { type TitleKey, titles } from "../employees/structure";

/** Without an id, anybody there. */
export type Placed = Pick<Employee, "branchId" | "jobTitleId"> & { id?: string };
type Tables = { clock: Clock; holidays: Table<Holiday>; jobTitles: Pick<Table<JobTitle>, "idAt"> };

const [friday, saturday] = [5, 6];
export const minutesADay = 480;

/** Who works on which days. Offices rest on Friday and Saturday, the plant and the warehouses on Friday. */
export function makeWorkDays({ clock, holidays, jobTitles }: Tables) {
  const titleId = (wanted: TitleKey) => jobTitles.idAt((Object.keys(titles) as TitleKey[]).indexOf(wanted) + 1);
  const floor = new Set((Object.keys(titles) as TitleKey[]).filter((key) => "floor" in titles[key]).map(titleId));
  const driver = titleId("driver");

  const holidayOn = (day: string, branchId: string | null) =>
    holidays.find(
      ({ startDate, endDate, branchIds, archivedAt }) =>
        startDate <= day && day <= endDate && !archivedAt && (!branchIds.length || branchIds.includes(branchId ?? "")),
    );

  /** What a day is for an employee. Drivers have a roster, which is out until the end of next week. */
  function dayFor({ branchId, jobTitleId }: Placed, date: string) {
    const weekday = new Date(date).getUTCDay();
    const isRest = weekday === friday || (weekday === saturday && !floor.has(jobTitleId ?? ""));
    const holidayId = isRest ? null : (holidayOn(date, branchId)?.id ?? null);
    const excluded = isRest ? ("rest" as const) : holidayId ? ("holiday" as const) : null;
    return { date, excluded, holidayId, notScheduled: !excluded && jobTitleId === driver && date > rosterEnd() };
  }
  const rosterEnd = () => addDays(clock.today(), 13 - new Date(clock.today()).getUTCDay());

  const office: Placed = { branchId: null, jobTitleId: null };
  return {
    dayFor,
    holidayOn,
    /** When a time limit that begins now ends, by the working days of the offices. */
    deadline: ({ value, unit }: FlowDuration, start = clock.now()) => {
      if (unit === "hours") return new Date(Date.parse(start) + value * 3_600_000).toISOString();
      let passed = 0;
      for (let left = value; left > 0; ) if (!dayFor(office, addDays(dayOf(start), ++passed)).excluded) left--;
      return new Date(Date.parse(start) + passed * 86_400_000).toISOString();
    },
  };
}
export type WorkDays = ReturnType<typeof makeWorkDays>;
