import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { DevicePin } from "../../contracts/device-pins";
import type { DevicePinBody } from "../../contracts/device-pins-bodies";
import {
  AttendanceDevice,
  DeviceAgent,
  DeviceAgentWithToken,
  DeviceStatusCounts,
  DeviceUser,
  PunchImport,
} from "../../contracts/devices";
import type { AttendanceDeviceBody, DeviceAgentBody } from "../../contracts/devices-bodies";
import { listOf } from "../../contracts/values";

const devicesKey = ["devices"];

/** After every change here: the devices' own lists at once, what employees' files show of them in the background. */
export async function refreshDevices(cache: QueryClient) {
  await cache.invalidateQueries({ queryKey: devicesKey });
  void cache.invalidateQueries({ queryKey: ["employee"] });
}

export const listDevices = () => fetchAllPages(path`/attendance-devices`, AttendanceDevice);
export const getDeviceHealth = () => api.get(path`/attendance-devices/health`, DeviceStatusCounts);

export const createDevice = (body: AttendanceDeviceBody) =>
  api.post(path`/attendance-devices`, AttendanceDevice, { body });

export const archiveDevice = ({ id, version }: AttendanceDevice, body: ReasonInput) =>
  api.post(path`/attendance-devices/${id}/archive`, AttendanceDevice, { body, ifMatch: version });

export const setDeviceAcceptFrom = ({ id, version }: AttendanceDevice, acceptFrom: string) =>
  api.patch(path`/attendance-devices/${id}`, AttendanceDevice, { body: { acceptFrom }, ifMatch: version });

export const listDeviceUsers = (deviceId: string) =>
  api.get(path`/attendance-devices/${deviceId}/users`, listOf(DeviceUser));

export const listDeviceAgents = () => fetchAllPages(path`/device-agents`, DeviceAgent);

export const createDeviceAgent = (body: DeviceAgentBody) =>
  api.post(path`/device-agents`, DeviceAgentWithToken, { body });

export const rotateDeviceAgentToken = ({ id }: DeviceAgent, body: ReasonInput) =>
  api.post(path`/device-agents/${id}/rotate-token`, DeviceAgentWithToken, { body });

export const revokeDeviceAgent = ({ id }: DeviceAgent, body: ReasonInput) =>
  api.post(path`/device-agents/${id}/revoke`, DeviceAgent, { body });

export const listEmployeeDevicePins = (employeeId: string) =>
  api.get(path`/employees/${employeeId}/device-pins`, listOf(DevicePin));

export const createDevicePin = (body: DevicePinBody) => api.post(path`/device-pins`, DevicePin, { body });

export const endDevicePin = ({ id }: DevicePin, validTo: string) =>
  api.post(path`/device-pins/${id}/end`, DevicePin, { body: { validTo } });

export const voidDevicePin = ({ id }: DevicePin, body: ReasonInput) =>
  api.post(path`/device-pins/${id}/void`, DevicePin, { body });

export const importDevicePunches = (deviceId: string, fileId: string) =>
  api.post(path`/attendance-devices/${deviceId}/punch-imports`, PunchImport, { body: { fileId } });

export const actOnPunchImport = ({ id }: PunchImport, action: "commit" | "cancel") =>
  api.post(path`/punch-imports/${id}/${action}`, PunchImport, { body: {} });

export const devicesQuery = queryOptions({ queryKey: [...devicesKey, "list"], queryFn: listDevices });

export const deviceHealthQuery = queryOptions({
  queryKey: [...devicesKey, "health"],
  queryFn: getDeviceHealth,
  refetchInterval: 60_000,
});

export const deviceAgentsQuery = queryOptions({ queryKey: [...devicesKey, "agents"], queryFn: listDeviceAgents });

export const deviceUsersQuery = (deviceId: string) =>
  queryOptions({ queryKey: [...devicesKey, "users", deviceId], queryFn: () => listDeviceUsers(deviceId) });

export const devicePinsQuery = (employeeId: string) =>
  queryOptions({ queryKey: [...devicesKey, "pins", employeeId], queryFn: () => listEmployeeDevicePins(employeeId) });
