import { Payslip, PayslipList, type PayslipSummary } from "../../src/contracts/payslips";
import { PayslipFileQuery } from "../../src/contracts/payslips-bodies";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { Refusal } from "../core/refusal";
import type { Language, Route } from "../core/server";
import { fileAnswer } from "./file-answer";
import { netOf, payslipOf } from "./payslip";
import { payslipPdf } from "./payslip-pdf";
import { isFinal, type RunRow } from "./runs";

export function payslipRoutes(route: Route, company: Company) {
  const { employees, payrollRuns, pay, setting } = company;

  const isPublished = ({ status }: RunRow) =>
    status === "paid" || (status === "locked" && setting("payslipPublishOn") === "locked");

  function listOf(employeeId: string, test: (run: RunRow) => boolean): PayslipSummary[] {
    const runs = payrollRuns.where(test).sort((one, other) => other.month.localeCompare(one.month));
    return runs.flatMap((run) => {
      const person = pay.personIn(run, employeeId);
      if (!person?.result) return [];
      return [{ payrollRunId: run.id, period: run.month, payDate: run.paidOn ?? run.payDate, net: netOf(person) }];
    });
  }
  function slip(run: RunRow, employeeId: string) {
    const person = pay.personIn(run, employeeId);
    if (!person) throw new Refusal("PAYSLIP_NOT_FOUND");
    return payslipOf(company, run, person);
  }

  const ownSlip = (asker: Asker, runId: string) => {
    const run = payrollRuns.peek(runId);
    if (!run || !asker.employeeId || !isPublished(run)) throw new Refusal("PAYSLIP_NOT_FOUND");
    return slip(run, asker.employeeId);
  };
  /** The payslips of others need all of payroll, names included. */
  function demandReader(asker: Asker, employeeId: string) {
    asker.demand("payslip.read", employeeId);
    if (asker.employeeId !== employeeId && asker.payrollVisibility("payslip.read") !== "full")
      throw new Refusal("PAYROLL_VISIBILITY_INSUFFICIENT");
  }
  function staffSlip(asker: Asker, runId: string, employeeId: string) {
    const run = payrollRuns.get(runId);
    demandReader(asker, employeeId);
    const isOwn = asker.employeeId === employeeId && !asker.hasBeyondSelf("payslip.read");
    if (isOwn) return ownSlip(asker, runId);
    if (!isFinal(run)) throw new Refusal("PAYROLL_OUTPUT_RUN_NOT_LOCKED");
    return slip(run, employeeId);
  }

  route("GET /me/payslips", {
    answer: PayslipList,
    handle: ({ asker }) => ({ data: asker.employeeId ? listOf(asker.employeeId, isPublished) : [] }),
  });
  route("GET /me/payslips/:runId", {
    answer: Payslip,
    handle: ({ asker, params }) => ownSlip(asker, params.runId),
  });
  route("GET /employees/:id/payslips", {
    needs: "payslip.read",
    answer: PayslipList,
    handle: ({ asker, params }) => {
      const { id } = employees.get(params.id);
      demandReader(asker, id);
      return { data: listOf(id, asker.hasBeyondSelf("payslip.read") ? isFinal : isPublished) };
    },
  });
  route("GET /payroll-runs/:runId/payslips/:employeeId", {
    needs: "payslip.read",
    answer: Payslip,
    handle: ({ asker, params }) => staffSlip(asker, params.runId, params.employeeId),
  });

  const paper = async (slip: Payslip, lang: Language = "ar", isDraft = false) => {
    const name = `payslip-${slip.period}-${slip.employee.employeeCode}${isDraft ? "-draft" : ""}`;
    return fileAnswer(await payslipPdf(company, lang, name, [slip], { isDraft }), `${name}.pdf`);
  };
  route("GET /me/payslips/:runId/pdf", {
    query: PayslipFileQuery,
    handle: ({ asker, params, query }) => paper(ownSlip(asker, params.runId), query.lang),
  });
  route("GET /payroll-runs/:runId/payslips/:employeeId/pdf", {
    needs: "payslip.read",
    query: PayslipFileQuery,
    handle: ({ asker, params, query }) => paper(staffSlip(asker, params.runId, params.employeeId), query.lang),
  });
  route("GET /payroll-runs/:runId/payslips/:employeeId/preview", {
    needs: "payslip.read",
    query: PayslipFileQuery,
    handle: ({ asker, params, query }) => {
      const run = payrollRuns.get(params.runId);
      demandReader(asker, params.employeeId);
      if (!pay.personIn(run, params.employeeId)) throw new Refusal("PAYROLL_RUN_NOT_PREVIEWABLE");
      return paper(slip(run, params.employeeId), query.lang, true);
    },
  });
}
