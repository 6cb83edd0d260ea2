/*
 * Joins the parts of the services area into three steps: making their tables and functions, adding
 * their routes, and planning their past. The setup returns one flat object, whose members the
 * routes and plans then find on the company.
 */
import type { Company } from "../company";
import type { Door } from "../core/server";
import type { MakeTable } from "../core/table";
import type { WithPayroll } from "../payroll/area";
import { announcementRoutes, setUpAnnouncements } from "./announcements";
import { planAnnouncements } from "./announcements-past";
import { issuedDocumentRoutes, seedIssuedDocuments } from "./issued-documents";
import { letterTypeRoutes } from "./letter-types";
import { letterRoutes, setUpLetters } from "./letters";
import { planLetters } from "./letters-past";
import { missionRoutes, setUpMissions } from "./missions";
import { planMissions } from "./missions-past";
import { planServiceRequests } from "./requests-past";
import { setUpTickets, ticketRoutes } from "./tickets";

/** Letters, missions, questions, announcements, discipline and leaving. */
export function setUpServices(table: MakeTable, company: WithPayroll) {
  // Comes first because issuing a letter adds a paper to this table. The company passed in does
  // not hold it yet, so it is handed to the letters separately.
  const issuedDocuments = seedIssuedDocuments(table, company);
  return {
    issuedDocuments,
    ...setUpLetters(table, { ...company, issuedDocuments }),
    ...setUpMissions(table, company),
    ...setUpTickets(table, company),
    ...setUpAnnouncements(table, company),
  };
}
/**
 * Derived from the setup, so whatever a part returns there is known to the type without being
 * listed again.
 */
export type WithServices = WithPayroll & ReturnType<typeof setUpServices>;

export function servicesRoutes({ route }: Door, company: Company) {
  issuedDocumentRoutes(route, company);
  letterTypeRoutes(route, company);
  letterRoutes(route, company);
  missionRoutes(route, company);
  ticketRoutes(route, company);
  announcementRoutes(route, company);
}

export function planServices(company: Company) {
  planLetters(company);
  planMissions(company);
  planServiceRequests(company);
  planAnnouncements(company);
}
