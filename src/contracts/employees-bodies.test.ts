import * as v from "valibot";
import { expect, test } from "vitest";
import { timelineKindOf } from "./activity";
import { CreateAssignment } from "./assignments-bodies";
import { ChangeDependant, CreateDependant } from "./dependants-bodies";
import { EmployeeCreateInput, EmployeeListQuery, EmployeeUpdateInput } from "./employees-bodies";
import { failures } from "./failures";
import { SetEmployeeInsurance, SetEmployeeTaxStatus, SetPayComponentValue } from "./pay-profile-bodies";

const id = "00000000-0000-0000-0000-000000000000";
const from = { effectiveFrom: "2026-03-01" };
const assignment = { branchId: id, departmentId: id, jobTitleId: id };
const employee = { nameEn: "Rana", gender: "female", hireDate: "2026-03-01", assignment };
const wage = { amount: "150000", currency: "SYP" };
const insured = { ...from, insured: true };
const tax = { ...from, spouseAllowance: true, taxBearer: "employee" };
const component = { ...from, payComponentId: id, currency: "USD" };

test.each([
  [EmployeeCreateInput, employee, []],
  [EmployeeCreateInput, { ...employee, nameEn: null }, ["nameAr REQUIRED"]],
  [
    EmployeeCreateInput,
    { ...employee, assignment: { ...assignment, branchId: undefined } },
    ["assignment.branchId REQUIRED"],
  ],
  [EmployeeUpdateInput, {}, ["REQUIRED"]],
  [EmployeeUpdateInput, { reason: "Asked for it" }, ["REQUIRED"]],
  [EmployeeUpdateInput, { mobile: null }, []],
  [EmployeeUpdateInput, { mobile: "+9639440" }, []],
  [
    EmployeeUpdateInput,
    { mobile: "0944000000", nationality: "sy" },
    ["nationality INVALID_FORMAT", "mobile INVALID_FORMAT"],
  ],
  [EmployeeUpdateInput, { employeeCode: null }, ["employeeCode INVALID_VALUE"]],
  [EmployeeUpdateInput, { customFields: { shoeSize2: null, ok: ["a"] } }, []],
  [EmployeeUpdateInput, { customFields: { Size: "40" } }, ["customFields.Size INVALID_FORMAT"]],
  [EmployeeUpdateInput, { customFields: { size: 40 } }, ["customFields.size INVALID_VALUE"]],
  [CreateAssignment, assignment, ["effectiveFrom REQUIRED"]],
  [CreateDependant, { relation: "child" }, ["nameAr REQUIRED"]],
  [ChangeDependant, { isWorking: null }, []],
  [SetPayComponentValue, { ...component, amount: null }, []],
  [SetPayComponentValue, { ...component, amount: "0.5" }, []],
  [SetPayComponentValue, { ...component, amount: "0.00" }, ["amount TOO_SMALL"]],
  [SetPayComponentValue, component, ["amount REQUIRED"]],
  [SetEmployeeInsurance, { ...from, insured: false, registeredOn: null }, []],
  [SetEmployeeInsurance, { ...from, insured: false, basis: "full" }, ["basis INVALID_VALUE"]],
  [SetEmployeeInsurance, { ...from, insured: false, insuredWage: wage }, ["insuredWage INVALID_VALUE"]],
  [SetEmployeeInsurance, { ...from, insured: false, registeredOn: "2026-03-01" }, ["registeredOn INVALID_VALUE"]],
  [SetEmployeeInsurance, insured, ["basis REQUIRED"]],
  [SetEmployeeInsurance, { ...insured, basis: "full" }, []],
  [SetEmployeeInsurance, { ...insured, basis: "full", insuredWage: wage }, ["insuredWage INVALID_VALUE"]],
  [SetEmployeeInsurance, { ...insured, basis: "partial" }, ["insuredWage REQUIRED"]],
  [SetEmployeeInsurance, { ...insured, basis: "partial", insuredWage: wage }, []],
  [
    SetEmployeeInsurance,
    { ...insured, basis: "partial", insuredWage: { amount: "-1", currency: "USD" } },
    ["insuredWage.amount TOO_SMALL", "insuredWage.currency INVALID_VALUE"],
  ],
  [SetEmployeeTaxStatus, { ...tax, childrenCount: 20 }, []],
  [SetEmployeeTaxStatus, { ...tax, childrenCount: 21 }, ["childrenCount TOO_BIG"]],
])("%#: a body is refused at the right field", (schema: v.GenericSchema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

test("the directory's filters", () => {
  expect(v.parse(EmployeeListQuery, { status: "active,archived", sort: "-hireDate" })).toEqual({
    limit: 25,
    status: ["active", "archived"],
    sort: [{ field: "hireDate", direction: "desc" }],
  });
  expect(failures(EmployeeListQuery, { status: "active,gone" })).toEqual(["status.1 INVALID_VALUE"]);
});

test.each([
  [{ action: "employees.payComponentValue.voided" }, "correction"],
  [{ action: "employees.employee.updated" }, undefined],
  [{ action: "constructor" }, undefined],
  [{ action: "employees.employee.updated", kind: "hire" } as const, "hire"],
])("the kind of %o", (entry, kind) => {
  expect(timelineKindOf(entry)).toBe(kind);
});
