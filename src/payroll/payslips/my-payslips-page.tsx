/*
 * Lists the signed-in user's payslips under the tabs of their own file, each row giving the month,
 * pay date and net and linking to the payslip by run id. A single query feeds the page, and
 * QueryView switches between its states, including a card for a user who has no payslips yet.
 */
import { useQuery } from "@tanstack/react-query";
import { PageShell } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { MyFileTabs } from "../../requests/my-pages-tabs";
import { MoneyList } from "../payroll-parts";
import { myPayslipsQuery } from "./payslips-data";

/** The user's own pay, month by month. */
export function MyPayslipsPage() {
  const t = useT();
  const { month, date } = useFormat();
  // A ready options object and not a function, unlike the queries that need an id: neither its
  // request nor its cache key names the user, so the server has to tell whose payslips to return.
  const payslips = useQuery(myPayslipsQuery);
  return (
    <PageShell kind="detail" title={t("nav.items.myFile")} description={t("payrollOutputs.payslip.mineHint")}>
      <MyFileTabs />
      <QueryView
        query={payslips}
        isEmpty={(list) => list.length === 0}
        empty={
          <EmptyState
            card
            title={t("payrollOutputs.payslip.none")}
            description={t("payrollOutputs.payslip.noneHint")}
          />
        }
      >
        {(list) => (
          <RowList label={t("payrollOutputs.payslip.mine")}>
            {list.map(({ payrollRunId, period, payDate, net }) => (
              <RowListItem
                key={payrollRunId}
                title={month(period)}
                meta={
                  <>
                    {t("payrollOutputs.payslip.payDate", { date: date(payDate) })} · <MoneyList items={net} />
                  </>
                }
                link={{ to: "/payslips/$runId", params: { runId: payrollRunId } }}
              />
            ))}
          </RowList>
        )}
      </QueryView>
    </PageShell>
  );
}
