import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages, pageRows } from "../client/api/pages";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { AttendancePolicy } from "../contracts/attendance-policies";
import type { AttendancePolicyBody } from "../contracts/attendance-policies-bodies";
import { Station, StationPairing } from "../contracts/stations";
import type { StationBody } from "../contracts/stations-bodies";
import { pageOf } from "../contracts/values";
import { attendanceQueryKey } from "./attendance-data";

export const listAttendancePolicies = () => fetchAllPages(path`/attendance-policies`, AttendancePolicy);
export const createAttendancePolicy = (body: AttendancePolicyBody) =>
  api.post(path`/attendance-policies`, AttendancePolicy, { body });

export const listStations = () => api.get(path`/attendance/stations`, pageOf(Station)).then(pageRows);
export const createStation = (body: StationBody) => api.post(path`/attendance/stations`, StationPairing, { body });
export const issuePairingCode = ({ id, version }: Station) =>
  api.post(path`/attendance/stations/${id}/pairing-code`, StationPairing, { body: {}, ifMatch: version });
export const revokeStation = ({ id, version }: Station) =>
  api.post(path`/attendance/stations/${id}/revoke`, Station, { body: {}, ifMatch: version });

export const attendancePoliciesQuery = queryOptions({
  queryKey: [...attendanceQueryKey, "policies"],
  queryFn: listAttendancePolicies,
});
export const stationsQuery = queryOptions({ queryKey: [...attendanceQueryKey, "stations"], queryFn: listStations });
