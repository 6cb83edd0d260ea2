/*
 * Registers the HTTP routes for attendance devices, the agents that connect them, the numbers
 * people have on them, and logs uploaded as files. Handlers look up and check first, then make the
 * change inside a callback given to audit, and finally publish one shared event. Changes that may
 * affect which punches count also settle before that event. An uploaded log takes two calls: the
 * first stores a preview, and the second commits or cancels it.
 */
import { ReasonInput } from "../../src/contracts/body";
import { DevicePin } from "../../src/contracts/device-pins";
import { DevicePinBody, EndDevicePin } from "../../src/contracts/device-pins-bodies";
import {
  AttendanceDevice,
  DeviceAgent,
  DeviceAgentWithToken,
  DeviceStatusCounts,
  DeviceUser,
  PunchImport,
} from "../../src/contracts/devices";
import {
  AttendanceDeviceBody,
  AttendanceDeviceListQuery,
  ChangeAttendanceDevice,
  DeviceAgentBody,
  PunchImportBody,
} from "../../src/contracts/devices-bodies";
import { listOf, pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import { PageQuery, takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import { readLog } from "./device-logs";
import type { AgentRow, DeviceRow } from "./devices";

export function deviceRoutes(plainRoute: Route, company: Company) {
  const { audit, branches, clock, employees, events, features, files, locations } = company;
  const { agents, devices, imports, logs, pins, settle, shown, shownAgent, ...desk } = company.fingerprints;

  /** All of it is one feature, which a company may not have. */
  const route = ((call, definition) =>
    plainRoute(call, {
      ...definition,
      handle: (asked) => {
        // Read at each call and not at registration, so switching the feature takes effect at once
        // on routes that already exist.
        if (!features.biometricDevices) throw new Refusal("FEATURE_DISABLED");
        return definition.handle(asked);
      },
    })) as Route;
  const told = <Answer>(answer: Answer) => {
    events.publish("attendance.device.changed");
    return answer;
  };
  /** What somebody has changed may make punches count, or no longer. */
  const settled = <Answer>(answer: Answer) => {
    // Settling comes before the event, so whoever reads again on hearing it finds the punches
    // already up to date.
    settle();
    return told(answer);
  };

  // Meant for a row that is not stored yet: a stored one would find itself here and be refused as
  // a duplicate. Archived devices are passed over, so their serial number can be used again.
  function check({ serialNumber, branchId, locationId, connection, deviceAgentId, networkHost }: DeviceRow) {
    branches.get(branchId);
    const isTaken = devices.find((one) => one.serialNumber === serialNumber && !one.archivedAt);
    if (isTaken) throw new Refusal("ATTENDANCE_DEVICE_SERIAL_TAKEN");
    if (locationId && locations.get(locationId).branchId !== branchId)
      throw new Refusal("ATTENDANCE_DEVICE_LOCATION_BRANCH_MISMATCH");
    const agent = agents.peek(deviceAgentId);
    // A device behind an agent needs an agent that exists and is not revoked, and a host to reach
    // it at. Other connections pass without either.
    if (connection === "agent" && (!agent || agent.revokedAt || !networkHost))
      throw new Refusal("ATTENDANCE_DEVICE_CONNECTION_INVALID");
  }

  route("GET /attendance-devices", {
    needs: "attendanceDevice.read",
    query: AttendanceDeviceListQuery,
    answer: pageOf(AttendanceDevice),
    handle: ({ query: { limit, cursor, includeArchived, ...filters } }) => {
      // Filters that were not sent are taken out; compared as undefined they would match hardly
      // any device. The rest are compared with the device as it is shown, not with the stored row,
      // so they run after shown.
      const wanted = Object.entries(filters).filter(([, value]) => value !== undefined);
      const found = devices
        .where(({ archivedAt }) => includeArchived || !archivedAt)
        .map(shown)
        .filter((device) => wanted.every(([name, value]) => device[name as keyof AttendanceDevice] === value));
      return takePage(found, { limit, cursor });
    },
  });

  route("GET /attendance-devices/health", {
    needs: "attendanceDevice.read",
    answer: DeviceStatusCounts,
    handle: () => {
      // Archived devices are left out. The counts overlap: a device that is online with a skewed
      // clock and an insecure connection adds one to three of them. A null secure means not known
      // and is not counted as insecure.
      const all = devices.where(({ archivedAt }) => !archivedAt).map(shown);
      const count = (test: (device: AttendanceDevice) => boolean) => all.filter(test).length;
      return {
        online: count(({ status }) => status === "online"),
        offline: count(({ status }) => status === "offline"),
        pending: count(({ status }) => status === "pending"),
        clockSkewed: count((device) => device.clock === "skewed"),
        insecure: count(({ secure }) => secure === false),
      };
    },
  });

  route("POST /attendance-devices", {
    needs: "attendanceDevice.manage",
    body: AttendanceDeviceBody,
    answer: AttendanceDevice,
    handle: ({ asker, body }) => {
      // The body is spread last, so whatever was sent replaces the default above it. A new device
      // starts neither live nor stopped, which keeps its serial number open to change.
      const row = {
        nameEn: null,
        locationId: null,
        deviceAgentId: null,
        networkHost: null,
        networkPort: null,
        timezone: null,
        openTo: "branch",
        acceptFrom: clock.today(),
        syncClock: true,
        allowedIpCidrs: null,
        clock: "unknown",
        clockOffsetSeconds: null,
        secure: null,
        lastLogAt: null,
        lastRejectionCode: null,
        lastRejectionAt: null,
        reported: {},
        archivedAt: null,
        isLive: false,
        stoppedAt: null,
        commKey: null,
        ...body,
      } as unknown as DeviceRow;
      // Must run before devices.add, so that a refused device leaves neither a row nor an audit
      // entry.
      check(row);
      return told(shown(audit("devices.attendanceDevice.created", { by: asker, change: () => devices.add(row) })));
    },
  });

  route("PATCH /attendance-devices/:id", {
    needs: "attendanceDevice.manage",
    body: ChangeAttendanceDevice,
    answer: AttendanceDevice,
    handle: ({ asker, params, ifMatch, body }) => {
      const before = devices.expect(params.id, ifMatch);
      // Sending the same serial number again is no change and passes, even when the number is
      // locked.
      const isOther = body.serialNumber && body.serialNumber !== before.serialNumber;
      // Once a device is live, or has a time at which it stopped, its serial number stays as it
      // is.
      if (isOther && (before.isLive || before.stoppedAt)) throw new Refusal("ATTENDANCE_DEVICE_SERIAL_LOCKED");
      const change = () => devices.set(before.id, body as Partial<DeviceRow>);
      const row = audit("devices.attendanceDevice.updated", { by: asker, before, change });
      return settled(shown(row));
    },
  });

  route("POST /attendance-devices/:id/archive", {
    needs: "attendanceDevice.manage",
    body: ReasonInput,
    answer: AttendanceDevice,
    handle: ({ asker, params, ifMatch, body }) => {
      const before = devices.expect(params.id, ifMatch);
      // The row is kept and only gets a date: lists leave it out unless asked, and its serial
      // number becomes free for another device.
      const change = () => devices.set(before.id, { archivedAt: clock.now() });
      return told(shown(audit("devices.attendanceDevice.archived", { by: asker, body, before, change })));
    },
  });

  route("GET /attendance-devices/:id/users", {
    needs: "attendanceDevice.read",
    answer: listOf(DeviceUser),
    handle: ({ params }) => ({ data: desk.usersOf(devices.get(params.id)) }),
  });

  // Agents

  const newToken = () => `zag_${crypto.randomUUID().replaceAll("-", "")}`;
  // The last four characters, enough to tell tokens apart in a list.
  const hintOf = (token: string) => token.slice(-4);

  route("GET /device-agents", {
    needs: "attendanceDevice.read",
    query: PageQuery,
    answer: pageOf(DeviceAgent),
    handle: ({ query }) => takePage(agents.all().map(shownAgent), query),
  });

  route("POST /device-agents", {
    needs: "attendanceDevice.manage",
    body: DeviceAgentBody,
    answer: DeviceAgentWithToken,
    handle: ({ asker, body: { nameAr, nameEn = null, branchId = null } }) => {
      // The row keeps just the hint. The full token is added to this answer and is not in the list
      // of agents, so one that gets lost has to be replaced by rotating.
      const token = newToken();
      const row: Omit<AgentRow, "id" | "version" | "createdAt" | "updatedAt"> = {
        nameAr,
        nameEn,
        branchId,
        tokenHint: hintOf(token),
        revokedAt: null,
        agentVersion: null,
        archivedAt: null,
        isLive: false,
        stoppedAt: null,
      };
      const added = audit("devices.deviceAgent.created", { by: asker, change: () => agents.add(row) });
      return told({ ...shownAgent(added), token });
    },
  });

  route("POST /device-agents/:id/rotate-token", {
    needs: "attendanceDevice.manage",
    body: ReasonInput,
    answer: DeviceAgentWithToken,
    handle: ({ asker, params, body }) => {
      const before = agents.get(params.id);
      // A revoked agent gets no new token; rotating would not clear its revokedAt.
      if (before.revokedAt) throw new Refusal("CONFLICT");
      const token = newToken();
      // The program still has the old one.
      const stopped = { isLive: false, stoppedAt: before.isLive ? clock.now() : before.stoppedAt };
      const change = () => agents.set(before.id, { tokenHint: hintOf(token), ...stopped });
      const row = audit("devices.deviceAgent.tokenRotated", { by: asker, body, before, change });
      return told({ ...shownAgent(row), token });
    },
  });

  route("POST /device-agents/:id/revoke", {
    needs: "attendanceDevice.manage",
    body: ReasonInput,
    answer: DeviceAgent,
    handle: ({ asker, params, body }) => {
      const before = agents.get(params.id);
      // Devices in use would be left without their agent, so they have to be moved or archived
      // first. Archived ones do not stand in the way.
      if (devices.find(({ deviceAgentId, archivedAt }) => deviceAgentId === before.id && !archivedAt))
        throw new Refusal("DEVICE_AGENT_IN_USE");
      const change = () => agents.set(before.id, { revokedAt: clock.now(), isLive: false });
      return told(shownAgent(audit("devices.deviceAgent.revoked", { by: asker, body, before, change })));
    },
  });

  // Numbers

  route("GET /employees/:id/device-pins", {
    needs: ["devicePin.manage", "attendanceDevice.read"],
    answer: listOf(DevicePin),
    // The latest validFrom comes first.
    handle: ({ params }) => ({
      data: pins.of(employees.get(params.id).id).sort((one, other) => other.validFrom.localeCompare(one.validFrom)),
    }),
  });

  route("POST /device-pins", {
    needs: "devicePin.manage",
    body: DevicePinBody,
    answer: DevicePin,
    handle: ({ asker, body: { effectiveFrom, attendanceDeviceId = null, ...body } }) => {
      // Asked again with the employee's id, because the right is needed for this very person and
      // not just in general.
      asker.demand("devicePin.manage", employees.get(body.employeeId).id);
      // Looked up only to check the id. Null means that the number is not tied to one device.
      if (attendanceDeviceId) devices.get(attendanceDeviceId);
      const change = () => desk.assign({ ...body, attendanceDeviceId, validFrom: effectiveFrom });
      return settled(audit("devices.devicePin.assigned", { by: asker, effectiveOn: effectiveFrom, change }));
    },
  });

  route("POST /device-pins/:id/end", {
    needs: "devicePin.manage",
    body: EndDevicePin,
    answer: DevicePin,
    handle: ({ asker, params, body: { validTo } }) => {
      const before = pins.get(params.id);
      // The person comes from the stored number, as the request names only the number's id.
      asker.demand("devicePin.manage", before.employeeId);
      // A number can be ended once, and not after it was voided. The last day may equal the first,
      // which leaves a number valid for a single day; the day before that is refused.
      if (before.voidedAt || before.validTo || validTo < before.validFrom) throw new Refusal("EFFECTIVE_DATE_CONFLICT");
      const change = () => pins.set(before.id, { validTo });
      return settled(audit("devices.devicePin.ended", { by: asker, before, change }));
    },
  });

  route("POST /device-pins/:id/void", {
    needs: "devicePin.manage",
    body: ReasonInput,
    answer: DevicePin,
    handle: ({ asker, params, body }) => {
      const before = pins.get(params.id);
      asker.demand("devicePin.manage", before.employeeId);
      // An ended number can still be voided, since only voidedAt is looked at. The dates stay as
      // they were.
      if (before.voidedAt) throw new Refusal("CONFLICT");
      const change = () => pins.set(before.id, { voidedAt: clock.now() });
      return settled(audit("devices.devicePin.voided", { by: asker, body, before, change }));
    },
  });

  // Logs copied from a device

  route("POST /attendance-devices/:id/punch-imports", {
    needs: "attendanceDevice.manage",
    body: PunchImportBody,
    answer: PunchImport,
    handle: async ({ asker, params, body: { fileId } }) => {
      const device = devices.get(params.id);
      const { content } = files.all.get(fileId);
      // False for content that is no Blob, null for text without a single readable line; both end
      // in the refusal below.
      const log = content instanceof Blob && readLog(await content.text()); // what people upload is always one
      if (!log) throw new Refusal("PUNCH_IMPORT_FORMAT_UNKNOWN");
      const { format, lines, invalid } = log;
      const { fresh, unmatchedPins } = desk.compare(device, lines);
      // The times are written from year down to second with fixed widths, so sorting them as text
      // puts them in order of time.
      const times = lines.map(({ at }) => at).sort();
      const change = () => {
        // Lines that repeat within the file count as existing: three valid lines, two of them the
        // same and none known before, give new 2 and existing 1. Unreadable lines count in the
        // total but in neither of these. The row keeps the fresh lines for the commit; no log is
        // written yet.
        const row = imports.add({
          attendanceDeviceId: device.id,
          fileId,
          format,
          status: "previewed",
          summary: {
            lines: lines.length + invalid,
            valid: lines.length,
            invalid,
            existing: lines.length - fresh.length,
            new: fresh.length,
            earliest: times[0] ?? null,
            latest: times.at(-1) ?? null,
            unmatchedPins,
            acceptFrom: device.acceptFrom,
            beforeAcceptFrom: fresh.filter(({ at }) => at.slice(0, 10) < device.acceptFrom).length,
          },
          committedAt: null,
          deviceLogBatchId: null,
          lines: fresh,
        });
        files.attach([fileId], "punch_import", row.id, asker.user.id);
        return row;
      };
      // The stored lines are taken out, so the answer carries the summary without them.
      const { lines: _, ...row } = audit("devices.punchImport.previewed", { by: asker, change });
      return row;
    },
  });

  for (const action of ["commit", "cancel"] as const)
    route(`POST /punch-imports/:id/${action}`, {
      needs: "attendanceDevice.manage",
      answer: PunchImport,
      handle: ({ asker, params }) => {
        const before = imports.get(params.id);
        // Commit and cancel both leave this status, so each import is closed once and a repeated
        // commit cannot add its lines again.
        if (before.status !== "previewed") throw new Refusal("PUNCH_IMPORT_NOT_PREVIEWED");
        if (action === "cancel") {
          const change = () => imports.set(before.id, { status: "cancelled" });
          return audit("devices.punchImport.cancelled", { by: asker, change });
        }
        const change = () => {
          // The device may have sent some of them meanwhile.
          const { fresh } = desk.compare(devices.get(before.attendanceDeviceId), before.lines);
          // Written without a punch. The settling after the audit comes once all lines are in.
          for (const line of fresh) logs.add({ ...line, attendanceDeviceId: before.attendanceDeviceId, punchId: null });
          const written = { committedAt: clock.now(), deviceLogBatchId: crypto.randomUUID() };
          return imports.set(before.id, { status: "committed", ...written });
        };
        return settled(audit("devices.punchImport.committed", { by: asker, change }));
      },
    });
}
