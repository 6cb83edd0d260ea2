import { type ImportIssue, importLimits } from "../../src/contracts/employee-import";
import type { Employee } from "../../src/contracts/employees";
import type { Ground } from "../company";
import type { Stored, Table } from "../core/table";
import { folded, inNewPounds, isEmpty, Problem, readCell, type Value } from "./import-cells";
import {
  allowances,
  type Column,
  columnNamed,
  type Group,
  type UnitKey,
  unitTables,
  type Values,
  valuesOf,
} from "./import-columns";
import { type Cell, isIssuesHeader } from "./import-workbook";

export type Issue = Omit<ImportIssue, "message">;
/** An employee's row. `changes` is what it says that is not on file yet. */
export type Row = { rowNumber: number; employee: Employee | null; changes: Values; merged: Values; groups: Group[] };
export type Sheet = { rows: Row[]; issues: Issue[] };

const issue = (
  rowNumber: number | null,
  column: string | null,
  problem: Problem,
  severity: Issue["severity"] = "error",
): Issue => ({
  rowNumber,
  column,
  severity,
  code: problem.code,
  params: problem.params,
});

/** Reads the sheet's cells, and says of each what is wrong with it. */
export function checkSheet(company: Ground, columns: Column[], sheet: Cell[][], isInOldPounds: boolean): Sheet {
  const [headers = [], ...lines] = sheet;
  const issues: Issue[] = [];
  const refuse = (problem: Problem) => ({ rows: [], issues: [issue(null, null, problem)] });
  const filled = lines.flatMap((cells, index) =>
    cells.some((cell) => !isEmpty(cell)) ? [{ cells, rowNumber: index + 2 }] : [],
  );
  if (headers.length > importLimits.columns)
    return refuse(new Problem("TOO_MANY_COLUMNS", { max: importLimits.columns }));
  if (filled.length > importLimits.dataRows)
    return refuse(new Problem("TOO_MANY_ROWS", { max: importLimits.dataRows }));
  if (!filled.length) return refuse(new Problem("NO_ROWS"));

  const places = new Map<Column, number>();
  for (const [place, header] of headers.entries()) {
    const text = String(header ?? "").trim();
    const column = columnNamed(columns, text);
    if (column && places.has(column)) issues.push(issue(null, column.key, new Problem("COLUMN_TWICE")));
    else if (column) places.set(column, place);
    else if (text && !isIssuesHeader(text))
      issues.push(issue(null, null, new Problem("COLUMN_UNKNOWN", { header: text }), "warning"));
  }
  const missing = columns.filter((column) => column.required === "always" && !places.has(column));
  for (const { key } of missing) issues.push(issue(null, key, new Problem("COLUMN_MISSING")));

  const reader = makeRowReader(company, places, isInOldPounds);
  const rows = filled.flatMap(({ cells, rowNumber }) => {
    const { row, problems } = reader(cells, rowNumber);
    issues.push(...problems);
    return row ? [row] : [];
  });
  const isWorking = ({ employeeCode, status }: Employee) => status === "active" && employeeCode;
  const codes = new Set([...rows.map(({ merged }) => merged.employeeCode), ...company.employees.all().map(isWorking)]);
  for (const { rowNumber, changes } of rows)
    if (changes.managerCode !== undefined && !codes.has(changes.managerCode))
      issues.push(issue(rowNumber, "managerCode", new Problem("MANAGER_UNKNOWN")));
  return { rows, issues };
}

function makeRowReader(company: Ground, places: Map<Column, number>, isInOldPounds: boolean) {
  const { clock, employees, branches, legalEntities } = company;
  const hasEntities = legalEntities.where(({ archivedAt }) => !archivedAt).length > 1;
  const today = clock.today();
  const byCode = new Map(employees.all().map((employee) => [employee.employeeCode, employee]));
  const byName = new Map(
    employees.where(({ status }) => status === "active").map((employee) => [folded(employee.nameAr ?? ""), employee]),
  );
  const seen = new Map<string, number>();

  return (cells: Cell[], rowNumber: number): { row: Row | null; problems: Issue[] } => {
    const problems: Issue[] = [];
    const complain: Complain = (column, problem, severity) => {
      // One thing at a time: a cell that cannot be read is not missing as well.
      if (!problems.some((other) => other.column === column))
        problems.push(issue(rowNumber, column, problem, severity));
    };

    const said: Values = {};
    for (const [column, place] of places) {
      const cell = cells[place] ?? null;
      if (isEmpty(cell)) continue;
      const value = readCell(column, cell, today);
      if (value instanceof Problem) complain(column.key, value);
      else said[column.key] = value;
    }
    if (isInOldPounds) changeToNewPounds(said);
    for (const key of ["employeeCode", "nationalId"]) {
      if (said[key] === undefined) continue;
      const name = `${key} ${said[key]}`;
      const row = seen.get(name);
      if (row) complain(key, new Problem("TWICE_IN_FILE", { row }));
      else seen.set(name, rowNumber);
    }

    const employee = byCode.get(String(said.employeeCode)) ?? null;
    if (employee?.status === "archived") complain("employeeCode", new Problem("EMPLOYEE_LEFT"));
    const before = employee ? valuesOf(company, employee) : {};
    resolveUnits(company, said, before);
    if (said.legalEntity && !legalEntities.peek(String(said.legalEntity)))
      complain("legalEntity", new Problem("ENTITY_UNKNOWN"));
    const isNewBranch = said.branch !== undefined && !branches.peek(String(said.branch));
    if (isNewBranch && hasEntities && !said.legalEntity) complain("branch", new Problem("BRANCH_UNKNOWN"));
    for (const key of ["branch", "department", "jobTitle"] as const) {
      const name = String(said[key] ?? "");
      if (!name || company[unitTables[key]].peek(name)) continue;
      if (key === "department" && isNewBranch) continue; // as is all of a new branch
      const unit = `${key} ${key === "department" ? (said.branch ?? before.branch) : ""} ${folded(name)}`;
      if (!seen.has(unit)) complain(key, new Problem("UNIT_NEW", { name }), "warning"); // once for all its people
      seen.set(unit, rowNumber);
    }
    if (employee) keepWhatStays(said, before, complain);
    const merged = { ...before, ...said };

    if (!employee) {
      for (const { key, required } of places.keys())
        if (required === "always" && said[key] === undefined) complain(key, new Problem("REQUIRED"));
      const same = byName.get(folded(`${said.firstNameAr} ${said.familyNameAr}`));
      if (same) complain("firstNameAr", new Problem("SAME_NAME", { code: same.employeeCode }), "warning");
    }
    checkTogether(said, merged, complain);

    const changes = Object.fromEntries(
      Object.entries(said).filter(([key, value]) => JSON.stringify(value) !== JSON.stringify(before[key])),
    ) as Values;
    const groups = [...new Set([...places.keys()].filter(({ key }) => key in changes).map(({ group }) => group))];
    return { row: { rowNumber, employee, changes, merged, groups }, problems };
  };
}

function changeToNewPounds(said: Values) {
  const pounds = [
    "basicSalarySyp",
    "insuredWage",
    ...(said.allowancesCurrency === "SYP" ? Object.keys(allowances) : []),
  ];
  for (const key of pounds) if (typeof said[key] === "string") said[key] = inNewPounds(said[key]);
}

type Unit = Stored & {
  archivedAt: string | null;
  nameAr: string | null;
  nameEn: string | null;
  branchId?: string | null;
  legalEntityId?: string;
};

/** Puts the id of a unit in the place of its name. A name without one will be a new unit. */
function resolveUnits(company: Ground, said: Values, before: Values) {
  const find = (key: UnitKey, fits: (unit: Unit) => boolean = () => true) => {
    const name = folded(String(said[key] ?? ""));
    const found = (company[unitTables[key]] as Pick<Table<Unit>, "find">).find(
      (unit) => !unit.archivedAt && [unit.nameAr, unit.nameEn].some((own) => own && folded(own) === name) && fits(unit),
    );
    if (found) said[key] = found.id;
  };
  find("legalEntity");
  find("branch", ({ legalEntityId }) => !said.legalEntity || legalEntityId === said.legalEntity);
  find("department", ({ branchId }) => !branchId || branchId === (said.branch ?? before.branch));
  find("jobTitle");
}

type Complain = (column: string | null, problem: Problem, severity?: Issue["severity"]) => void;

/** What an import does not change of somebody who is already here. */
function keepWhatStays(said: Values, before: Values, complain: Complain) {
  const contract = ["contractType", "contractEndDate", "probationEndDate"];
  const isChanged = (key: string) => said[key] !== undefined && said[key] !== before[key];
  if (isChanged("hireDate"))
    complain("hireDate", new Problem("HIRE_DATE_KEPT", { date: String(before.hireDate) }), "warning");
  if (before.contractType && contract.some(isChanged))
    complain("contractType", new Problem("CONTRACT_KEPT"), "warning");
  if (isChanged("payEffectiveFrom")) complain("payEffectiveFrom", new Problem("PAY_DAY_ASKED"), "info");
  for (const key of ["hireDate", "payEffectiveFrom", ...(before.contractType ? contract : [])]) delete said[key];
}

/** Which cells need each other. `with` names the cell that asks for it. */
const needed: { key: string; with: string; when: (all: Values) => unknown }[] = [
  { key: "contractEndDate", with: "contractType", when: ({ contractType }) => contractType === "fixed" },
  { key: "salaryCurrency", with: "basicSalarySyp", when: ({ basicSalarySyp }) => basicSalarySyp },
  { key: "salaryCurrency", with: "basicSalaryUsd", when: ({ basicSalaryUsd }) => basicSalaryUsd },
  {
    key: "basicSalarySyp",
    with: "salaryCurrency",
    when: ({ salaryCurrency }) => ["SYP", "mixed"].includes(String(salaryCurrency)),
  },
  {
    key: "basicSalaryUsd",
    with: "salaryCurrency",
    when: ({ salaryCurrency }) => ["USD", "mixed"].includes(String(salaryCurrency)),
  },
  ...Object.keys(allowances).map((key) => ({ key: "allowancesCurrency", with: key, when: (all: Values) => all[key] })),
  { key: "insuranceStatus", with: "insuranceRegistrationDate", when: (all) => all.insuranceRegistrationDate },
  { key: "insuranceStatus", with: "insuredWage", when: ({ insuredWage }) => insuredWage },
  {
    key: "insuredWage",
    with: "insuranceStatus",
    when: ({ insuranceStatus, salaryCurrency }) => insuranceStatus === "registered" && salaryCurrency === "USD",
  },
  { key: "paymentMethod", with: "bankAccountNumber", when: ({ bankAccountNumber }) => bankAccountNumber },
  { key: "paymentMethod", with: "shamCashWallet", when: ({ shamCashWallet }) => shamCashWallet },
  { key: "bankName", with: "paymentMethod", when: ({ paymentMethod }) => paymentMethod === "bank" },
  { key: "bankAccountNumber", with: "paymentMethod", when: ({ paymentMethod }) => paymentMethod === "bank" },
  { key: "shamCashWallet", with: "paymentMethod", when: ({ paymentMethod }) => paymentMethod === "sham_cash" },
];

/** Which cells contradict a choice. */
const excluded: { keys: string[]; by: string; values: Value[] }[] = [
  { keys: ["contractEndDate"], by: "contractType", values: ["indefinite"] },
  { keys: ["basicSalaryUsd"], by: "salaryCurrency", values: ["SYP"] },
  { keys: ["basicSalarySyp"], by: "salaryCurrency", values: ["USD"] },
  { keys: ["insuranceRegistrationDate", "insuredWage"], by: "insuranceStatus", values: ["not_registered"] },
  { keys: ["bankName", "bankAccountNumber"], by: "paymentMethod", values: ["cash", "sham_cash"] },
  { keys: ["shamCashWallet"], by: "paymentMethod", values: ["cash", "bank"] },
];

function checkTogether(said: Values, merged: Values, complain: Complain) {
  for (const { key, with: other, when } of needed)
    if (said[other] !== undefined && when(merged) && merged[key] === undefined)
      complain(key, new Problem("REQUIRED_WITH", { column: other }));
  for (const { keys, by, values } of excluded)
    for (const key of keys)
      if (said[key] !== undefined && values.includes(merged[by] ?? ""))
        complain(key, new Problem("NOT_EXPECTED", { value: String(merged[by]) }));
  for (const key of ["contractEndDate", "probationEndDate", "payEffectiveFrom", "insuranceRegistrationDate"])
    if (said[key] !== undefined && merged.hireDate && said[key] < merged.hireDate)
      complain(key, new Problem("BEFORE_HIRE"));
}
