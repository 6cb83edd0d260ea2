import type * as v from "valibot";
import { ReasonInput } from "../../src/contracts/body";
import { Employee } from "../../src/contracts/employees";
import {
  ArchiveEmployee,
  CorrectHireDate,
  EmployeeCreateInput,
  EmployeeListQuery,
  EmployeeUpdateInput,
} from "../../src/contracts/employees-bodies";
import type { Permission } from "../../src/contracts/permissions";
import { pageOf, stored } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { addDays } from "../core/clock";
import { takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import type { Stored } from "../core/table";
import { checkPlace } from "./assignments";
import { changedCustomFields, demandCustomFields } from "./custom-fields";
import type { FileRows } from "./file-tables";
import { latin } from "./import-cells";
import { bringUpToDate, changeableEmployee, demandName, employeeFor, readableEmployee } from "./records";

type Body<Schema extends v.GenericSchema> = v.InferOutput<Schema>;

const fields = Object.keys(Employee.entries).filter((name) => !(name in stored));
const blank = Object.fromEntries(fields.map((name) => [name, null])) as Record<
  Exclude<keyof Employee, keyof Stored>,
  null
>;

type Unique = { employeeCode?: string; nationalId?: string | null };

function refuseTaken({ employees }: Ground, { employeeCode, nationalId }: Unique, own?: string) {
  const others = employees.where(({ id }) => id !== own);
  if (employeeCode && others.some((other) => other.employeeCode === employeeCode))
    throw new Refusal("EMPLOYEE_CODE_TAKEN");
  if (nationalId && others.some((other) => other.status === "active" && other.nationalId === nationalId))
    throw new Refusal("EMPLOYEE_NATIONAL_ID_TAKEN");
}

const nextCode = ({ employees }: Ground) =>
  String(1 + employees.all().reduce((last, { employeeCode }) => Math.max(last, Number(employeeCode) || 0), 1000));

export function createEmployee(company: Ground, asker: Asker, body: Body<typeof EmployeeCreateInput>) {
  const { employees, assignments, audit } = company;
  const { assignment, customFields, employeeCode = nextCode(company), ...details } = body;
  const { hireDate, rehireOfEmployeeId: earlier } = details;
  checkPlace(company, assignment, "assignment.");
  refuseTaken(company, { employeeCode, nationalId: details.nationalId });
  if (earlier && employees.peek(earlier)?.status !== "archived")
    throw wrongField("rehireOfEmployeeId", "INVALID_VALUE");
  const values = changedCustomFields(company, {}, customFields);

  return audit("employees.employee.created", {
    by: asker,
    effectiveOn: hireDate,
    change: () => {
      const { id } = employees.add({
        ...blank,
        status: "active",
        employmentState: "active",
        basicSalary: [],
        ...details,
        employeeCode,
        customFields: values,
      });
      const place = { managerEmployeeId: null, locationId: null, costCenterId: null, ...assignment };
      assignments.follow({ ...place, employeeId: id, validFrom: hireDate });
      const employee = bringUpToDate(company, id);
      asker.demand("employee.create", id); // only now do they stand in a branch or a team
      return employee;
    },
  });
}

export function updateEmployee(
  company: Ground,
  asker: Asker,
  id: string,
  version: number,
  { customFields, ...changes }: Body<typeof EmployeeUpdateInput>,
) {
  const { employees, files, audit } = company;
  changeableEmployee(company, asker, "employee.update", id);
  const before = employees.expect(id, version);
  refuseTaken(company, changes, id);
  demandName({ ...before, ...changes });
  const values = changedCustomFields(company, before.customFields, customFields);
  return audit("employees.employee.updated", {
    by: asker,
    before,
    change: () => {
      if (changes.photoFileId) files.attach([changes.photoFileId], "employee_photo", id, asker.user.id);
      return employees.set(id, { ...changes, customFields: values });
    },
  });
}

/** The dated rows of a file that still hold on a day, or begin later. */
const rowsFrom = ({ datedFile }: Ground, employeeId: string, day: string): FileRows[] =>
  Object.entries(datedFile).map(([name, table]) => ({
    name,
    table,
    rows: table.where((row) => row.employeeId === employeeId && !row.voidedAt && (!row.validTo || row.validTo > day)),
  }));
/** As the history tells it: `{ assignment: [ids] }`. */
const idsByTable = (found: FileRows[]) =>
  Object.fromEntries(found.map(({ name, rows }) => [name, rows.map(({ id }) => id)]));

export function archiveEmployee(
  company: Ground,
  asker: Asker,
  id: string,
  version: number,
  body: Body<typeof ArchiveEmployee>,
) {
  const { clock, employees, users, audit, closedFiles } = company;
  const { endDate } = body;
  const { hireDate } = changeableEmployee(company, asker, "employee.archive", id);
  const before = employees.expect(id, version);
  if (endDate < hireDate) throw wrongField("endDate", "INVALID_VALUE");
  const dayAfter = addDays(endDate, 1);
  const open = rowsFrom(company, id, dayAfter);
  return audit("employees.employee.archived", {
    by: asker,
    body,
    before,
    effectiveOn: endDate,
    beside: { closed: idsByTable(open) },
    change: () => {
      // What would have begun later never begins.
      for (const { table, rows } of open)
        for (const row of rows)
          table.setPeriod(row.id, row.validFrom < dayAfter ? { validTo: dayAfter } : { voidedAt: clock.now() });
      closedFiles.set(id, open);
      for (const user of users.where(({ employeeId, status }) => employeeId === id && status === "active"))
        audit("auth.user.disabled", {
          by: asker,
          before: user,
          change: () => users.set(user.id, { status: "disabled" }),
        });
      employees.set(id, { endDate, status: "archived", archivedAt: clock.now() });
      return bringUpToDate(company, id);
    },
  });
}

export function restoreEmployee(
  company: Ground,
  asker: Asker,
  id: string,
  version: number,
  body: Body<typeof ReasonInput>,
) {
  const { employees, audit, closedFiles } = company;
  const { status, nationalId } = readableEmployee(company, asker, id);
  asker.demand("employee.archive", id);
  const before = employees.expect(id, version);
  if (status !== "archived") throw new Refusal("CONFLICT");
  refuseTaken(company, { nationalId }, id);
  const closed = closedFiles.get(id) ?? [];
  return audit("employees.employee.restored", {
    by: asker,
    body,
    before,
    beside: { reopened: idsByTable(closed) },
    change: () => {
      for (const { table, rows } of closed)
        for (const { id, validTo } of rows) table.setPeriod(id, { validTo, voidedAt: null });
      employees.set(id, { endDate: null, status: "active", archivedAt: null });
      return bringUpToDate(company, id);
    },
  });
}

export function correctHireDate(
  company: Ground,
  asker: Asker,
  id: string,
  version: number,
  body: Body<typeof CorrectHireDate>,
) {
  const { employees, audit } = company;
  const { hireDate } = body;
  changeableEmployee(company, asker, "employee.update", id);
  const before = employees.expect(id, version);
  const found = rowsFrom(company, id, "");
  // A row that began later than the old day cannot lie before the new one.
  if (found.some(({ rows }) => rows.some(({ validFrom }) => validFrom !== before.hireDate && validFrom < hireDate)))
    throw new Refusal("EFFECTIVE_DATE_CONFLICT");
  const moved = found.map((each) => ({
    ...each,
    rows: each.rows.filter(({ validFrom }) => validFrom === before.hireDate),
  }));
  return audit("employees.employee.hireDateCorrected", {
    by: asker,
    body,
    before,
    effectiveOn: hireDate,
    beside: { moved: idsByTable(moved) },
    change: () => {
      for (const { table, rows } of moved) for (const row of rows) table.setPeriod(row.id, { validFrom: hireDate });
      employees.set(id, { hireDate });
      return bringUpToDate(company, id);
    },
  });
}

/** A name or code as it is searched: the same in every spelling that people use. */
const searchForm = (text: string) =>
  latin(text.toLowerCase()).replace(/[أإآ]/g, "ا").replace(/ة/g, "ه").replace(/ى/g, "ي").replace(/عبد /g, "عبد");
const collator = new Intl.Collator("ar");

export function employeeRoutes(route: Route, company: Ground) {
  const { employees, files } = company;

  // The org chart shows everybody's face.
  files.letRead("employee_photo", (asker, { attachedTo }) => attachedTo !== null && asker.has("orgChart.read"));

  route("GET /employees", {
    needs: "employee.read",
    query: EmployeeListQuery,
    answer: pageOf(Employee),
    handle: ({ asker, query: { limit, cursor, sort, q, nationalId, status, employmentState, ...same } }) => {
      const words = searchForm(q ?? "").split(/\s+/);
      const found = employees.where((employee) => {
        if (status && !status.includes(employee.status)) return false;
        if (employmentState && !employmentState.includes(employee.employmentState)) return false;
        for (const [field, value] of Object.entries(same))
          if (value !== undefined && employee[field as keyof Employee] !== value) return false;
        const text = searchForm(`${employee.nameAr ?? ""} ${employee.nameEn ?? ""} ${employee.employeeCode}`);
        if (!words.every((word) => text.includes(word)) || !asker.may("employee.read", employee.id)) return false;
        // Who may not read a number may not try it out either.
        return !nationalId || (employee.nationalId === nationalId && asker.may("employee.read.identity", employee.id));
      });
      const salaryOf = ({ id, basicSalary }: Employee) =>
        (asker.may("payProfile.read", id) && basicSalary?.[0]?.amount) || "";
      const keysOf = (employee: Employee) =>
        sort.map(({ field }) =>
          field === "basicSalary" ? salaryOf(employee).padStart(20) : (employee[field] ?? "\uffff"),
        );
      const keys = new Map(found.map((employee) => [employee, keysOf(employee)]));
      found.sort((one, other) => {
        const differences = sort.map(({ direction }, index) => {
          const difference = collator.compare(keys.get(one)?.[index] ?? "", keys.get(other)?.[index] ?? "");
          return direction === "asc" ? difference : -difference;
        });
        return differences.find((difference) => difference !== 0) ?? 0;
      });
      const { data, nextCursor } = takePage(found, { limit, cursor });
      return { data: data.map((employee) => employeeFor(company, asker, employee)), nextCursor };
    },
  });

  route("GET /employees/:id", {
    needs: "employee.read",
    answer: Employee,
    handle: ({ asker, params }) => employeeFor(company, asker, readableEmployee(company, asker, params.id)),
  });

  route("POST /employees", {
    needs: "employee.create",
    body: EmployeeCreateInput,
    answer: Employee,
    handle: ({ asker, body }) => {
      demandCustomFields(company, body.customFields);
      return employeeFor(company, asker, createEmployee(company, asker, body));
    },
  });

  const change = <Schema extends v.GenericSchema>(
    call: "PATCH /employees/:id" | `POST /employees/:id/${string}`,
    needs: Permission,
    body: Schema,
    act: (company: Ground, asker: Asker, id: string, version: number, body: Body<Schema>) => Employee,
  ) =>
    route(call, {
      needs,
      body: body as v.GenericSchema<unknown, Body<Schema>>,
      answer: Employee,
      handle: ({ asker, params, body, ifMatch }) =>
        employeeFor(company, asker, act(company, asker, (params as { id: string }).id, ifMatch, body)),
    });
  change("PATCH /employees/:id", "employee.update", EmployeeUpdateInput, updateEmployee);
  change("POST /employees/:id/archive", "employee.archive", ArchiveEmployee, archiveEmployee);
  change("POST /employees/:id/restore", "employee.archive", ReasonInput, restoreEmployee);
  change("POST /employees/:id/hire-date", "employee.update", CorrectHireDate, correctHireDate);
}
