/*
 * Keeps fingerprint devices, their agents, the numbers linked to employees and the log lines
 * reported, and turns those lines into punches. A line is stored whether or not its number is
 * linked; `settle` then walks all lines and adds, moves or removes punches until each open one
 * agrees with the current links. Numbers are looked up through `pinOn` for the day of the line, so
 * one number can belong to different people at different times. Connection state and counts are
 * worked out when a row is shown.
 */
import type { DevicePin } from "../../src/contracts/device-pins";
import type { AttendanceDevice, DeviceAgent, DeviceUser, PunchImport } from "../../src/contracts/devices";
import { instantAt } from "../core/clock";
import { Refusal } from "../core/refusal";
import type { MakeTable, Stored, Table } from "../core/table";
import type { Office } from "../requests/area";
import type { ClosedMonths } from "./closed-months";
import type { LogLine } from "./device-logs";
import { type PunchRow, plainPunch } from "./punches";

/**
 * These fields are left out of the stored row because `shown` works them out on each call.
 */
type Seen = "status" | "agentOffline" | "lastContactAt" | "unmatchedPinCount" | "hasCommKey" | "hasPushKey";
export type DeviceRow = Omit<AttendanceDevice, Seen> & {
  /** It answers at any moment. One that has stopped keeps the time when it last did. */
  isLive: boolean;
  /**
   * Null together with `isLive` false means that there has been no contact yet, which shows as
   * "pending".
   */
  stoppedAt: string | null;
  commKey: string | null;
};
export type AgentRow = Omit<DeviceAgent, "status" | "lastContactAt"> & Pick<DeviceRow, "isLive" | "stoppedAt">;
export type PinRow = Stored & DevicePin;
type EnrolledRow = Stored & { attendanceDeviceId: string } & Pick<DeviceUser, "pin" | "nameOnDevice" | "isDeviceAdmin">;
/** What a device has reported. It becomes a punch once it is known whose it is. */
type LogRow = Stored & LogLine & { attendanceDeviceId: string; punchId: string | null };

type Parts = Office & { closedMonths: ClosedMonths; punches: Table<PunchRow> };

/** Fingerprint devices: who is enrolled, what they have reported, and whose punches those are. */
export function setUpDevices(table: MakeTable, { clock, closedMonths, employees, punches }: Parts) {
  const devices = table<DeviceRow>("attendance-devices", "ATTENDANCE_DEVICE_NOT_FOUND");
  const agents = table<AgentRow>("device-agents", "DEVICE_AGENT_NOT_FOUND");
  const pins = table<PinRow>("device-pins", "NOT_FOUND");
  const enrolled = table<EnrolledRow>("device-users", "NOT_FOUND");
  const logs = table<LogRow>("device-logs", "NOT_FOUND");
  const imports = table<PunchImport & { lines: LogLine[] }>("punch-imports", "NOT_FOUND");

  // A live row gets a last contact counted back from the present on each call, so it never grows
  // stale. Otherwise `stoppedAt` decides between "offline" and "pending".
  const contactOf = ({ isLive, stoppedAt }: Pick<DeviceRow, "isLive" | "stoppedAt">) => ({
    status: isLive ? ("online" as const) : stoppedAt ? ("offline" as const) : ("pending" as const),
    lastContactAt: isLive ? clock.after(-40_000) : stoppedAt,
  });
  const shownAgent = (row: AgentRow): DeviceAgent => ({ ...row, ...contactOf(row) });

  /** The numbers hold on every device, or on one; their last day counts. */
  const pinOn = (deviceId: string, pin: string, day: string) =>
    pins.find(
      (row) =>
        row.pin === pin &&
        !row.voidedAt &&
        (row.attendanceDeviceId === null || row.attendanceDeviceId === deviceId) &&
        row.validFrom <= day &&
        (row.validTo === null || day <= row.validTo),
    );

  // The day is the first ten characters and the time starts after the separator: "2026-03-01
  // 08:05" gives "2026-03-01" and "08:05".
  const instantOf = ({ at }: LogLine) => new Date(instantAt(at.slice(0, 10), at.slice(11))).toISOString();

  /** Whose punch a line of a device's log is; nobody's while the number is not linked, or the day lies too far back. */
  function ownerOf(device: DeviceRow, { pin, at }: LogLine) {
    const day = at.slice(0, 10);
    // Days are compared as text, which works for year-month-day. The day `acceptFrom` itself still
    // counts.
    return day < device.acceptFrom ? undefined : pinOn(device.id, pin, day)?.employeeId;
  }

  /** After any change to numbers, devices or logs: what was reported counts for whom it should. */
  function settle() {
    // Running this again without a change does nothing, because a line whose punch already has the
    // right owner is skipped.
    for (const log of logs.all()) {
      const device = devices.get(log.attendanceDeviceId);
      const owner = ownerOf(device, log);
      const before = punches.peek(log.punchId);
      const day = log.at.slice(0, 10);
      // Both the new owner and the old one are asked, since moving a punch alters the month of
      // each. If either month is closed, the line stays as it is.
      const isClosed = [owner, before?.employeeId].some((id) => id && closedMonths.isClosed(id, day));
      // Two undefined owners are equal too, so an unlinked line without a punch ends here.
      if (before?.employeeId === owner || isClosed) continue;
      if (before) punches.remove(before.id);
      // The line remembers the id of its punch, or null, and the next run finds the old owner
      // through it.
      logs.set(log.id, { punchId: owner ? addPunch(owner, device, log).id : null });
    }
  }
  function addPunch(employeeId: string, { id, locationId }: DeviceRow, log: LogLine) {
    // Branch and department are read from the employee when the punch is made and stored on it.
    const { branchId, departmentId } = employees.get(employeeId);
    const source = { source: "device", channel: "file", attendanceDeviceId: id, locationId } as const;
    const own = { employeeId, branchId, departmentId, punchedAt: instantOf(log), receivedAt: clock.now() };
    return punches.add({ ...plainPunch, ...own, ...source });
  }

  // Having no punch is not enough to be waiting. A line whose number is linked, but whose day lies
  // before `acceptFrom` or in a closed month, has no punch and still does not wait.
  const isWaiting = ({ punchId, attendanceDeviceId, pin, at }: LogRow) =>
    !punchId && !pinOn(attendanceDeviceId, pin, at.slice(0, 10));

  const shown = (row: DeviceRow): AttendanceDevice => {
    const agent = agents.peek(row.deviceAgentId);
    const agentOffline = agent !== undefined && !agent.isLive;
    // A device behind an agent that has stopped cannot count as live, whatever its own row says. A
    // device without an agent is judged by itself.
    const contact = contactOf({ ...row, isLive: row.isLive && !agentOffline });
    // Lines are gathered here but numbers are counted below: three waiting lines of number 7 and
    // one of number 9 make 2.
    const waiting = logs.where((log) => log.attendanceDeviceId === row.id && isWaiting(log));
    return {
      ...row,
      ...contact,
      status: row.connection === "file" ? "file" : contact.status,
      agentOffline,
      hasCommKey: row.commKey !== null,
      hasPushKey: false,
      unmatchedPinCount: new Set(waiting.map(({ pin }) => pin)).size,
    };
  };

  return {
    devices,
    agents,
    pins,
    enrolled,
    logs,
    imports,
    shown,
    shownAgent,
    settle,

    /** The numbers that a device knows. */
    usersOf: ({ id }: DeviceRow): DeviceUser[] =>
      enrolled
        .where(({ attendanceDeviceId }) => attendanceDeviceId === id)
        .map(({ pin, nameOnDevice, isDeviceAdmin, createdAt }) => {
          const own = logs.where((log) => log.attendanceDeviceId === id && log.pin === pin);
          // The link is the one that holds today, while `unmatchedCount` judges each line by its
          // own day. Somebody linked since yesterday can therefore still have older lines
          // unmatched.
          const employeeId = pinOn(id, pin, clock.today())?.employeeId ?? null;
          // A name must equal the English name exactly. The match is only a suggestion, and is
          // dropped once the number is linked.
          const namesake = nameOnDevice && employees.find(({ nameEn }) => nameEn === nameOnDevice);
          return {
            pin,
            nameOnDevice,
            isDeviceAdmin,
            lastSeenAt: own.length ? instantOf(own.at(-1) as LogRow) : createdAt,
            employeeId,
            unmatchedCount: own.filter(isWaiting).length,
            suggestedEmployeeId: (!employeeId && namesake && namesake.id) || null,
          };
        }),

    /** What a log would bring that is not here yet. A device's file holds everything that it ever knew. */
    compare(device: DeviceRow, lines: LogLine[]) {
      // Number and time together identify a line within one device.
      const seen = new Set(
        logs.where(({ attendanceDeviceId }) => attendanceDeviceId === device.id).map(({ pin, at }) => pin + at),
      );
      const fresh = lines.filter((line) => {
        const key = line.pin + line.at;
        const owner = pinOn(device.id, line.pin, line.at.slice(0, 10))?.employeeId;
        // A line is also known when its owner already has a punch at that very instant, from
        // whatever source.
        const isKnown =
          seen.has(key) || (owner && punches.of(owner).some(({ punchedAt }) => punchedAt === instantOf(line)));
        // Adding the key here makes a line that is repeated within the same file count once.
        seen.add(key);
        return !isKnown;
      });
      // All lines are looked at, not just the fresh ones.
      const unlinked = lines.filter(({ pin, at }) => !pinOn(device.id, pin, at.slice(0, 10)));
      return { fresh, unmatchedPins: new Set(unlinked.map(({ pin }) => pin)).size };
    },

    /** Gives somebody a number, which nobody else may have at that time. */
    assign(body: Pick<DevicePin, "employeeId" | "attendanceDeviceId" | "pin" | "validFrom">) {
      // The new link has no last day, so it collides with any that ends on or after its first day,
      // even one that begins later. A last day of 31 March blocks a start on 31 March, but not on
      // 1 April. A link without a device holds on all of them and collides with each.
      const other = pins.find(
        (row) =>
          row.pin === body.pin &&
          !row.voidedAt &&
          (!row.attendanceDeviceId || !body.attendanceDeviceId || row.attendanceDeviceId === body.attendanceDeviceId) &&
          (row.validTo === null || row.validTo >= body.validFrom),
      );
      if (other) throw new Refusal(other.employeeId === body.employeeId ? "CONFLICT" : "DEVICE_PIN_TAKEN");
      return pins.add({ ...body, validTo: null, voidedAt: null });
    },
  };
}
export type Devices = ReturnType<typeof setUpDevices>;
