import type { Clock } from "./clock";

/** No timer runs here: what follows from a new day, or from any moment, is worked out before each answer. */
export function makePassingTime(clock: Clock) {
  const daily: (() => void)[] = [];
  const always: (() => void)[] = [];
  let day = "";
  return {
    eachDay: (act: () => void) => void daily.push(act),
    eachMoment: (act: () => void) => void always.push(act),
    catchUp() {
      const isNewDay = day !== clock.today();
      day = clock.today();
      for (const act of isNewDay ? [...daily, ...always] : always) act();
    },
  };
}
