import { addDays, localIsoDate } from "../../client/prefs/days";

/** The day of an instant on this device. */
export const dayOfInstant = (instant: string) => localIsoDate(new Date(instant));

export type FeedPlace = {
  /** Heads the first entry of each day. */
  day?: string;
  /** No line leads on from it. */
  isLast: boolean;
};

export type DayWords = { today: string; yesterday: string; date: (day: string) => string };

/** Where the entries of a feed stand, by their days; without days they are one row. */
export function feedPlaces(days: (string | undefined)[], words: DayWords): FeedPlace[] {
  const today = localIsoDate();
  const named = (day: string) =>
    day === today ? words.today : day === addDays(today, -1) ? words.yesterday : words.date(day);
  return days.map((day, index) => ({
    day: day && day !== days[index - 1] ? named(day) : undefined,
    isLast: index === days.length - 1 || day !== days[index + 1],
  }));
}
