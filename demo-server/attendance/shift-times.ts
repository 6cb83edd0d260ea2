import type { Shift } from "../../src/contracts/schedules";
import { addDays, instantAt } from "../core/clock";

export type Span = { start: number; end: number };

/** When a shift begins and ends on a day, in milliseconds. What ends before it begins runs past midnight. */
export function spansOf(day: string, { segments }: Pick<Shift, "segments">): Span[] {
  let last = instantAt(day);
  const next = (time: string) => {
    last = [day, addDays(day, 1)].map((each) => instantAt(each, time)).find((at) => at > last - 1) ?? last;
    return last;
  };
  return segments.map(({ start, end }) => {
    const from = next(start);
    last++; // an end at the very same time is the next day's
    return { start: from, end: next(end) };
  });
}

export const minutesIn = ({ start, end }: Span) => Math.max(0, Math.round((end - start) / 60_000));
export const overlap = (one: Span, other: Span): Span => ({
  start: Math.max(one.start, other.start),
  end: Math.min(one.end, other.end),
});
