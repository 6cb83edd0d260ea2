const mostTries = 5;
const lockedFor = 60_000;

/** Five wrong PINs in a row lock one person, not the kiosk, for a minute. */
export function makePinGuard(now = Date.now) {
  const people = new Map<string, { count: number; until: number }>();
  return {
    isLocked: (id: string) => (people.get(id)?.until ?? 0) > now(),
    /** True when that was one too many. */
    countWrong(id: string) {
      const count = (people.get(id)?.count ?? 0) + 1;
      const isLast = count >= mostTries;
      people.set(id, isLast ? { count: 0, until: now() + lockedFor } : { count, until: 0 });
      return isLast;
    },
    forget: (id: string) => void people.delete(id),
  };
}
