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
        <Roots nodes={roots} level={2} />
      ) : (
        groups.map(({ entity, roots: own }) => (
          <section key={entity?.id ?? "shared"} className={classes.group}>
            <Title order={2} size="h4">
              {entity ? nameOf(entity) : t("org.chart.sharedDepartments")}
            </Title>
            <Roots nodes={own} level={3} />
          </section>
        ))
      )}
    </ChartFrame>
  );
});

export type ForestProps = { snapshot: OrgChartSnapshot; query: string };

/** `level`: of the headings, which follow on the page's title or on the company's. */
const Roots = ({ nodes, level }: { nodes: DepartmentTreeNode[]; level: 2 | 3 }) => (
  <ul className={classes.roots}>
    {nodes.map((node) => (
      <li key={node.department.id} className={classes.root}>
        <DepartmentNodeView node={node} depth={0} level={level} />
      </li>
    ))}
  </ul>
);

type DepartmentNodeProps = { node: DepartmentTreeNode; depth: number; level: 2 | 3 | 4 };

function DepartmentNodeView({ node, depth, level }: DepartmentNodeProps) {
  const t = useT();
  const name = useLocalizedName()(node.department);
  const { names } = useChart();
  const [isOpen, toggle] = useOpen(depth);
  const { department, people, children } = node;
  const below = level === 2 ? 3 : 4;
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
        <Title order={level} size={depth === 0 ? "h3" : "h4"} className={classes.departmentName}>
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
              <DepartmentNodeView node={child} depth={depth + 1} level={below} />
            </li>
          ))}
        </ul>
      )}
    </>
  );
}
