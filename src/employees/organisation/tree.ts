import type { OrgChartSnapshot } from "../../contracts/org-chart";
import { nameMatches, normalizeSearchName } from "./name-search";

type Branching = { id: string; parentId: string | null };
type Flattened<Item> = { item: Item; depth: number };

/** Each item once, under its parent. One whose parent is missing stands at the top, and so does the first of a ring. */
export function flattenTree<Item extends Branching>(items: Item[]) {
  const known = new Set(items.map(({ id }) => id));
  const below = groupBy(items, ({ parentId }) => (parentId !== null && known.has(parentId) ? parentId : null));
  const placed = new Set<string>();
  const rows: Flattened<Item>[] = [];
  const place = (item: Item, depth: number) => {
    if (placed.has(item.id)) return;
    placed.add(item.id);
    rows.push({ item, depth });
    for (const child of below.get(item.id) ?? []) place(child, depth + 1);
  };
  for (const root of below.get(null) ?? []) place(root, 0);
  for (const item of items) place(item, 0);
  return rows;
}

export function descendantIds(items: Branching[], id: string) {
  const below = groupBy(items, ({ parentId }) => parentId);
  const found = new Set([id]); // a set is read on while it grows
  for (const above of found) for (const item of below.get(above) ?? []) found.add(item.id);
  found.delete(id);
  return found;
}

export type Department = OrgChartSnapshot["departments"][number];
export type Person = OrgChartSnapshot["people"][number];
export type DepartmentTreeNode = { department: Department; people: Person[]; children: DepartmentTreeNode[] };
export type ReportingTreeNode = { person: Person; reports: ReportingTreeNode[] };

/** The departments with their people: all, or what a search finds. */
export function buildDepartmentTree({ departments, people }: OrgChartSnapshot, query: string) {
  const staff = groupBy(people, ({ departmentId }) => departmentId);
  const roots = nest(flattenTree(departments), (department, children: DepartmentTreeNode[]) => ({
    department,
    people: staff.get(department.id) ?? [],
    children,
  }));
  const wanted = normalizeSearchName(query);
  return wanted ? filterDepartmentTree(roots, wanted) : roots;
}

/** A department that is found brings all that is under it. */
export const filterDepartmentTree = (nodes: DepartmentTreeNode[], wanted: string): DepartmentTreeNode[] =>
  nodes.flatMap((node) => {
    if (nameMatches(node.department, wanted)) return node;
    const people = node.people.filter((person) => nameMatches(person, wanted));
    const children = filterDepartmentTree(node.children, wanted);
    return people.length > 0 || children.length > 0 ? { ...node, people, children } : [];
  });

export const departmentHeadcount = ({ people, children }: DepartmentTreeNode): number =>
  children.reduce((sum, child) => sum + departmentHeadcount(child), people.length);

/** The top departments of each company, and last those that serve all: whose company or branch is none, or unknown. */
export function groupByEntity({ legalEntities, branches }: OrgChartSnapshot, roots: DepartmentTreeNode[]) {
  const entityOf = new Map(branches.map(({ id, legalEntityId }) => [id, legalEntityId]));
  const own = groupBy(roots, ({ department: { branchId } }) => {
    const entityId = branchId && entityOf.get(branchId);
    return legalEntities.find(({ id }) => id === entityId) ?? null;
  });
  return [...legalEntities, null].flatMap((entity) => {
    const departments = own.get(entity);
    return departments ? [{ entity, roots: departments }] : [];
  });
}

/** Who stands under whom. */
export const reportingLines = (people: Person[]) =>
  people.map((person) => ({ id: person.employeeId, parentId: person.managerEmployeeId, person }));

/** Managers with the people who report to them: all, or what a search finds. */
export function buildReportingTree(people: Person[], query: string) {
  const roots = nest(flattenTree(reportingLines(people)), ({ person }, reports: ReportingTreeNode[]) => ({
    person,
    reports,
  }));
  const wanted = normalizeSearchName(query);
  return wanted ? filterReportingTree(roots, wanted) : roots;
}

/** A manager who is found brings nobody along: they stay for those found under them. */
export const filterReportingTree = (nodes: ReportingTreeNode[], wanted: string): ReportingTreeNode[] =>
  nodes.flatMap(({ person, reports }) => {
    const found = filterReportingTree(reports, wanted);
    return found.length > 0 || nameMatches(person, wanted) ? { person, reports: found } : [];
  });

/** More people and departments than these nobody takes in at once. */
const readable = 200;

/** How many levels of a tree may stand open before there is too much to read. `sizeOf` is what an open node shows. */
export function countOpenLevels<Node>(roots: Node[], sizeOf: (node: Node) => number, below: (node: Node) => Node[]) {
  let levels = 0;
  let shown = 0;
  for (let level = roots; level.length > 0; level = level.flatMap(below)) {
    shown += level.reduce((sum, node) => sum + sizeOf(node), 0);
    if (levels > 0 && shown > readable) break;
    levels++;
  }
  return levels;
}

function nest<Item, Node>(rows: Flattened<Item>[], makeNode: (item: Item, below: Node[]) => Node) {
  const roots: Node[] = [];
  const open = [roots]; // for each depth, the list that the next node there joins
  for (const { item, depth } of rows) {
    const below: Node[] = [];
    open[depth]?.push(makeNode(item, below));
    open[depth + 1] = below;
  }
  return roots;
}

function groupBy<Item, Key>(items: Item[], keyOf: (item: Item) => Key) {
  const groups = new Map<Key, Item[]>();
  for (const item of items) {
    const key = keyOf(item);
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return groups;
}
