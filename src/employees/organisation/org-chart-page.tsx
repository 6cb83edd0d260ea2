import { useQuery } from "@tanstack/react-query";
import { PageShell } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import { CompanyTabs } from "../../requests/my-pages-tabs";
import { canManageAnyOrgKind, canReadOrgChart } from "../access";
import { orgChartQuery } from "../org-data";
import { OrgChartView } from "./org-chart-view";

/** Who works where, and who reports to whom. */
export function OrgChartPage() {
  const t = useT();
  const me = useMe();
  const mayRead = canReadOrgChart(me);
  const chart = useQuery({ ...orgChartQuery, enabled: mayRead });
  if (!me) return null;
  return (
    <PageShell title={t("nav.items.company")} description={t("org.chart.intro")}>
      <CompanyTabs />
      {mayRead ? (
        <QueryView query={chart} isKept>
          {(snapshot) => <OrgChartView snapshot={snapshot} canEditStructure={canManageAnyOrgKind(me)} />}
        </QueryView>
      ) : (
        <EmptyState card title={t("org.chart.noAccess")} />
      )}
    </PageShell>
  );
}
