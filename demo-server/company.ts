import type { TenantPublicInfo } from "../src/contracts/company";
import { setUpAdmin } from "./admin/area";
import { setUpAttendance } from "./attendance/area";
import { seedHolidays } from "./attendance/holidays";
import { makeWorkDays } from "./attendance/work-days";
import { makeAccess } from "./core/access";
import { seedAccounts } from "./core/accounts";
import { makeAudit } from "./core/audit";
import type { Clock } from "./core/clock";
import { makeDiary } from "./core/diary";
import type { Events } from "./core/events";
import { makeFiles } from "./core/files";
import { makePassingTime } from "./core/passing-time";
import { makePayInputs } from "./core/pay-inputs";
import { makePool } from "./core/pool";
import { newSession, type Sessions } from "./core/sessions";
import { makeSettings } from "./core/settings";
import { type MakeTable, makeTables } from "./core/table";
import { defineEmployeeRequests } from "./employees/area";
import { makeFileTables } from "./employees/file-tables";
import { seedOrganisation } from "./employees/organisation";
import { makePapers } from "./employees/papers";
import { setUpPayroll } from "./payroll/area";
import { setUpRecruitment } from "./recruitment/area";
import { setUpRequests } from "./requests/area";
import { setUpServices } from "./services/area";

export type CompanyOptions = {
  password: string;
  /** `empty`: one employee, for empty states. `large`: 10,000 people, for speed. */
  company: "standard" | "empty" | "large";
  /** What authenticator@ has in the authenticator app. */
  authenticatorKey: string;
};

type Base = { clock: Clock; events: Events; sessions: Sessions; options: CompanyOptions };

/** What every area builds on: the people, what they may do, and what is written down of it. */
function layGround(table: MakeTable, base: Base) {
  const isEmpty = base.options.company === "empty";
  const tenant: TenantPublicInfo = {
    nameAr: "شركة الياسمين",
    nameEn: "Jasmine Trading",
    defaultLocale: "ar",
    defaultNumerals: "latn",
    defaultTheme: "system",
    tone: isEmpty ? "formal" : "warm",
    loginMethods: ["password", "code"],
    mode: isEmpty ? "onprem" : "cloud",
  };
  const { staff, ...organisation } = seedOrganisation(table, base.clock, base.options.company);
  const accounts = seedAccounts(table, staff, base.options.authenticatorKey);
  for (const { id, employeeId } of accounts.users.all())
    if (employeeId) organisation.employees.set(employeeId, { userId: id });
  const access = makeAccess({ ...accounts, ...organisation });
  /** Who changes what in the seed, by what stands before the @. */
  const somebody = (name: string) => {
    const user = accounts.users.find(({ email }) => email === `${name}@acme.example`);
    if (!user) throw new Error(`Nobody signs in as ${name}`);
    return access.askerOf(user, newSession(base.clock, user.id, "cookie"));
  };
  const people = { tenant, ...organisation, ...accounts, access, somebody };
  const holidays = seedHolidays(table, base.clock, isEmpty);
  const workDays = makeWorkDays({ ...base, ...organisation, holidays });
  const { atomically } = table;
  const history = { ...makeAudit(table, base.events), diary: makeDiary(base.clock) };
  const files = { files: makeFiles(table), ...makeFileTables(table, base.clock), ...makePapers(table) };
  /** What later areas give to earlier ones. */
  const given = {
    payInputs: makePayInputs(),
    missionsOn: makePool<{ employeeId: string; date: string }, MissionDay>(),
  };
  const passingTime = makePassingTime(base.clock);
  return {
    ...base,
    atomically,
    ...makeSettings(),
    ...people,
    holidays,
    workDays,
    ...history,
    ...files,
    ...given,
    passingTime,
  };
}
/** A day of a mission: until when it lasts, and where. */
type MissionDay = { missionId: string; until: string; destinationAr: string | null; destinationEn: string | null };
export type Ground = ReturnType<typeof layGround>;

/**
 * The demo company, area by area, in the order in which they need each other. Each adds what it keeps and gives to what
 * stands already, and takes the type of that stage (`Office`, `WithAttendance`), never the finished company's.
 */
export function makeCompany(base: Base) {
  const table = makeTables(base.clock);
  const ground = layGround(table, base);
  const office = { ...ground, ...setUpRequests(table, ground) };
  defineEmployeeRequests(office);
  const withAttendance = { ...office, ...setUpAttendance(table, office) };
  const withPayroll = { ...withAttendance, ...setUpPayroll(table, withAttendance) };
  const withServices = { ...withPayroll, ...setUpServices(table, withPayroll) };
  const withRecruitment = { ...withServices, ...setUpRecruitment(table, withServices) };
  return { ...withRecruitment, ...setUpAdmin(table, withRecruitment) };
}
export type Company = ReturnType<typeof makeCompany>;
