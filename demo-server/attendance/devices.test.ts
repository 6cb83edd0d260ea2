/*
 * Tests the reading of logs directly, and the rest through calls made as HR to one demo company.
 * That company is opened once and shared, so punches, numbers and switches left by one test are
 * there for the next. The list of devices is also read once at the start and shows them as they
 * were before any test ran.
 */
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { openCompany } from "../visit";
import { readLog } from "./device-logs";

type Company = ReturnType<typeof openCompany>;
type Call = Awaited<ReturnType<Company["as"]>>;
type Named = { id: string; version: number; nameEn: string };

let company: Company;
let hr: Call;
let devices: Record<string, Named & Record<string, unknown>>;
let people: { employeeId: string; nameEn: string }[];

const list = async (path: string) => (await hr(`GET ${path}`)).answer.data;

beforeAll(async () => {
  // Set before the company opens, because its seeded times count back from now. Only Date is
  // faked, so real timers still run.
  vi.useFakeTimers({ now: new Date("2026-04-07T12:00:00Z"), toFake: ["Date"] });
  company = openCompany();
  hr = await company.as("hr");
  const all = await list("/attendance-devices");
  devices = Object.fromEntries(all.map((device: Named) => [device.nameEn, device]));
  people = (await hr("GET /org-chart")).answer.people;
});
afterAll(() => void vi.useRealTimers());

/**
 * An unknown name gives an empty id, not an error.
 */
const idOf = (name: string) => people.find(({ nameEn }) => nameEn === name)?.employeeId ?? "";

/**
 * Two calls: the file is stored first, then previewed for the device. The answer is the import, or
 * the refusal with its code.
 */
async function upload(text: string, device = "Latakia warehouse") {
  const body = new FormData();
  body.append("purpose", "punch_import");
  body.append("file", new File([text], "attlog.dat"));
  const { id: fileId } = (await hr("POST /files", { body })).answer;
  return (await hr(`POST /attendance-devices/${devices[device]?.id}/punch-imports`, { body: { fileId } })).answer;
}

test("both forms of a log are read, and nothing else", () => {
  // The plain form keeps the zeros of 007. The second line has no full time, so it counts as
  // invalid without spoiling the first.
  expect(readLog("  007\t2026-03-02 08:01:05\t1\t0\t0\t0\n12\t2026-03-02 8h\n")).toEqual({
    format: "attlog_dat",
    lines: [{ pin: "007", at: "2026-03-02T08:01:05" }],
    invalid: 1,
  });
  const table = "No\tTMNo\tEnNo\tName\tDateTime\n000001\t1\t000000017\tSamer Deeb\t2026/03/02  08:01:05\n";
  // The table form drops the padding, 000000017 becoming 17, and takes slashes and a double space
  // in the time.
  expect(readLog(table)).toMatchObject({ format: "glog_txt", lines: [{ pin: "17", at: "2026-03-02T08:01:05" }] });
  expect(readLog("Dear diary,\ntoday it rained.")).toBeNull();
});

test("a log's punches count for whoever has the number, once", async () => {
  const { employeeCode: pin } = (await hr(`GET /employees/${idOf("Samer Deeb")}`)).answer;
  // One punch twice and one under a number nobody has: three lines, of which two are new and one
  // is a repeat.
  const log = `${pin}\t2026-04-07 08:02:11\t1\n${pin}\t2026-04-07 08:02:11\t1\n555\t2026-01-02 08:00:00\t1\n`;
  const read = await upload(log);
  expect(read).toMatchObject({
    status: "previewed",
    summary: { lines: 3, new: 2, existing: 1, invalid: 0, unmatchedPins: 1, earliest: "2026-01-02T08:00:00" },
  });
  const punchesOf = async () => list(`/punches?employeeId=${idOf("Samer Deeb")}&from=2026-04-07&to=2026-04-07`);
  // A preview alone must not create punches.
  expect(await punchesOf()).toEqual([]);
  expect((await hr(`POST /punch-imports/${read.id}/commit`, { body: {} })).answer.status).toBe("committed");
  // The device's 08:02:11 is 05:02:11 in UTC, and the repeated line gives no second punch.
  expect(await punchesOf()).toMatchObject([
    { punchedAt: "2026-04-07T05:02:11.000Z", source: "device", channel: "file" },
  ]);
  expect((await hr(`POST /punch-imports/${read.id}/commit`, { body: {} })).answer.code).toBe(
    "PUNCH_IMPORT_NOT_PREVIEWED",
  );
  // The unmatched line was stored too, so all three are known now.
  expect((await upload(log)).summary).toMatchObject({ new: 0, existing: 3 });
  expect((await upload("nothing to see")).code).toBe("PUNCH_IMPORT_FORMAT_UNKNOWN");
});

test("a number that is linked brings its waiting punches, and belongs to one person", async () => {
  const entrance = devices["Main entrance"];
  // The visitor's 77 and the employee without a link.
  expect(entrance?.unmatchedPinCount).toBe(2);
  const users = await list(`/attendance-devices/${entrance?.id}/users`);
  const waiting = users.find(({ suggestedEmployeeId }: { suggestedEmployeeId: string }) => suggestedEmployeeId);
  const { pin, suggestedEmployeeId: employeeId } = waiting;
  const body = { employeeId, attendanceDeviceId: entrance?.id, pin, effectiveFrom: "2026-03-01" };
  const link = (await hr("POST /device-pins", { body })).answer;
  expect(link).toMatchObject({ pin, validTo: null });
  const punches = await list(`/punches?employeeId=${employeeId}&from=2026-04-07&to=2026-04-07`);
  // The log from two hours ago was waiting and becomes a punch through the link alone.
  expect(punches).toHaveLength(1);
  const other = { ...body, employeeId: idOf("Samer Deeb") };
  // Same number, device and first day, but another person.
  expect((await hr("POST /device-pins", { body: other })).answer.code).toBe("DEVICE_PIN_TAKEN");

  expect((await hr(`POST /device-pins/${link.id}/void`, { body: {} })).answer.code).toBe("REASON_REQUIRED");
  await hr(`POST /device-pins/${link.id}/void`, { body: { reasonCode: "wrong_employee" } });
  // Voiding the link takes the punch away again.
  expect(await list(`/punches?employeeId=${employeeId}&from=2026-04-07&to=2026-04-07`)).toEqual([]);
});

test("a company without the feature has none of it", async () => {
  // Switched on the running company, then back on, since the company is shared.
  company.control({ features: { biometricDevices: false } });
  expect((await hr("GET /attendance-devices")).answer.code).toBe("FEATURE_DISABLED");
  company.control({ features: { biometricDevices: true } });
});
