/*
 * Shows one run's details under a bar of tabs. One map ties each tab name to its component; its
 * key order is the order of the tabs, and its keys also complete the label texts. Every component
 * gets the same `run`, so changing tabs only changes local state.
 */
import { useState } from "react";
import { lazyPart } from "../../client/kit/lazy-part";
import { TabsBar } from "../../client/kit/tabs";
import { useT } from "../../client/prefs/translate";
import type { PayrollRun } from "../../contracts/payroll-runs";
import { usePayrollAccess } from "../access";
import { outputKindsFor } from "../outputs/output-kinds";
import { ApprovalsTab } from "./approvals-tab";
import { DifferenceTab } from "./difference-tab";
import { EmployeesTab } from "./employees-tab";
import { HealthTab } from "./health-tab";

const RunFilesTab = lazyPart(() => import("../outputs/run-files-tab"), "RunFilesTab");

const tabs = {
  health: HealthTab,
  employees: EmployeesTab,
  difference: DifferenceTab,
  approvals: ApprovalsTab,
  files: RunFilesTab,
};
type Tab = keyof typeof tabs;

/** What is behind a run's figures. */
export function RunTabs({ run }: { run: PayrollRun }) {
  const t = useT();
  const { me } = usePayrollAccess();
  const [chosen, setChosen] = useState<Tab>("health");
  // The files tab needs both a locked or paid run and a user with at least one kind of output.
  const hasFiles = (run.status === "locked" || run.status === "paid") && outputKindsFor(me).length > 0;
  const names = (Object.keys(tabs) as Tab[]).filter((name) => name !== "files" || hasFiles);
  // The chosen tab may drop out of `names` when the run or the user's access changes; health is
  // then shown, while the choice itself stays in state.
  const tab = names.includes(chosen) ? chosen : "health";
  const Content = tabs[tab];
  return (
    <TabsBar
      label={t("payroll.run.tabs")}
      tabs={names.map((value) => ({
        value,
        label: t(`payroll.tabs.${value}`),
        count: value === "health" ? run.health?.blocking : undefined,
      }))}
      value={tab}
      onChange={setChosen}
    >
      <Content run={run} />
    </TabsBar>
  );
}
