import type { EmployeeDocument } from "../../src/contracts/documents";
import type { Explanation } from "../../src/contracts/employee-story";
import type { Employee } from "../../src/contracts/employees";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { addDays } from "../core/clock";
import { mayReadDocument } from "./documents";
import type { Checks } from "./tidy";

const ackDays = 3;

const documentsOf = ({ employeeDocuments }: Ground, { id }: Employee) =>
  employeeDocuments.where(
    ({ employeeId, status, archivedAt }) => employeeId === id && status === "active" && !archivedAt,
  );

/** How a document's expiry stands. A newer one of its type makes an expired one history. */
function stateOf(company: Ground, employee: Employee, document: EmployeeDocument) {
  const { clock, documentTypes, setting } = company;
  const { expiresOn, documentTypeId } = document;
  const later = documentsOf(company, employee).some(
    (other) => other.documentTypeId === documentTypeId && (other.expiresOn ?? "9999") > (expiresOn ?? "9999"),
  );
  if (!expiresOn || later) return "valid";
  const warningDays = documentTypes.get(documentTypeId).expiryWarningDays ?? setting("documentExpiryWarningDays");
  return expiresOn < clock.today() ? "expired" : expiresOn <= addDays(clock.today(), warningDays) ? "soon" : "valid";
}

const documentsIn = (wanted: "expired" | "soon") => (company: Ground, employee: Employee) =>
  documentsOf(company, employee)
    .filter((document) => stateOf(company, employee, document) === wanted)
    .map(({ id, expiresOn }) => ({ entityType: "employeeDocument", entityId: id, state: expiresOn ?? "" }));

const contractsOf = ({ employmentContracts }: Ground, { id }: Employee) =>
  employmentContracts.where(({ employeeId, voidedAt }) => employeeId === id && !voidedAt);
const contractInForce = (company: Ground, employee: Employee) => {
  const today = company.clock.today();
  return contractsOf(company, employee).find(
    ({ startDate, endDate }) => startDate <= today && (!endDate || endDate >= today),
  );
};

/** What may be missing or late among somebody's papers, accounts and things. */
export const paperChecks: Checks = {
  "employee.requiredDocumentMissing": (company, employee) => {
    const held = documentsOf(company, employee).filter((each) => stateOf(company, employee, each) !== "expired");
    return company.documentTypes
      .where(
        ({ id, required, archivedAt }) => required && !archivedAt && !held.some((each) => each.documentTypeId === id),
      )
      .map(({ id }) => ({ entityType: "documentType", state: id }));
  },
  "employee.documentExpired": documentsIn("expired"),
  "employee.documentExpiringSoon": documentsIn("soon"),
  "employee.contractMissing": (company, employee) =>
    employee.hireDate > company.clock.today() || contractInForce(company, employee)
      ? []
      : [{ state: employee.hireDate }],
  "employee.contractUnsigned": (company, employee) => {
    const deadline = addDays(company.clock.today(), -company.setting("contractSignatureDays"));
    return contractsOf(company, employee)
      .filter(({ signedOn, startDate }) => !signedOn && startDate < deadline)
      .map(({ id }) => ({ entityType: "employmentContract", entityId: id }));
  },
  "employee.probationReviewOverdue": ({ clock, probationReviews }, { id }) =>
    probationReviews
      .where(({ employeeId, status, dueOn }) => employeeId === id && status === "pending" && dueOn < clock.today())
      .map((review) => ({ entityType: "probationReview", entityId: review.id })),
  "employee.paymentAccountPending": ({ paymentAccounts }, { id }) =>
    paymentAccounts
      .where(({ employeeId, status }) => employeeId === id && (status === "requested" || status === "opened"))
      .map((account) => ({ entityType: "paymentAccount", entityId: account.id, state: account.status })),
  "employee.custodyUnacknowledged": ({ clock, custodyLines }, { id }) =>
    custodyLines
      .where(
        ({ employeeId, status, issuedAt }) =>
          employeeId === id && status === "pending_ack" && issuedAt < clock.after(-ackDays * 86_400_000),
      )
      .map((line) => ({ entityType: "custodyAssignment", entityId: line.id, params: { days: ackDays } })),
};

/** What somebody's papers add to their story. */
export function paperLines(company: Ground, asker: Asker, employee: Employee): Explanation["lines"] {
  const contract = contractInForce(company, employee);
  const review = company.probationReviews.where(({ employeeId }) => employeeId === employee.id).at(-1);
  const documents = documentsOf(company, employee).filter((document) => mayReadDocument(company, asker, document));
  const expiring = documents.filter((document) => stateOf(company, employee, document) === "soon");
  const lines: Explanation["lines"] = [];
  if (contract && asker.may("employmentContract.read", employee.id))
    lines.push({ code: "story.contract", params: { contractType: contract.contractType, endsOn: contract.endDate } });
  if (review && asker.may("probationReview.read", employee.id))
    lines.push({
      code: "story.probation",
      params: { status: review.status, endsOn: review.extendedTo ?? review.probationEndDate },
    });
  if (documents.length)
    lines.push({ code: "story.documents", params: { count: documents.length, expiringCount: expiring.length } });
  return lines;
}
