import { queryOptions, useQuery } from "@tanstack/react-query";
import { useMemo } from "react";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { localizedName } from "../client/prefs/format";
import { type Language, usePrefs } from "../client/prefs/prefs";
import type { Me } from "../contracts/me";
import { OrgChartSnapshot } from "../contracts/org-chart";
import { canReadOrgChart } from "./access";

export const orgChartQueryKey = ["org-chart"];

export const getOrgChart = () => api.get(path`/org-chart`, OrgChartSnapshot);
export const orgChartQuery = queryOptions({ queryKey: orgChartQueryKey, queryFn: getOrgChart });

type Named = { nameAr: string | null; nameEn: string | null };
type Kind = "legalEntities" | "branches" | "departments" | "jobTitles" | "people";

// A row of a long list asks for a name: each chart is turned into maps once, whoever asks.
const maps = new WeakMap<OrgChartSnapshot, Record<Kind, Map<string, Named>>>();
const byId = <Row extends Named>(rows: Row[], idOf: (row: Row) => string) =>
  new Map(rows.map((row) => [idOf(row), row]));

function mapsOf(chart: OrgChartSnapshot) {
  const known = maps.get(chart) ?? {
    legalEntities: byId(chart.legalEntities, ({ id }) => id),
    branches: byId(chart.branches, ({ id }) => id),
    departments: byId(chart.departments, ({ id }) => id),
    jobTitles: byId(chart.jobTitles, ({ id }) => id),
    people: byId(chart.people, ({ employeeId }) => employeeId),
  };
  maps.set(chart, known);
  return known;
}

/** Names of the company's people and units by id, and the same as choices; none without the right to read the chart. */
export function useOrgNames(me: Me | null) {
  const { language } = usePrefs().prefs;
  const { data: chart } = useQuery({ ...orgChartQuery, enabled: canReadOrgChart(me) });
  return useMemo(() => namesIn(chart, language), [chart, language]); // one object, so that long lists can be given it
}

function namesIn(chart: OrgChartSnapshot | undefined, language: Language) {
  const lookUp = (kind: Kind) => (id: string | null | undefined) => {
    const named = chart && id ? mapsOf(chart)[kind].get(id) : undefined;
    return named ? localizedName(named, language) : null;
  };
  const choices = (kind: Kind) =>
    chart
      ? Array.from(mapsOf(chart)[kind], ([value, named]) => ({ value, label: localizedName(named, language) }))
      : [];
  return {
    chart,
    legalEntity: lookUp("legalEntities"),
    branch: lookUp("branches"),
    department: lookUp("departments"),
    jobTitle: lookUp("jobTitles"),
    person: lookUp("people"),
    // Made when a form asks: every row of a long list may ask for a name.
    options: {
      get legalEntities() {
        return choices("legalEntities");
      },
      get branches() {
        return choices("branches");
      },
      get departments() {
        return choices("departments");
      },
      /** Those of a branch and those that serve all; every one while no branch is chosen. */
      departmentsOf: (branchId: string) =>
        (chart?.departments ?? [])
          .filter((one) => !branchId || !one.branchId || one.branchId === branchId)
          .map((one) => ({ value: one.id, label: localizedName(one, language) })),
      get jobTitles() {
        return choices("jobTitles");
      },
      get people() {
        return choices("people");
      },
    },
  };
}

/** The same for a row of a list: its page has read them, and rows come and go too often to read them again. */
export const useKnownOrgNames = () => useOrgNames(null);

export type OrgNames = ReturnType<typeof useOrgNames>;
