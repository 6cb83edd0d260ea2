import { addDays, type Clock } from "./clock";

/**
 * The past that the demo company lives through at its start. Each family plans what happened to it, and everything
 * happens in its order, at its time, by the functions that answer the calls: so the history that screens show is true.
 */
export function makeDiary(clock: Clock) {
  const today = clock.today();
  const days = new Map<string, (() => void)[]>();
  return {
    /** Plans something for a working day. What is planned later for the same day happens later. */
    plan: (daysAgo: number, act: (day: string) => void) => {
      let day = addDays(today, -Math.max(daysAgo, 1));
      while ([5, 6].includes(new Date(day).getUTCDay())) day = addDays(day, -1);
      const planned = days.get(day) ?? [];
      days.set(day, planned);
      planned.push(() => act(day));
    },
    live: () => {
      for (const [day, planned] of [...days].sort(([one], [other]) => (one < other ? -1 : 1)))
        for (const [index, act] of planned.entries()) {
          const minutes = (420 * index) / (index + 9); // within office hours, however much there is to do
          clock.at(new Date(Date.parse(`${day}T06:04Z`) + minutes * 60_000).toISOString(), act);
        }
      days.clear();
    },
  };
}
