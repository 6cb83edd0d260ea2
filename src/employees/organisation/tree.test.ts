import { expect, test } from "vitest";
import type { OrgChartSnapshot } from "../../contracts/org-chart";
import { nameMatches, normalizeSearchName } from "./name-search";
import {
  buildDepartmentTree,
  buildReportingTree,
  countOpenLevels,
  type DepartmentTreeNode,
  departmentHeadcount,
  descendantIds,
  flattenTree,
  groupByEntity,
  type ReportingTreeNode,
} from "./tree";

/** `"sales<company"`: sales lies under the company. */
const items = (...texts: string[]) =>
  texts.map((text) => {
    const [id = "", parentId = null] = text.split("<");
    return { id, parentId };
  });

test.each([
  ["children follow their parent", ["b<a", "a", "c<b", "d<a"], "a0 b1 c2 d1"],
  ["a missing parent counts as none", ["a<gone", "b<a"], "a0 b1"],
  ["the first of a ring stands at the top", ["a<b", "b<a", "c<b", "d"], "d0 a0 b1 c2"],
  ["what is its own parent stands once", ["a<a", "b<a"], "a0 b1"],
])("%s", (_, texts, expected) => {
  const rows = flattenTree(items(...texts));
  expect(rows.map(({ item, depth }) => item.id + depth).join(" ")).toBe(expected);
});

test("everything below a department is found, in a ring too", () => {
  const departments = items("a<c", "b<a", "c<b", "d<b", "e");
  expect([...descendantIds(departments, "a")]).toEqual(["b", "c", "d"]);
  expect(descendantIds(departments, "e").size).toBe(0);
});

test.each([
  ["أحمد", "احمد"],
  ["آلاء", "الاء"],
  ["مُحَمَّـــد", "محمد"],
  ["فاطمة", "فاطمه"],
  ["ليلى", "ليلي"],
  ["  Rana   HALABI ", "rana halabi"],
])("%s is compared as %s", (name, form) => {
  expect(normalizeSearchName(name)).toBe(form);
});

test("either name matches in part", () => {
  const samer = { nameAr: "سامر ديب", nameEn: null };
  expect(["", "ديب", "r d"].map((wanted) => nameMatches(samer, wanted))).toEqual([true, true, false]);
});

const department = (id: string, parentId: string | null = null, branchId: string | null = null) => ({
  id,
  parentId,
  branchId,
  nameAr: null,
  nameEn: id,
  headEmployeeId: null,
});
const person = (nameEn: string, departmentId: string, managerEmployeeId: string | null = null) => ({
  employeeId: nameEn,
  nameAr: null,
  nameEn,
  departmentId,
  managerEmployeeId,
  jobTitleId: "",
  photoFileId: null,
});
const named = { nameAr: null, nameEn: null };

const snapshot: OrgChartSnapshot = {
  asOf: "2026-01-01",
  legalEntities: [
    { id: "trade", ...named },
    { id: "food", ...named },
  ],
  branches: [
    { id: "aleppo", legalEntityId: "food", ...named },
    { id: "homs", legalEntityId: "archived", ...named },
  ],
  departments: [
    department("office"),
    department("sales", "office", "aleppo"),
    department("plant", null, "aleppo"),
    department("depot", null, "homs"),
    department("studio", null, "gone"),
  ],
  jobTitles: [],
  people: [
    person("Nizar", "office"),
    person("Maher", "sales", "Nizar"),
    person("Samer", "sales", "Maher"),
    person("Sami", "plant", "gone"),
    person("Lost", "gone", "Lost"),
  ],
};

const showDepartments = (nodes: DepartmentTreeNode[]): string =>
  nodes.map((node) => `${node.department.id}:${node.people.length}(${showDepartments(node.children)})`).join(" ");
const showReports = (nodes: ReportingTreeNode[]): string =>
  nodes.map(({ person: { nameEn }, reports }) => `${nameEn}(${showReports(reports)})`).join(" ");

test.each([
  ["", "office:1(sales:2()) plant:1() depot:0() studio:0()", "Nizar(Maher(Samer())) Sami() Lost()"],
  ["sam", "office:0(sales:1()) plant:1()", "Nizar(Maher(Samer())) Sami()"],
  ["Maher", "office:0(sales:1())", "Nizar(Maher())"],
  ["SALES ", "office:0(sales:2())", ""],
  ["office", "office:1(sales:2())", ""],
])("a search for %o finds departments whole, and managers alone", (query, departments, managers) => {
  expect(showDepartments(buildDepartmentTree(snapshot, query))).toBe(departments);
  expect(showReports(buildReportingTree(snapshot.people, query))).toBe(managers);
});

test("a department counts all the people under it", () => {
  expect(buildDepartmentTree(snapshot, "").map(departmentHeadcount)).toEqual([3, 1, 0, 0]);
});

test("what belongs to no known company stands with what serves all", () => {
  const groups = groupByEntity(snapshot, buildDepartmentTree(snapshot, ""));
  expect(groups.map(({ entity, roots }) => [entity?.id, roots.map((root) => root.department.id)])).toEqual([
    ["food", ["plant"]],
    [undefined, ["office", "depot", "studio"]],
  ]);
});

test.each([
  ["all, when there are few", [[1, [[5, []]]]], 2],
  ["as many levels as can be read", [[1, [[150, [[100, []]]]]]], 2],
  ["the first level, however many", [[9000, [[1, []]]]], 1],
])("a chart opens %s", (_, roots, levels) => {
  type Node = [number, Node[]];
  expect(
    countOpenLevels<Node>(
      roots as Node[],
      ([size]) => size,
      ([, below]) => below,
    ),
  ).toBe(levels);
});
