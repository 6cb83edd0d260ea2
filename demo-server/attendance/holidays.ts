/*
 * Fills the holiday table, serves the routes that list, suggest, create, change and archive
 * holidays, and works out the public holidays of a year. Public holidays come from a fixed
 * template whose entries are found by walking through the days of the year, in the ordinary or the
 * lunar calendar. Seeding and suggestions share that calculation, and the template code links a
 * stored holiday to its entry. Changes go through `audit` with a function that also recounts
 * leave. Archived holidays stay in the table and are left out by `current`.
 */
import { Holiday, HolidaySuggestionList } from "../../src/contracts/holidays";
import {
  ChangeHoliday,
  CreateHoliday,
  HolidayListQuery,
  HolidaySuggestionQuery,
} from "../../src/contracts/holidays-bodies";
import { listOf } from "../../src/contracts/values";
import type { Company } from "../company";
import { addDays, type Clock } from "../core/clock";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import type { MakeTable } from "../core/table";

/**
 * Spread first, so that whatever a caller gives replaces these values. An empty `branchIds` means
 * every branch, as the filter of the list shows.
 */
const blank = { nameAr: null, nameEn: null, branchIds: [], templateCode: null, note: null, archivedAt: null };

/** The public holidays of this year and the next, and one of the company's own. */
export function seedHolidays(table: MakeTable, clock: Clock, isEmpty: boolean) {
  const holidays = table<Holiday>("holidays", "HOLIDAY_NOT_FOUND");
  if (isEmpty) return holidays;
  const year = Number(clock.today().slice(0, 4));
  // The template code is kept on the row: it marks a suggestion as already added and later
  // prevents archiving.
  for (const { code, name, startDate, endDate } of [year, year + 1].flatMap(publicHolidays))
    holidays.add({ ...blank, nameAr: name.ar, nameEn: name.en, startDate, endDate, templateCode: code });
  const founded = `${year}-09-15`;
  const names = { nameAr: "عيد تأسيس الشركة", nameEn: "Company anniversary" };
  holidays.add({ ...blank, ...names, startDate: founded, endDate: founded });
  return holidays;
}

export function holidayRoutes(route: Route, { clock, holidays, audit, leave }: Company) {
  const current = () => holidays.where(({ archivedAt }) => !archivedAt);
  const checkDays = ({ startDate, endDate }: Pick<Holiday, "startDate" | "endDate">) => {
    // Dates are compared as text. Equal dates pass, since a holiday may last a single day.
    if (endDate < startDate) throw new Refusal("LEAVE_DATES_INVALID");
  };
  /** Leave already asked for gets its days back, or costs them again. */
  const withLeave = (change: () => Holiday, before?: Holiday) => () => {
    const holiday = change();
    // The recount comes after the change and covers the old days as well as the new. If a holiday
    // moves from 17 to 20 April, leave on the 17th is affected just as leave on the 20th is.
    for (const days of [before, holiday]) if (days) leave.recount(days);
    return holiday;
  };

  route("GET /holidays", {
    needs: "holiday.read",
    query: HolidayListQuery,
    answer: listOf(Holiday),
    // Without `to` there is no upper limit, because a date such as "2026-03-21" sorts before "9".
    // A holiday is listed when it overlaps the range, so one from 30 March to 2 April appears for
    // a range that begins on 1 April.
    handle: ({ query: { from = "", to = "9", branchId } }) => ({
      data: current()
        .filter(({ startDate, endDate }) => startDate <= to && endDate >= from)
        .filter(({ branchIds }) => !branchId || !branchIds.length || branchIds.includes(branchId))
        .sort((one, other) => one.startDate.localeCompare(other.startDate)),
    }),
  });

  route("GET /holidays/suggestions", {
    needs: "holiday.manage",
    query: HolidaySuggestionQuery,
    answer: HolidaySuggestionList,
    handle: ({ query: { year } }) => {
      // Only holidays that begin in the asked year are compared, so the same code added for
      // another year does not count.
      const added = current().filter(({ startDate }) => startDate.startsWith(year));
      return {
        data: publicHolidays(Number(year)).map((holiday) => ({
          ...holiday,
          alreadyAdded: added.some(({ templateCode }) => templateCode === holiday.code),
        })),
      };
    },
  });

  route("POST /holidays", {
    needs: "holiday.manage",
    body: CreateHoliday,
    answer: Holiday,
    handle: ({ asker, body }) => {
      // The dates are checked before `audit` is called, so a refusal leaves the table untouched.
      checkDays(body);
      return audit("leave.holiday.created", {
        by: asker,
        change: withLeave(() => holidays.add({ ...blank, ...body })),
      });
    },
  });

  route("PATCH /holidays/:id", {
    needs: "holiday.manage",
    body: ChangeHoliday,
    answer: Holiday,
    handle: ({ asker, params, ifMatch, body }) => {
      const before = holidays.expect(params.id, ifMatch);
      // The body may bring only one of the two dates, so the check is made on the merged row. With
      // a holiday on 21 March, an `endDate` of 20 March alone is refused.
      checkDays({ ...before, ...body });
      // The old row goes along so that the days it used to cover are recounted too.
      const change = withLeave(() => holidays.set(params.id, body), before);
      return audit("leave.holiday.updated", { by: asker, before, change });
    },
  });

  route("POST /holidays/:id/archive", {
    needs: "holiday.manage",
    answer: Holiday,
    handle: ({ asker, params, ifMatch }) => {
      const before = holidays.expect(params.id, ifMatch);
      // A holiday that came from the template can be changed but not archived.
      if (before.templateCode) throw new Refusal("HOLIDAY_REQUIRED_BY_LAW");
      // No old row is needed for the recount here, because archiving leaves the dates as they
      // were.
      const change = withLeave(() => holidays.set(params.id, { archivedAt: clock.now() }));
      return audit("leave.holiday.archived", { by: asker, before, change });
    },
  });
}

// `on` is a month and day; `hijri` is the same in the lunar calendar, whose days the moon has yet to confirm.
const template = [
  { code: "new_year", ar: "رأس السنة الميلادية", en: "New Year's Day", on: "01-01", days: 1 },
  { code: "revolution_day", ar: "عيد الثورة", en: "Revolution Day", on: "03-18", days: 1 },
  { code: "mothers_day", ar: "عيد الأم", en: "Mother's Day", on: "03-21", days: 1 },
  { code: "independence_day", ar: "عيد الجلاء", en: "Independence Day", on: "04-17", days: 1 },
  { code: "labour_day", ar: "عيد العمال", en: "Labour Day", on: "05-01", days: 1 },
  { code: "liberation_day", ar: "عيد التحرير", en: "Liberation Day", on: "12-08", days: 1 },
  { code: "christmas", ar: "عيد الميلاد", en: "Christmas Day", on: "12-25", days: 1 },
  { code: "hijri_new_year", ar: "رأس السنة الهجرية", en: "Hijri New Year", hijri: "1/1", days: 1 },
  { code: "prophets_birthday", ar: "المولد النبوي", en: "The Prophet's Birthday", hijri: "3/12", days: 1 },
  { code: "eid_al_fitr", ar: "عيد الفطر", en: "Eid al-Fitr", hijri: "10/1", days: 3 },
  { code: "eid_al_adha", ar: "عيد الأضحى", en: "Eid al-Adha", hijri: "12/10", days: 4 },
];

function publicHolidays(year: number) {
  // There are 366 steps to cover a leap year. In other years the last step falls on 1 January of
  // the next, and the filter drops it.
  const calendar = Array.from({ length: 366 }, (_, passed) => addDays(`${year}-01-01`, passed))
    .filter((day) => day.startsWith(String(year)))
    .map((day) => ({ day, hijri: lunar.format(new Date(day)) }));
  // The end counts the first day in: three days from 20 March end on 22 March. Only the start has
  // to lie in the year. Entries with a lunar date are marked `expected`.
  return template
    .flatMap(({ code, ar, en, on, hijri, days }) =>
      calendar
        .filter((one) => (on ? one.day.endsWith(on) : one.hijri === hijri)) // a lunar day may come twice in a year
        .map(({ day }) => ({
          code,
          name: { ar, en },
          startDate: day,
          endDate: addDays(day, days - 1),
          days,
          expected: !on,
        })),
    )
    .sort((one, other) => one.startDate.localeCompare(other.startDate));
}

/**
 * The output, such as "10/1" for month and day, must match the form of `hijri` in the template. A
 * plain date is parsed as midnight UTC, so a zone west of it would format the day before.
 */
const lunar = new Intl.DateTimeFormat("en-u-ca-islamic-umalqura", {
  month: "numeric",
  day: "numeric",
  timeZone: "UTC",
});
