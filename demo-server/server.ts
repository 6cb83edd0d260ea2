import type { TenantPublicInfo } from "../src/contracts/company";
import { companySettingsRoutes } from "./admin/company-settings";
import { invoiceRoutes } from "./admin/invoices";
import { checkInRoutes } from "./attendance/check-ins";
import { holidayRoutes } from "./attendance/holidays";
import { leaveBalanceRoutes } from "./attendance/leave-balances";
import { leaveRequestRoutes } from "./attendance/leave-requests";
import { planLeave } from "./attendance/leave-seed";
import { leaveTypeRoutes } from "./attendance/leave-types";
import { type CompanyOptions, makeCompany } from "./company";
import { makeClock } from "./core/clock";
import { makeEvents } from "./core/events";
import { fileRoutes } from "./core/files";
import { makeServer } from "./core/server";
import { newSession, type Sessions } from "./core/sessions";
import { makeSecret } from "./core/totp";
import { planCareers } from "./employees/careers";
import { planCustody } from "./employees/custody-past";
import { planEverydayChanges } from "./employees/everyday";
import { expiryAlertRoutes } from "./employees/expiry-alerts";
import { employeeFileRoutes } from "./employees/file-routes";
import { importRoutes } from "./employees/imports";
import { organisationRoutes } from "./employees/organisation";
import { planPapers } from "./employees/paper-past";
import { paperRoutes } from "./employees/paper-routes";
import { planPayment } from "./employees/payment-past";
import { followTheCalendar } from "./employees/records";
import { requestWords } from "./requests/control-words";
import { notificationSettingsRoutes } from "./requests/notification-settings";
import { notificationRoutes } from "./requests/notifications";
import { requestRoutes } from "./requests/requests";
import { planNews, planRequests } from "./requests/seed";
import { workItemRoutes } from "./requests/work-items";
import { makeAppRelease } from "./shell/app-release";
import { issuedDocumentRoutes } from "./shell/issued-documents";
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
  const releasedFile = makeAppRelease(word);
  signInRoutes(route, { ...server, company, isInPage, tell });
  meRoutes(route, company);
  companySettingsRoutes(route, company);
  issuedDocumentRoutes(route, company);
  fileRoutes(route, company.files, issueTicket);
  organisationRoutes(route, company);
  employeeFileRoutes(route, company);
  paperRoutes(route, company);
  importRoutes(route, company, word);
  notificationRoutes(route, company);
  notificationSettingsRoutes(route, company);
  workItemRoutes(route, company);
  requestRoutes(route, company);
  requestWords(word, company);
  holidayRoutes(route, company);
  leaveTypeRoutes(route, company);
  leaveRequestRoutes(route, company);
  leaveBalanceRoutes(route, company);
  checkInRoutes(route, company);
  invoiceRoutes(route, word, company);
  expiryAlertRoutes(route, company);

  planCareers(company);
  planEverydayChanges(company);
  planPapers(company);
  planPayment(company);
  planCustody(company);
  planLeave(company);
  planRequests(company);
  planNews(company);
  company.diary.live();

  const first = as && users.find(({ email }) => email === as);
  if (first) sessions.set("", newSession(clock, first.id, "cookie"));
  else if (as) throw new Error(`Nobody signs in as ${as}`);
  const turnDay = followTheCalendar(company);
  const answer = async (request: Request) => {
    turnDay();
    company.lateness.catchUp();
    return releasedFile(request) ?? fetch(request);
  };
  return { fetch: answer, control };
}
