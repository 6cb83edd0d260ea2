import { Badge, Title } from "@mantine/core";
import { memo, useMemo } from "react";
import { Several } from "../../client/kit/several";
import { NumberText } from "../../client/kit/values";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { OrgChartSnapshot } from "../../contracts/org-chart";
import { ChartFrame, PersonCard, TreeToggle, useChart, useOpen } from "./chart-parts";
import classes from "./org-chart.module.css";
import {
  buildDepartmentTree,
  countOpenLevels,
  type DepartmentTreeNode,
  departmentHeadcount,
  groupByEntity,
} from "./tree";

/** The departments with their people; with several companies, those of each together. */
export const DepartmentForest = memo(function DepartmentForest({ snapshot, query }: ForestProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const roots = useMemo(() => buildDepartmentTree(snapshot, query), [snapshot, query]);
  const openLevels = countOpenLevels(
    roots,
    ({ people, children }) => people.length + children.length,
    ({ children }) => children,
  );
  const groups = groupByEntity(snapshot, roots);
  return (
    <ChartFrame query={query} openLevels={openLevels} isEmpty={roots.length === 0}>
      {snapshot.legalEntities.length < 2 ? (
        <Roots nodes={roots} />
      ) : (
        groups.map(({ entity, roots: own }) => (
          <section key={entity?.id ?? "shared"} className={classes.group}>
            <Title order={2} size="h4">
              {entity ? nameOf(entity) : t("org.chart.sharedDepartments")}
            </Title>
            <Roots nodes={own} />
          </section>
        ))
      )}
    </ChartFrame>
  );
});

export type ForestProps = { snapshot: OrgChartSnapshot; query: string };

const Roots = ({ nodes }: { nodes: DepartmentTreeNode[] }) => (
  <ul className={classes.roots}>
    {nodes.map((node) => (
      <li key={node.department.id} className={classes.root}>
        <DepartmentNodeView node={node} depth={0} />
      </li>
    ))}
  </ul>
);

function DepartmentNodeView({ node, depth }: { node: DepartmentTreeNode; depth: number }) {
  const t = useT();
  const name = useLocalizedName()(node.department);
  const { names } = useChart();
  const [isOpen, toggle] = useOpen(depth);
  const { department, people, children } = node;
  const { headEmployeeId } = department;
  const count = departmentHeadcount(node);
  const isHead = ({ employeeId }: { employeeId: string }) => employeeId === headEmployeeId;
  const head = people.find(isHead);
  const headElsewhere = !head && names.person(headEmployeeId);
  const team = head ? [head, ...people.filter((person) => person !== head)] : people;
  return (
    <>
      <div className={classes.departmentHead}>
        {(people.length > 0 || children.length > 0) && <TreeToggle name={name} isOpen={isOpen} onToggle={toggle} />}
        <Title order={depth === 0 ? 3 : 4} className={classes.departmentName}>
          {name}
        </Title>
        {count > 0 && (
          <Badge size="md" title={t("org.chart.headcount")}>
            <NumberText value={count} />
          </Badge>
        )}
        {headElsewhere && <span className={classes.headLine}>{t("org.chart.head", { name: headElsewhere })}</span>}
      </div>
      {isOpen && people.length > 0 && (
        <Several of={team}>
          {(shown) => (
            <ul className={classes.people}>
              {shown.map((person) => (
                <PersonCard key={person.employeeId} person={person} isHead={isHead(person)} />
              ))}
            </ul>
          )}
        </Several>
      )}
      {isOpen && children.length > 0 && (
        <ul className={classes.below}>
          {children.map((child) => (
            <li key={child.department.id}>
              <DepartmentNodeView node={child} depth={depth + 1} />
            </li>
          ))}
        </ul>
      )}
    </>
  );
}
