import { memo, useMemo } from "react";
import { Several } from "../../client/kit/several";
import { useLocalizedName } from "../../client/prefs/format";
import { ChartFrame, PersonLine, TreeToggle, useOpen } from "./chart-parts";
import type { ForestProps } from "./department-forest";
import classes from "./org-chart.module.css";
import { buildReportingTree, countOpenLevels, type ReportingTreeNode } from "./tree";

/** Everybody under their manager. */
export const ReportingForest = memo(function ReportingForest({ snapshot, query }: ForestProps) {
  const roots = useMemo(() => buildReportingTree(snapshot.people, query), [snapshot, query]);
  const openLevels = countOpenLevels(
    roots,
    ({ reports }) => reports.length,
    ({ reports }) => reports,
  );
  return (
    <ChartFrame query={query} openLevels={openLevels} isEmpty={roots.length === 0}>
      <div className={classes.root}>
        <Reports nodes={roots} depth={0} />
      </div>
    </ChartFrame>
  );
});

const Reports = ({ nodes, depth }: { nodes: ReportingTreeNode[]; depth: number }) => (
  <Several of={nodes}>
    {(shown) => (
      <ul className={depth > 0 ? classes.below : classes.top}>
        {shown.map((node) => (
          <ReportingNodeView key={node.person.employeeId} node={node} depth={depth} />
        ))}
      </ul>
    )}
  </Several>
);

function ReportingNodeView({ node: { person, reports }, depth }: { node: ReportingTreeNode; depth: number }) {
  const name = useLocalizedName()(person);
  const [isOpen, toggle] = useOpen(depth);
  const hasReports = reports.length > 0;
  return (
    <li>
      <div className={classes.line}>
        {hasReports ? <TreeToggle name={name} isOpen={isOpen} onToggle={toggle} /> : <span className={classes.leaf} />}
        <PersonLine person={person} />
      </div>
      {isOpen && hasReports && <Reports nodes={reports} depth={depth + 1} />}
    </li>
  );
}
