/*
 * Fills a new demo company with agents, devices, numbers, enrolled people and a few raw logs. The
 * order matters: agents come first because devices carry their ids, and the main entrance must
 * exist before people are enrolled on it and logs are added to it. Times are counted back from the
 * company's clock, so the data looks equally recent whenever it is opened. An empty company gets
 * nothing.
 */
import type { Ground } from "../company";
import { addDays } from "../core/clock";
import type { AgentRow, DeviceRow, Devices } from "./devices";

const hour = 3_600_000;

/** A device in every state, and the numbers under which they know people. */
export function seedDevices({ branches, clock, employees, locations, options }: Ground, devices: Devices) {
  if (options.company === "empty") return;
  const today = clock.today();
  /** What a device's clock showed so many hours ago. */
  const localTime = (hoursAgo: number) =>
    new Date(Date.parse(clock.now()) + (3 - hoursAgo) * hour).toISOString().slice(0, 19);

  const agent = (nameAr: string, nameEn: string, own: Partial<AgentRow>) =>
    devices.agents.add({
      nameAr,
      nameEn,
      branchId: null,
      tokenHint: "x7Qp",
      revokedAt: null,
      agentVersion: "1.4.2",
      archivedAt: null,
      isLive: false,
      stoppedAt: null,
      ...own,
    }).id;
  // Live, unlike the next one, which stopped 19 hours ago together with the device that hangs on
  // it.
  const plantPc = agent("كمبيوتر المعمل", "Plant computer", { branchId: branches.idAt(2), isLive: true });
  const storePc = agent("كمبيوتر المستودع", "Warehouse computer", { stoppedAt: clock.after(-19 * hour) });
  agent("كمبيوتر الاستقبال", "Reception computer", { agentVersion: null });
  // Stopped 20 hours before it was revoked.
  agent("لابتوب قديم", "Old laptop", { stoppedAt: clock.after(-900 * hour), revokedAt: clock.after(-880 * hour) });

  // The branch is taken from the location, so the two cannot disagree, which the route for adding
  // devices would refuse. Values in own are spread last and replace the defaults.
  const add = (serialNumber: string, nameAr: string, nameEn: string, place: number, own: Partial<DeviceRow>) =>
    devices.devices.add({
      serialNumber,
      nameAr,
      nameEn,
      branchId: locations.get(locations.idAt(place)).branchId,
      locationId: locations.idAt(place),
      connection: "adms",
      deviceAgentId: null,
      networkHost: null,
      networkPort: null,
      timezone: null,
      openTo: "branch",
      acceptFrom: addDays(today, -60),
      syncClock: true,
      allowedIpCidrs: null,
      clock: "ok",
      clockOffsetSeconds: 2,
      secure: true,
      lastLogAt: null,
      lastRejectionCode: null,
      lastRejectionAt: null,
      reported: {},
      archivedAt: null,
      isLive: true,
      stoppedAt: null,
      commKey: null,
      ...own,
    });
  // For devices that have not been live: nothing is known of their clock or security.
  const unknown = { clock: "unknown", clockOffsetSeconds: null, secure: null } as const;
  const byAgent = { connection: "agent", secure: null, networkPort: 4370, commKey: "0" } as const;
  const entrance = add("AXT2200417", "المدخل الرئيسي", "Main entrance", 1, {});
  add("AXT1908122", "بوابة المعمل", "Plant gate", 3, { clock: "skewed", clockOffsetSeconds: 430, secure: false });
  add("BFK0031877", "خط التعبئة", "Packaging line", 3, {
    ...byAgent,
    deviceAgentId: plantPc,
    networkHost: "192.168.20.31",
  });
  add("BFK0031902", "مستودع عدرا", "Adra warehouse", 2, {
    ...byAgent,
    deviceAgentId: storePc,
    networkHost: "192.168.1.201",
    stoppedAt: clock.after(-19 * hour),
  });
  add("AXT2301560", "مكتب العزيزية", "Aziziyeh office", 4, { ...unknown, isLive: false });
  add("CTR7715003", "مستودع اللاذقية", "Latakia warehouse", 5, { ...unknown, connection: "file", isLive: false });

  // Somebody is enrolled whose number nobody has linked yet, and so is a visitor.
  const forgotten = employees.idAt(4);
  for (const { id, employeeCode, nameEn, employmentState, hireDate, branchId } of employees.all().slice(0, 130)) {
    // These get neither a number nor an enrolment.
    if (employmentState === "archived" || employmentState === "upcoming") continue;
    // The number is the employee code, valid from the hire date with no end and on no particular
    // device.
    if (id !== forgotten)
      devices.pins.add({
        employeeId: id,
        attendanceDeviceId: null,
        pin: employeeCode,
        validFrom: hireDate,
        validTo: null,
        voidedAt: null,
      });
    if (branchId === entrance.branchId)
      devices.enrolled.add({
        attendanceDeviceId: entrance.id,
        pin: employeeCode,
        nameOnDevice: nameEn,
        isDeviceAdmin: false,
      });
  }
  // The visitor: the number matches no link and has no name on the device.
  devices.enrolled.add({ attendanceDeviceId: entrance.id, pin: "77", nameOnDevice: null, isDeviceAdmin: false });
  const reported = [
    ["77", 30],
    ["77", 27],
    [employees.get(forgotten).employeeCode, 2],
  ] as const;
  // Three logs under two unlinked numbers. At 12:00 UTC, 2 hours ago reads 13:00: three hours are
  // added for the device's local clock, and the zone is cut off.
  for (const [pin, hoursAgo] of reported)
    devices.logs.add({ attendanceDeviceId: entrance.id, pin, at: localTime(hoursAgo), punchId: null });
}
