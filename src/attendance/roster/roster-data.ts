/*
 * Holds the requests and cached queries for rosters and shift swaps. The query keys share one
 * root, so a single invalidation reaches period lists, single periods, team weeks and swaps alike.
 * Calls that change an existing roster or swap send the version they were given as ifMatch, so the
 * caller has to pass the latest copy it holds. A changed roster can be put straight into the cache
 * with keepRoster and paired with refreshRosterList, which leaves the single periods alone.
 */
import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { pageRows } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { addDays } from "../../client/prefs/days";
import type { AttendanceDecision } from "../../contracts/attendance-decision-bodies";
import { Roster, TeamRoster } from "../../contracts/rosters";
import type { ApplyRosterPattern, CreateRoster, SaveRosterEntries } from "../../contracts/rosters-bodies";
import { ShiftSwap } from "../../contracts/shift-swaps";
import type { RequestShiftSwap } from "../../contracts/shift-swaps-bodies";
import { pageOf } from "../../contracts/values";
import { refreshAttendance } from "../attendance-data";

/**
 * The first part of each query key here. A key that does not start with it would be missed by
 * refreshRosters.
 */
const rosterKey = ["roster"];

/** After every change to a plan. Who was to work when also decides what a day was. */
export async function refreshRosters(cache: QueryClient) {
  // Matches by prefix and waits until the queries in use have been fetched again. The attendance
  // refresh after it is started but not waited for.
  await cache.invalidateQueries({ queryKey: rosterKey });
  void refreshAttendance(cache);
}

/**
 * Asks for up to 100 periods of the department in one request.
 */
export const listRosterPeriods = (departmentId: string) =>
  api.get(path`/rosters`, pageOf(Roster), { query: { departmentId, limit: 100 } }).then(pageRows);

export const getRosterPeriod = (id: string) => api.get(path`/rosters/${id}`, Roster);

export const createRosterPeriod = (body: CreateRoster) => api.post(path`/rosters`, Roster, { body });

/**
 * Takes id and version from the roster being edited. The answer is a roster too, whose version the
 * next change has to use.
 */
export const saveRosterEntries = ({ id, version }: Roster, body: SaveRosterEntries) =>
  api.put(path`/rosters/${id}/entries`, Roster, { body, ifMatch: version });

export const copyRosterFrom = ({ id, version }: Roster, sourceRosterPeriodId: string) =>
  api.post(path`/rosters/${id}/copy-from`, Roster, { body: { sourceRosterPeriodId }, ifMatch: version });

export const applyRosterPattern = ({ id, version }: Roster, body: ApplyRosterPattern) =>
  api.post(path`/rosters/${id}/apply-pattern`, Roster, { body, ifMatch: version });

export const publishRoster = ({ id, version }: Roster) =>
  api.post(path`/rosters/${id}/publish`, Roster, { body: {}, ifMatch: version });

export const getTeamRoster = (from: string, to: string) =>
  api.get(path`/me/team-roster`, TeamRoster, { query: { from, to } });

export const listShiftSwaps = () => api.get(path`/shift-swaps`, pageOf(ShiftSwap)).then(pageRows);

export const requestShiftSwap = (body: RequestShiftSwap) => api.post(path`/me/shift-swaps`, ShiftSwap, { body });

export type SwapAnswer = "accept" | "decline" | "cancel";
/**
 * The answer becomes the last part of the path, so the values of SwapAnswer must match the
 * endpoints' names.
 */
export const respondToShiftSwap = ({ id, version }: ShiftSwap, answer: SwapAnswer) =>
  api.post(path`/me/shift-swaps/${id}/${answer}`, ShiftSwap, { body: {}, ifMatch: version });

export const decideShiftSwap = ({ id, version }: ShiftSwap, body: AttendanceDecision) =>
  api.post(path`/shift-swaps/${id}/decide`, ShiftSwap, { body, ifMatch: version });

export const rosterPeriodsQuery = (departmentId: string) =>
  queryOptions({
    queryKey: [...rosterKey, "list", departmentId],
    queryFn: () => listRosterPeriods(departmentId),
    select: earliestFirst,
  });
/**
 * Callers rely on this order to find the current and the previous period. It sorts a copy, since
 * sort works in place and would otherwise reorder the cached array. Being one fixed function, it
 * also lets the query reuse its sorted result while the data is unchanged.
 */
const earliestFirst = (periods: Roster[]) =>
  [...periods].sort((one, other) => one.fromDate.localeCompare(other.fromDate));

export const rosterPeriodQuery = (id: string) =>
  queryOptions({ queryKey: [...rosterKey, "period", id], queryFn: () => getRosterPeriod(id) });

/** The roster as a change has left it. It is long, and is not read once more for that. */
export const keepRoster = (cache: QueryClient) => (roster: Roster) => {
  // Writes under the key that rosterPeriodQuery reads, so an open editor gets the new entries and
  // version at once. Returning the roster lets this sit in a promise chain without losing the
  // result.
  cache.setQueryData(rosterPeriodQuery(roster.id).queryKey, roster);
  return roster;
};
/**
 * Narrower than refreshRosters: it reloads the lists of periods, but not the roster that
 * keepRoster has just stored, nor the team weeks and swaps.
 */
export async function refreshRosterList(cache: QueryClient) {
  await cache.invalidateQueries({ queryKey: [...rosterKey, "list"] });
  void refreshAttendance(cache);
}

export const teamRosterQuery = (weekStart: string) =>
  queryOptions({
    queryKey: [...rosterKey, "team", weekStart],
    // Both ends are included, so six days are added: a week from 5 April runs to 11 April.
    queryFn: () => getTeamRoster(weekStart, addDays(weekStart, 6)),
  });

export const shiftSwapsQuery = queryOptions({ queryKey: [...rosterKey, "swaps"], queryFn: listShiftSwaps });
