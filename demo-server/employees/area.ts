import type { Company } from "../company";
import type { Door } from "../core/server";
import type { Office } from "../requests/area";
import { planCareers } from "./careers";
import { planCustody } from "./custody-past";
import { takeLossesFromPay } from "./custody-pay";
import { planEverydayChanges } from "./everyday";
import { expiryAlertRoutes } from "./expiry-alerts";
import { employeeFileRoutes } from "./file-routes";
import { importRoutes } from "./imports";
import { organisationRoutes } from "./organisation";
import { planPapers } from "./paper-past";
import { paperRoutes } from "./paper-routes";
import { planPayment } from "./payment-past";
import { defineProfileChanges } from "./profile-changes";
import { keepUpToDate } from "./records";
import { planFileRequests } from "./requests-past";

export function defineEmployeeRequests(office: Office) {
  keepUpToDate(office);
  takeLossesFromPay(office);
  defineProfileChanges(office);
}

export function employeesRoutes({ route, word }: Door, company: Company) {
  organisationRoutes(route, company);
  employeeFileRoutes(route, company);
  paperRoutes(route, company);
  importRoutes(route, company, word);
  expiryAlertRoutes(route, company);
}

export function planEmployees(company: Company) {
  planCareers(company);
  planEverydayChanges(company);
  planPapers(company);
  planPayment(company);
  planCustody(company);
  planFileRequests(company);
}
