/*
 * Shows the signed-in user one of their own payslips, with a PDF download once it has loaded. The
 * run id comes from the route and is the sole id sent: the "/me" requests behind the query and the
 * download name no employee. Loading and failure are left to QueryView.
 */
import { useQuery } from "@tanstack/react-query";
import { useParams } from "@tanstack/react-router";
import { PageShell } from "../../client/kit/page";
import { QueryView } from "../../client/kit/query-view";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { PayslipPdfButton } from "./payslip-pdf-button";
import { PayslipView } from "./payslip-view";
import { downloadMyPayslipPdf, myPayslipQuery } from "./payslips-data";

export function MyPayslipPage() {
  const t = useT();
  const { month } = useFormat();
  const { runId = "" } = useParams({ strict: false });
  const payslip = useQuery(myPayslipQuery(runId));
  // Serves as page title and as the last breadcrumb, so both change together from the general name
  // to the month's when the data arrives.
  const title = payslip.data
    ? t("payrollOutputs.payslip.title", { month: month(payslip.data.period) })
    : t("payrollOutputs.payslip.one");
  return (
    <PageShell
      kind="detail"
      title={title}
      breadcrumbs={[
        { to: "/me", label: t("nav.items.myFile") },
        { to: "/payslips", label: t("payrollOutputs.payslip.mine") },
        { label: title },
      ]}
      primaryAction={
        payslip.data && <PayslipPdfButton fetchPdf={(language) => downloadMyPayslipPdf(runId, language)} />
      }
    >
      <QueryView query={payslip} loading="page">
        {(data) => <PayslipView payslip={data} />}
      </QueryView>
    </PageShell>
  );
}
