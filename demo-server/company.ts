import type { TenantPublicInfo } from "../src/contracts/company";
import { seedInvoices } from "./admin/invoices";
import { seedHolidays } from "./attendance/holidays";
import { setUpLeave } from "./attendance/leave";
import { makeWorkDays } from "./attendance/work-days";
import { makeAccess } from "./core/access";
import { seedAccounts } from "./core/accounts";
import { makeAudit } from "./core/audit";
import type { Clock } from "./core/clock";
import { makeDiary } from "./core/diary";
import type { Events } from "./core/events";
import { makeFiles } from "./core/files";
import { newSession, type Sessions } from "./core/sessions";
import { makeSettings } from "./core/settings";
import { type MakeTable, makeTables } from "./core/table";
import { makeFileTables } from "./employees/file-tables";
import { seedOrganisation } from "./employees/organisation";
import { makePapers } from "./employees/papers";
import { defineProfileChanges } from "./employees/profile-changes";
import { setUpRequests } from "./requests/setup";
import { seedIssuedDocuments } from "./shell/issued-documents";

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
  const history = { ...makeAudit(table), diary: makeDiary(base.clock) };
  const files = { files: makeFiles(table), ...makeFileTables(table, base.clock), ...makePapers(table) };
  return { ...base, atomically, ...makeSettings(), ...people, holidays, workDays, ...history, ...files };
}
export type Ground = ReturnType<typeof layGround>;

/** The demo company: every area's tables, in the order in which they need each other. */
export function makeCompany(base: Base) {
  const table = makeTables(base.clock);
  const ground = layGround(table, base);
  const office = { ...ground, ...setUpRequests(table, ground) };
  defineProfileChanges(office);
  const issuedDocuments = seedIssuedDocuments(table, ground);
  return { ...office, ...setUpLeave(table, office), invoices: seedInvoices(table, base.clock), issuedDocuments };
}
export type Company = ReturnType<typeof makeCompany>;
