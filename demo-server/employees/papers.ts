import type { ContractTemplate } from "../../src/contracts/contract-templates";
import type { CustodyAssignment, CustodyCategory, CustodyItem } from "../../src/contracts/custody";
import type { DocumentType, EmployeeDocument } from "../../src/contracts/documents";
import type { ImportJob } from "../../src/contracts/employee-import";
import type { EmploymentContract, ProbationReview } from "../../src/contracts/employment-contracts";
import type { JobDescription } from "../../src/contracts/organisation";
import type { PaymentAccount } from "../../src/contracts/payment-accounts";
import type { MakeTable, Stored } from "../core/table";

/** Who has a thing is told by its lines, and a line takes the names from its thing. */
export type StoredItem = Omit<CustodyItem, "quantityAvailable" | "holders">;
export type StoredLine = Omit<CustodyAssignment, "item"> & { note: string | null };

/** What is kept in an employee's file, and the lists that it draws on. */
export const makePapers = (table: MakeTable) => ({
  jobDescriptions: table<JobDescription & Stored>("job-descriptions", "NOT_FOUND"),
  documentTypes: table<DocumentType>("document-types", "NOT_FOUND"),
  employeeDocuments: table<EmployeeDocument>("employee-documents", "NOT_FOUND"),
  contractTemplates: table<ContractTemplate>("contract-templates", "NOT_FOUND"),
  employmentContracts: table<EmploymentContract>("employment-contracts", "NOT_FOUND"),
  /** By contract: the template as it was then. */
  contractTexts: new Map<string, ContractTemplate>(),
  /** What runs out and needs no renewal. */
  expiryDismissals: table<Stored & { sourceId: string; userId: string }>("expiry-dismissals", "NOT_FOUND"),
  probationReviews: table<ProbationReview>("probation-reviews", "NOT_FOUND"),
  custodyCategories: table<CustodyCategory>("custody-categories", "NOT_FOUND"),
  custodyItems: table<StoredItem>("custody-items", "NOT_FOUND"),
  custodyLines: table<StoredLine>("custody-assignments", "NOT_FOUND"),
  employeeImports: table<ImportJob>("employee-imports", "EMPLOYEE_IMPORT_NOT_FOUND"),
  paymentAccounts: table<PaymentAccount>("payment-accounts", "NOT_FOUND"),
});
