/*
 * Holds the papers that can be checked by a code and answers that check. The table starts with
 * three examples, and issuing a letter adds to it, so the one route serves both. A paper stores
 * ids, and the names are looked up at the moment of the check.
 */
import { IssuedDocumentVerification } from "../../src/contracts/issued-documents";
import type { Company, Ground } from "../company";
import { addDays } from "../core/clock";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import type { MakeTable, Stored } from "../core/table";

type Verified = IssuedDocumentVerification;
type IssuedDocument = Stored &
  Pick<Verified, "kind" | "titleAr" | "titleEn" | "referenceNo" | "issuedOn" | "period" | "status"> & {
    /** What its QR code leads to. */
    token: string;
    legalEntityId: string | null;
    /** Whose it is, where the company lets the check name them. */
    employeeId: string | null;
  };

/** Papers with a code by which anybody can check them: one of each status. */
export function seedIssuedDocuments(table: MakeTable, { clock, employees, legalEntities }: Ground) {
  // Twenty days back from the current day, so the examples stay recent. The payslip's period is
  // the month of that day: issued on 2025-02-18, it covers "2025-02".
  const issuedOn = addDays(clock.today(), -20);
  const titles = { titleAr: null, titleEn: null, period: null };
  // Null when the company has no legal entity, as the payslip's employee is null when there are no
  // employees.
  const legalEntityId = legalEntities.all()[0]?.id ?? null;
  return table<IssuedDocument>("issuedDocuments", "ISSUED_DOCUMENT_NOT_FOUND", [
    {
      ...titles,
      token: "demo-payslip",
      kind: "payslip",
      referenceNo: "PS-000117",
      issuedOn,
      period: issuedOn.slice(0, 7),
      status: "valid",
      legalEntityId,
      employeeId: employees.all()[0]?.id ?? null,
    },
    {
      token: "demo-letter",
      kind: "letter",
      titleAr: "كتاب تعريف بالراتب",
      titleEn: "Salary certificate",
      referenceNo: "LT-000042",
      issuedOn,
      period: null,
      status: "superseded",
      legalEntityId,
      employeeId: null,
    },
    {
      ...titles,
      token: "demo-custody-form",
      kind: "custody_form",
      referenceNo: "CF-000008",
      issuedOn,
      status: "voided",
      legalEntityId: null,
      employeeId: null,
    },
  ]);
}
export type IssuedDocuments = ReturnType<typeof seedIssuedDocuments>;

export function issuedDocumentRoutes(route: Route, company: Company) {
  const { tenant, employees, legalEntities, issuedDocuments } = company;
  route("GET /verify/:token", {
    open: true,
    answer: IssuedDocumentVerification,
    // The status is part of the answer, so a voided or superseded paper is still found and shown
    // as such; only an unknown token is refused.
    handle: ({ params }) => {
      const paper = issuedDocuments.find(({ token }) => token === params.token);
      if (!paper) throw new Refusal("ISSUED_DOCUMENT_NOT_FOUND");
      // Both ids may be null. The names then come out as null, as with the example letter, which
      // names no employee, while the company's own names are given in any case.
      const issuer = legalEntities.peek(paper.legalEntityId);
      const employee = employees.peek(paper.employeeId);
      return {
        ...paper,
        companyNameAr: tenant.nameAr,
        companyNameEn: tenant.nameEn,
        legalEntityNameAr: issuer?.nameAr ?? null,
        legalEntityNameEn: issuer?.nameEn ?? null,
        employeeNameAr: employee?.nameAr ?? null,
        employeeNameEn: employee?.nameEn ?? null,
      };
    },
  });
}
