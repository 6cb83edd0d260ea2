import type { TenantPublicInfo } from "../src/contracts/company";
import { adminRoutes, planAdmin } from "./admin/area";
import { attendanceRoutes, planAttendance } from "./attendance/area";
import { type CompanyOptions, makeCompany } from "./company";
import { makeClock } from "./core/clock";
import { makeEvents } from "./core/events";
import { fileRoutes } from "./core/files";
import { makeServer } from "./core/server";
import { newSession, type Sessions } from "./core/sessions";
import { makeSecret } from "./core/totp";
import { employeesRoutes, planEmployees } from "./employees/area";
import { payrollRoutes, planPayroll } from "./payroll/area";
import { planRecruitment, recruitmentRoutes } from "./recruitment/area";
import { planRequests, requestsRoutes } from "./requests/area";
import { planServices, servicesRoutes } from "./services/area";
import { makeAppRelease } from "./shell/app-release";
import { meRoutes } from "./shell/me";
import { signInRoutes } from "./shell/sign-in";

export type ServerOptions = Partial<CompanyOptions> & {
  /** Who is signed in, by token; the host of several servers keeps them. */
  sessions?: Sessions;
  /** Inside a test's page: the e-mail of who is signed in at first, or null for a visitor. */
  as?: string | null;
  tell?: (message: string) => void;
};

/** The demo company's server: a web-standard handler, and the control door that tests use. */
export function createDemoServer(options: ServerOptions = {}) {
  let server = start(options);
  return {
    fetch: (request: Request) => server.fetch(request),
    control: (wish: Record<string, unknown>) => {
      if (!("reset" in wish)) return server.control(wish);
      server = start(options);
    },
  };
}

function start({
  password = crypto.randomUUID(),
  company: size = "standard",
  authenticatorKey = makeSecret(),
  sessions = new Map(),
  as,
  tell = () => {},
}: ServerOptions) {
  const clock = makeClock();
  const events = makeEvents();
  const company = makeCompany({ clock, events, sessions, options: { password, company: size, authenticatorKey } });
  const { users, access } = company;
  const isInPage = as !== undefined;
  const server = makeServer({ clock, sessions, users, ...access, isInPage });
  const { route, fetch, control, word, issueTicket } = server;

  word("clock", clock.set);
  word("event", events.push);
  /** Changes what everyone may know of the company: its languages, tone, ways to sign in. */
  word("company", (change: Partial<TenantPublicInfo>) => void Object.assign(company.tenant, change));
  word("features", (change: Partial<typeof company.features>) => void Object.assign(company.features, change));
  const releasedFile = makeAppRelease(word);
  signInRoutes(route, { ...server, company, isInPage, tell });
  meRoutes(route, company);
  fileRoutes(route, company.files, issueTicket);

  for (const answer of [
    employeesRoutes,
    requestsRoutes,
    attendanceRoutes,
    payrollRoutes,
    servicesRoutes,
    recruitmentRoutes,
    adminRoutes,
  ])
    answer(server, company);

  for (const plan of [
    planEmployees,
    planAttendance,
    planPayroll,
    planServices,
    planRecruitment,
    planAdmin,
    planRequests,
  ])
    plan(company);
  company.diary.live();

  const first = as && users.find(({ email }) => email === as);
  if (first) sessions.set("", newSession(clock, first.id, "cookie"));
  else if (as) throw new Error(`Nobody signs in as ${as}`);
  const answer = async (request: Request) => {
    company.passingTime.catchUp();
    return releasedFile(request) ?? fetch(request);
  };
  return { fetch: answer, control };
}
