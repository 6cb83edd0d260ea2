import { Alert, SegmentedControl } from "@mantine/core";
import { useDeferredValue } from "react";
import { useKept } from "../../client/kit/kept";
import { ButtonLink } from "../../client/kit/link";
import { EmptyState } from "../../client/kit/query-view";
import { Toolbar } from "../../client/kit/toolbar";
import { useT } from "../../client/prefs/translate";
import type { OrgChartSnapshot } from "../../contracts/org-chart";
import { DepartmentForest } from "./department-forest";
import classes from "./org-chart.module.css";
import { ReportingForest } from "./reporting-forest";

const views = { departments: DepartmentForest, managers: ReportingForest };
type View = keyof typeof views;

type OrgChartViewProps = {
  snapshot: OrgChartSnapshot;
  /** Offers the way to the structure while there is nothing to show. */
  canEditStructure: boolean;
};

export function OrgChartView({ snapshot, canEditStructure }: OrgChartViewProps) {
  const t = useT();
  const [view, setView] = useKept<View>("view", "departments");
  const [search, setSearch] = useKept("search", "");
  // The fields answer at once; a large chart follows when it is drawn.
  const query = useDeferredValue(search.trim());
  const shownView = useDeferredValue(view);
  const Forest = views[shownView];
  const hasPeople = snapshot.people.length > 0;

  if (!hasPeople && snapshot.departments.length === 0)
    return (
      <EmptyState
        card
        title={t("org.chart.emptyTitle")}
        description={t("org.chart.emptyText")}
        action={
          canEditStructure && (
            <ButtonLink to="/org" variant="light">
              {t("org.chart.emptyAction")}
            </ButtonLink>
          )
        }
      />
    );
  return (
    <>
      {!hasPeople && <Alert color="info">{t("org.chart.noPeopleYet")}</Alert>}
      <Toolbar
        search={{ value: search, onChange: setSearch, placeholder: t("org.chart.search") }}
        filters={
          <SegmentedControl
            className={classes.views}
            value={view}
            onChange={(chosen) => setView(chosen as View)}
            data={[
              { value: "departments", label: t("org.chart.byDepartment") },
              { value: "managers", label: t("org.chart.byManager") },
            ]}
          />
        }
      />
      {(hasPeople || shownView === "departments") && <Forest snapshot={snapshot} query={query} />}
    </>
  );
}
