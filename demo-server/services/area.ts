import type { Company } from "../company";
import type { Door } from "../core/server";
import type { MakeTable } from "../core/table";
import type { WithPayroll } from "../payroll/area";
import { issuedDocumentRoutes, seedIssuedDocuments } from "./issued-documents";
import { planServiceRequests } from "./requests-past";

/** Letters, missions, questions, announcements, discipline and leaving. */
export function setUpServices(table: MakeTable, company: WithPayroll) {
  return {
    issuedDocuments: seedIssuedDocuments(table, company),
  };
}
export type WithServices = WithPayroll & ReturnType<typeof setUpServices>;

export function servicesRoutes({ route }: Door, company: Company) {
  issuedDocumentRoutes(route, company);
}

export function planServices(company: Company) {
  planServiceRequests(company);
}
