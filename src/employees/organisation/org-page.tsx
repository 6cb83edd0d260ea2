import { useSettingsCrumbs } from "../../admin/settings-crumbs";
import { PageShell } from "../../client/kit/page";
import { EmptyState } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import { canReadAnyOrgKind } from "../access";
import { OrgStructure } from "./org-structure";

/** What every employee's record points into: companies, branches, departments, job titles, cost centres, places. */
export function OrgPage() {
  const t = useT();
  const me = useMe();
  const breadcrumbs = useSettingsCrumbs("/org", t("nav.org"));
  if (!me) return null;
  return (
    <PageShell title={t("nav.org")} description={t("org.intro")} breadcrumbs={breadcrumbs}>
      {canReadAnyOrgKind(me) ? <OrgStructure me={me} /> : <EmptyState compact card title={t("org.noAccess")} />}
    </PageShell>
  );
}
