import { addDays } from "../client/prefs/days";

/** 0 is Sunday. */
export const weekdayOf = (day: string) => new Date(day).getUTCDay();

/** The Sunday that begins a day's week. */
export const weekStart = (day: string) => addDays(day, -weekdayOf(day));
