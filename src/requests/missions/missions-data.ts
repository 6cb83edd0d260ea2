import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { Mission } from "../../contracts/missions";
import type { MissionListQuery, MissionReturnInput } from "../../contracts/missions-bodies";
import { refreshRequests } from "../requests-data";

export const missionsKey = ["missions"];

/** After every change of a mission: missions at once, the requests behind them in the background. */
export async function refreshMissions(cache: QueryClient) {
  await cache.invalidateQueries({ queryKey: missionsKey });
  void refreshRequests(cache);
}

export const listMyMissions = () => fetchAllPages(path`/me/missions`, Mission);
export const listMissions = (filters: MissionListQuery = {}) => fetchAllPages(path`/missions`, Mission, filters);

export const reportMissionReturn = ({ id, version }: Mission, body: MissionReturnInput) =>
  api.post(path`/me/missions/${id}/return`, Mission, { body, ifMatch: version });
export const cancelMission = ({ id, version }: Mission, body: ReasonInput) =>
  api.post(path`/missions/${id}/cancel`, Mission, { body, ifMatch: version });

const latestFirst = (missions: Mission[]) =>
  [...missions].sort((one, other) => other.fromDate.localeCompare(one.fromDate));

export const myMissionsQuery = queryOptions({
  queryKey: [...missionsKey, "mine"],
  queryFn: listMyMissions,
  select: latestFirst,
});
export const missionsQuery = (status: Mission["status"] | "") =>
  queryOptions({
    queryKey: [...missionsKey, "all", status],
    queryFn: () => listMissions(status ? { status } : {}),
    select: latestFirst,
  });
