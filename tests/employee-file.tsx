import { renderPage } from "./render";

/** People of the demo company whose files show something special, by their place in its list. */
const people = {
  executive: 1,
  hr: 3,
  former: 14, // archived
  manager: 22,
  employee: 23,
  newcomer: 25, // with findings
  unsigned: 31, // whose contract waits for a signature
  orphan: 33, // whose manager has left
  worker: 70, // paid in cash
  leftWithTool: 101, // archived, and a drill is still out
  lostTool: 104,
  onProbation: 121, // which waits for a decision
} as const;

export const employeeIdOf = (person: keyof typeof people) =>
  `9d39ef85-0000-4000-8000-${people[person].toString(16).padStart(12, "0")}`;

type Options = Omit<NonNullable<Parameters<typeof renderPage>[1]>, "params" | "search"> & { tab?: string };

/** Opens somebody's file, at a tab or section. */
export const renderFile = (person: keyof typeof people, { tab, ...options }: Options = {}) =>
  renderPage("/employees/$employeeId", {
    ...options,
    params: { employeeId: employeeIdOf(person) },
    search: tab ? { tab } : {},
  });
