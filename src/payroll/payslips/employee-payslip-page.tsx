/*
 * Loads one employee's payslip for one payroll run, both named by the route, and shows it with a
 * PDF download. The query's outcome picks the mode: the error code for a run that is not locked
 * yet swaps the payslip for a notice and the draft download, while loading and other errors are
 * left to QueryView. The final PDF is offered only once the payslip data is there.
 */
import { Alert } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useParams } from "@tanstack/react-router";
import { isApiError } from "../../client/api/errors";
import { PageShell } from "../../client/kit/page";
import { QueryView } from "../../client/kit/query-view";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { PayslipPdfButton } from "./payslip-pdf-button";
import { PayslipView } from "./payslip-view";
import { downloadRunPayslipPdf, downloadRunPayslipPreview, runPayslipQuery } from "./payslips-data";

/** An employee's payslip for whoever runs payroll; before the run is locked there is a draft. */
export function EmployeePayslipPage() {
  const t = useT();
  const { month } = useFormat();
  const nameOf = useLocalizedName();
  // With `strict: false` the router types both params as possibly missing; the empty defaults keep
  // them plain strings for the query and the downloads.
  const { runId = "", employeeId = "" } = useParams({ strict: false });
  const payslip = useQuery(runPayslipQuery(runId, employeeId));
  const { data, error } = payslip;
  // React Query keeps earlier data when a refetch fails, so this can be true while `data` is still
  // set; the draft branch then wins over the payslip.
  const isDraft = isApiError(error, "PAYROLL_OUTPUT_RUN_NOT_LOCKED");
  return (
    <PageShell
      kind="detail"
      title={(data && nameOf(data.employee)) || t("payrollOutputs.payslip.one")}
      description={data && t("payrollOutputs.payslip.title", { month: month(data.period) })}
      back={{ to: "/payroll/$runId", params: { runId }, label: t("payroll.title") }}
      primaryAction={
        isDraft ? (
          <PayslipPdfButton
            label={t("payrollOutputs.payslip.draftPdf")}
            fetchPdf={(language) => downloadRunPayslipPreview(runId, employeeId, language)}
          />
        ) : (
          data && <PayslipPdfButton fetchPdf={(language) => downloadRunPayslipPdf(runId, employeeId, language)} />
        )
      }
    >
      {isDraft ? (
        <Alert color="info" role="status">
          {t("payrollOutputs.payslip.draftOnly")}
        </Alert>
      ) : (
        <QueryView query={payslip} loading="page">
          {(slip) => <PayslipView payslip={slip} />}
        </QueryView>
      )}
    </PageShell>
  );
}
