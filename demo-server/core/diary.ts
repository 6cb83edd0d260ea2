import { addDays, type Clock } from "./clock";

/**
 * The past that the demo company lives through at its start: each family plans what happened to it, and everything
 * happens in its order, at its time, by the functions that answer the calls. So the history that screens show is true.
 */
export function makeDiary(clock: Clock) {
  const today = clock.today();
  const events: { at: string; act: () => void }[] = [];
  return {
    /** Plans something for the office hours of a working day. */
    plan: (daysAgo: number, act: (day: string) => void) => {
      let day = addDays(today, -Math.max(daysAgo, 1));
      while ([5, 6].includes(new Date(day).getUTCDay())) day = addDays(day, -1);
      const minutes = (events.length * 47) % 420;
      events.push({ at: new Date(Date.parse(`${day}T06:00Z`) + minutes * 60_000).toISOString(), act: () => act(day) });
    },
    live: () => {
      events.sort((one, other) => (one.at < other.at ? -1 : 1));
      for (const { at, act } of events.splice(0)) clock.at(at, act);
    },
  };
}
