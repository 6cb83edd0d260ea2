import type { Company } from "../company";
import type { Door } from "../core/server";
import type { MakeTable } from "../core/table";
import type { WithRecruitment } from "../recruitment/area";
import { companySettingsRoutes } from "./company-settings";
import { invoiceRoutes, seedInvoices } from "./invoices";
import { userRoutes } from "./users";

/** Settings, users, the system, the assistant and the reports: they may read everything. */
export function setUpAdmin(table: MakeTable, { clock }: WithRecruitment) {
  return {
    ...seedInvoices(table, clock),
  };
}

export function adminRoutes({ route, word }: Door, company: Company) {
  companySettingsRoutes(route, company);
  invoiceRoutes(route, word, company);
  userRoutes(route, company);
}

export function planAdmin(_company: Company) {}
