import { nextMonth } from "../../contracts/deduction-plan";

// Calendar days (YYYY-MM-DD) and months (YYYY-MM) as texts. All arithmetic is done in UTC, so no device's zone moves a day.

export const companyTimeZone = "Asia/Damascus";

const dayOf = (instant: number) => new Date(instant).toISOString().slice(0, 10);

/** The shape alone: February may have 30 days. */
export const isIsoDate = (text: string) => /^\d{4}-\d{2}-\d{2}$/.test(text);

/** Today for the company. */
export const todayIsoDate = (now = new Date()) => dayOf(companyClock(now.getTime()));
/** Today on this device. */
export const localIsoDate = (now = new Date()) => dayOf(now.getTime() - now.getTimezoneOffset() * 60_000);

export function addDays(day: string, count: number) {
  const date = new Date(day);
  return dayOf(date.setUTCDate(date.getUTCDate() + count));
}

export const monthOf = (day: string) => day.slice(0, 7);

export const addMonths = nextMonth;

export const monthRange = (month: string) => ({ from: `${month}-01`, to: addDays(`${addMonths(month, 1)}-01`, -1) });

/** The month of a day or month and those after it. */
export const monthsForward = (from: string, count: number) =>
  Array.from({ length: count }, (_, index) => addMonths(monthOf(from), index));
/** The month of a day or month and those before it, the latest first. */
export const monthsBack = (from: string, count = 19) =>
  Array.from({ length: count }, (_, index) => addMonths(monthOf(from), -index));

type Dated = { validFrom: string; validTo: string | null; voidedAt: string | null };

/** Whether a dated row holds on a day. On the day it ends, the next one does. */
export const isInForce = ({ validFrom, validTo, voidedAt }: Dated, day: string) =>
  !voidedAt && validFrom <= day && (validTo === null || day < validTo);

/** The instant at which the company's clocks show this day and time. */
export function wallTimeToIso(day: string, time: string) {
  const shown = Date.parse(`${day}T${time}Z`);
  const ahead = (instant: number) => companyClock(instant) - instant;
  const estimate = shown - ahead(shown); // on the wrong side of a clock change it is an hour off
  return new Date(shown - ahead(estimate)).toISOString();
}

let clock: Intl.DateTimeFormat | undefined;

/** What the company's clocks show at an instant, read as if it were UTC. */
function companyClock(instant: number) {
  clock ??= new Intl.DateTimeFormat("en-US", {
    timeZone: companyTimeZone,
    hourCycle: "h23",
    year: "numeric",
    month: "numeric",
    day: "numeric",
    hour: "numeric",
    minute: "numeric",
    second: "numeric",
  });
  const parts = clock.formatToParts(instant);
  const read = (type: string) => Number(parts.find((part) => part.type === type)?.value);
  return Date.UTC(read("year"), read("month") - 1, read("day"), read("hour"), read("minute"), read("second"));
}
