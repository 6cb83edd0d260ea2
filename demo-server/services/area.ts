import type { Company } from "../company";
import type { Door } from "../core/server";
import type { MakeTable } from "../core/table";
import type { WithPayroll } from "../payroll/area";
import { issuedDocumentRoutes, seedIssuedDocuments } from "./issued-documents";
import { letterTypeRoutes } from "./letter-types";
import { letterRoutes, setUpLetters } from "./letters";
import { planLetters } from "./letters-past";
import { planServiceRequests } from "./requests-past";

/** Letters, missions, questions, announcements, discipline and leaving. */
export function setUpServices(table: MakeTable, company: WithPayroll) {
  const issuedDocuments = seedIssuedDocuments(table, company);
  return {
    issuedDocuments,
    ...setUpLetters(table, { ...company, issuedDocuments }),
  };
}
export type WithServices = WithPayroll & ReturnType<typeof setUpServices>;

export function servicesRoutes({ route }: Door, company: Company) {
  issuedDocumentRoutes(route, company);
  letterTypeRoutes(route, company);
  letterRoutes(route, company);
}

export function planServices(company: Company) {
  planLetters(company);
  planServiceRequests(company);
}
