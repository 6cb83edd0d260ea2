import type { Company } from "../company";
import type { Door } from "../core/server";
import type { MakeTable } from "../core/table";
import type { WithRecruitment } from "../recruitment/area";
import { companySettingsRoutes } from "./company-settings";
import { invoiceRoutes, seedInvoices } from "./invoices";
import { planStaffAccess, setUpStaffAccess, staffAccessRoutes } from "./staff-access";
import { userRoutes } from "./users";

/** Settings, users, the system, the assistant and the reports: they may read everything. */
export function setUpAdmin(table: MakeTable, company: WithRecruitment) {
  return {
    ...seedInvoices(table, company.clock),
    ...setUpStaffAccess(table, company),
  };
}

export function adminRoutes({ route, word }: Door, company: Company) {
  companySettingsRoutes(route, company);
  invoiceRoutes(route, word, company);
  userRoutes(route, company);
  staffAccessRoutes(route, company);
  word("staffRequest", company.staffAccess.ask);
}

export function planAdmin(company: Company) {
  planStaffAccess(company);
}
