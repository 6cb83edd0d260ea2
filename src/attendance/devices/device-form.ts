/*
 * Holds the start values, the checks and the request body of the form that adds a device. Checks
 * and body both go by connection: what belongs to an agent counts just with "agent", so values
 * typed before switching to another connection are neither checked nor sent.
 */
import type { FormErrors } from "../../client/kit/use-form";
import { type AttendanceDevice, admsDefaultPort } from "../../contracts/devices";
import type { AttendanceDeviceBody } from "../../contracts/devices-bodies";

/**
 * The port is text, as in the input. An emptied one becomes 0 in bodyOfDevice and so falls back to
 * the default.
 */
export const emptyDevice = {
  nameAr: "",
  serialNumber: "",
  branchId: "",
  connection: "adms" as AttendanceDevice["connection"],
  deviceAgentId: "",
  networkHost: "",
  networkPort: String(admsDefaultPort),
  commKey: "",
};
export type DeviceForm = typeof emptyDevice;

/**
 * A field gives false when it is valid, else a message key, or a key with its values.
 */
export const checkDevice =
  (hasAgents: boolean, range: { min: string; max: string }) =>
  (form: DeviceForm): FormErrors<DeviceForm> => {
    const isRead = form.connection === "agent";
    return {
      nameAr: !form.nameAr.trim() && "employees.form.required",
      serialNumber: !/^[a-z\d]{6,32}$/i.test(form.serialNumber.trim()) && ["devices.fields.serialInvalid", range],
      branchId: !form.branchId && "employees.form.required",
      deviceAgentId:
        isRead && !form.deviceAgentId && (hasAgents ? "employees.form.required" : "devices.fields.noAgent"),
      networkHost: isRead && !form.networkHost.trim() && "employees.form.required",
    };
  };

/** An agent needs to know where the device is; the others come by themselves. */
export function bodyOfDevice(form: DeviceForm): AttendanceDeviceBody {
  // An empty commKey is left out of the body, not sent as an empty string.
  const { branchId, connection, deviceAgentId, commKey } = form;
  return {
    nameAr: form.nameAr.trim(),
    serialNumber: form.serialNumber.trim(),
    branchId,
    connection,
    ...(connection === "agent" && {
      deviceAgentId,
      networkHost: form.networkHost.trim(),
      networkPort: Number(form.networkPort) || admsDefaultPort,
      ...(commKey && { commKey }),
    }),
  };
}
