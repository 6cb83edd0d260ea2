import type { Employee } from "../../src/contracts/employees";
import type { ErrorCode } from "../../src/contracts/error-catalogue";
import type { Currency } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { Refusal } from "../core/refusal";
import { assign } from "./assignments";
import { createContract } from "./contracts";
import { createEmployee, updateEmployee } from "./employees";
import { folded } from "./import-cells";
import type { Issue, Row } from "./import-check";
import { allowances, type Values } from "./import-columns";
import { setInsurance, setPay, setTaxStatus } from "./pay";
import { createAccount } from "./payment-accounts";
import { changePlan } from "./payment-plans";

const because = { reasonCode: "other", reason: "استيراد من إكسل" };

/** Writes rows as the calls of a file would, one by one. Units that do not exist yet are made once. */
function makeRowWriter(company: Ground, asker: Asker, changesFrom: string) {
  const units = new Map<string, string>();

  function unitId(key: "branch" | "department" | "jobTitle", row: Row): string {
    const { legalEntities, branches, departments, jobTitles, audit } = company;
    const value = String(row.merged[key] ?? "");
    const { peek } = { branch: branches, department: departments, jobTitle: jobTitles }[key];
    if (peek(value)) return value;
    const branchId = key === "department" ? unitId("branch", row) : "";
    const legalEntityId = text(row.merged, "legalEntity") ?? legalEntities.all()[0]?.id ?? "";
    const unit = { nameAr: value, nameEn: null, code: null, archivedAt: null };
    const address = { addressAr: null, addressEn: null, insuranceEmployerNumber: null };
    const add = {
      branch: () =>
        audit("org.branch.created", { by: asker, change: () => branches.add({ ...unit, ...address, legalEntityId }) }),
      department: () =>
        audit("org.department.created", {
          by: asker,
          change: () =>
            departments.add({ ...unit, branchId, parentId: null, headEmployeeId: null, defaultCostCenterId: null }),
        }),
      jobTitle: () => audit("org.jobTitle.created", { by: asker, change: () => jobTitles.add(unit) }),
    };
    const name = `${key} ${branchId} ${folded(value)}`;
    const id = peek(units.get(name))?.id ?? add[key]().id; // one that was made for a refused row is gone again
    units.set(name, id);
    return id;
  }

  const text = (values: Values, key: string) => values[key] as string | undefined;
  const idByCode = (code: string | undefined) =>
    company.employees.find(({ employeeCode, status }) => employeeCode === code && status === "active")?.id;

  /** What the record itself holds, of the columns that changed. */
  function recordFields({ changes, merged }: Row) {
    const custom = Object.entries(changes).flatMap(([key, value]) =>
      key.startsWith("custom.") ? [[key.slice("custom.".length), value]] : [],
    );
    const isRenamed = "firstNameAr" in changes || "familyNameAr" in changes;
    const own = Object.fromEntries(recordKeys.filter((key) => key in changes).map((key) => [key, changes[key]]));
    return {
      ...own,
      ...(isRenamed && { nameAr: [merged.firstNameAr, merged.familyNameAr].filter(Boolean).join(" ") }),
      ...(custom.length && { customFields: Object.fromEntries(custom) }),
    };
  }

  const placeOf = (row: Row) => ({
    branchId: unitId("branch", row),
    departmentId: unitId("department", row),
    jobTitleId: unitId("jobTitle", row),
    managerEmployeeId: idByCode(text(row.merged, "managerCode")) ?? null,
  });

  function writePay({ id }: Employee, { changes, merged }: Row, effectiveFrom: string) {
    const set = (code: string, currency: Currency, amount: string | null) => {
      const payComponentId = company.payComponents.find((component) => component.code === code)?.id ?? "";
      setPay(company, asker, id, { payComponentId, currency, amount, effectiveFrom, ...because });
    };
    const basics = [
      ["USD", "basicSalaryUsd"],
      ["SYP", "basicSalarySyp"],
    ] as const;
    const isPaidIn = (currency: Currency) => [currency, "mixed"].includes(text(merged, "salaryCurrency") ?? "");
    for (const [currency, key] of basics)
      if (key in changes && isPaidIn(currency)) set("basic", currency, text(changes, key) ?? null);
    for (const [currency, key] of basics)
      if ("salaryCurrency" in changes && !isPaidIn(currency) && merged[key] !== undefined) set("basic", currency, null);
    for (const [key, code] of Object.entries(allowances))
      if (key in changes) set(code, merged.allowancesCurrency as Currency, text(changes, key) ?? null);
  }

  function writePayment({ id }: Employee, { merged }: Row, effectiveFrom: string) {
    const method = merged.paymentMethod as "cash" | "bank" | "sham_cash";
    const salary = text(merged, "salaryCurrency") ?? "SYP";
    const currencies: Currency[] = salary === "mixed" ? ["SYP", "USD"] : [salary as Currency];
    const number = text(merged, "bankAccountNumber") ?? "";
    const isIban = /^[A-Z]{2}\d{2}[A-Z0-9]+$/.test(number);
    const lines = currencies.map((currency) => {
      const line = { method, currency, allocation: "remainder" as const };
      if (method === "cash") return line;
      const details =
        method === "bank"
          ? { institutionName: text(merged, "bankName"), [isIban ? "iban" : "accountNumber"]: number }
          : { walletNumber: text(merged, "shamCashWallet") };
      const account = { employeeId: id, kind: method, currency, status: "confirmed" as const, ...details, ...because };
      return { ...line, paymentAccountId: createAccount(company, asker, account).id };
    });
    changePlan(company, asker, id, { effectiveFrom, lines, ...because });
  }

  return (row: Row) => {
    const { changes, merged, groups } = row;
    const isNew = row.employee === null;
    const hireDate = text(merged, "hireDate") ?? "";
    const day = isNew ? hireDate : changesFrom;
    let employee = row.employee;
    const fields = recordFields(row);

    if (!employee)
      employee = createEmployee(company, asker, {
        ...(fields as { gender: "male" }),
        hireDate,
        assignment: placeOf(row),
      });
    else {
      const { id } = employee;
      if (Object.keys(fields).length) updateEmployee(company, asker, id, company.employees.get(id).version, fields);
      if (groups.includes("assignment"))
        assign(company, asker, id, { ...placeOf(row), effectiveFrom: day, ...because });
    }
    const { id, maritalStatus, gender } = employee;
    if (groups.includes("pay")) writePay(employee, row, text(changes, "payEffectiveFrom") ?? day);
    if (groups.includes("taxStatus")) {
      const now = company.taxStatuses.inForce(id, day);
      setTaxStatus(company, asker, id, {
        spouseAllowance: now?.spouseAllowance ?? (maritalStatus === "married" && gender === "male"),
        taxBearer: now?.taxBearer ?? "employee",
        childrenCount: Number(merged.childrenCount),
        effectiveFrom: day,
        ...because,
      });
    }
    if (groups.includes("insurance")) {
      const insured = merged.insuranceStatus === "registered";
      const wage = text(merged, "insuredWage");
      setInsurance(company, asker, id, {
        insured,
        ...(insured && {
          basis: wage ? "partial" : "full",
          insuredWage: wage ? { amount: wage, currency: "SYP" } : null,
          registeredOn: text(merged, "insuranceRegistrationDate"),
        }),
        effectiveFrom: day,
        ...because,
      });
    }
    const isPaidOtherwise = !isNew || merged.paymentMethod !== "cash"; // somebody new gets cash without a plan
    if (groups.includes("payment") && isPaidOtherwise)
      writePayment(employee, row, text(changes, "payEffectiveFrom") ?? day);
    if (changes.contractType)
      createContract(company, asker, id, {
        contractType: changes.contractType as "fixed",
        startDate: day,
        endDate: text(changes, "contractEndDate"),
        probationEndDate: text(changes, "probationEndDate"),
      });
  };
}

const recordKeys = [
  "employeeCode",
  "firstNameAr",
  "fatherNameAr",
  "familyNameAr",
  "motherNameAr",
  "nameEn",
  "gender",
  "nationalId",
  "birthDate",
  "maritalStatus",
  "mobile",
  "email",
  "socialInsuranceNumber",
];

/** Writes all rows, or after a refusal none. Says what was refused. */
export function writeRows(company: Ground, asker: Asker, rows: Row[], changesFrom: string, isTrial: boolean) {
  const { atomically } = company;
  const issues: Issue[] = [];
  const takeBack = new Error();
  const byCode = new Map(rows.filter(({ employee }) => !employee).map((row) => [row.merged.employeeCode, row]));
  const begun = new Set<Row>();
  const write = makeRowWriter(company, asker, changesFrom);

  /** Somebody's manager may stand further down in the same file. */
  function writeAfterManager(row: Row) {
    if (begun.has(row)) return;
    begun.add(row);
    const manager = row.merged.managerCode !== undefined && byCode.get(row.merged.managerCode);
    if (manager) writeAfterManager(manager);
    try {
      atomically(() => write(row));
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      issues.push({ rowNumber: row.rowNumber, severity: "error", params: {}, ...causeOf(error, row) });
    }
  }
  try {
    atomically(() => {
      // Who has a number keeps it; the others get those that are left.
      for (const row of rows) if (row.merged.employeeCode !== undefined) writeAfterManager(row);
      rows.forEach(writeAfterManager);
      if (isTrial || issues.length) throw takeBack;
    });
  } catch (error) {
    if (error !== takeBack) throw error;
  }
  return issues;
}

const columnOfField: Record<string, string> = {
  "assignment.branchId": "branch",
  "assignment.departmentId": "department",
  "assignment.jobTitleId": "jobTitle",
  "assignment.managerEmployeeId": "managerCode",
};
const columnOfCode: { [Code in ErrorCode]?: string } = {
  EMPLOYEE_CODE_TAKEN: "employeeCode",
  EMPLOYEE_NATIONAL_ID_TAKEN: "nationalId",
  ASSIGNMENT_MANAGER_CYCLE: "managerCode",
  LEGAL_ENTITY_CHANGE_MID_MONTH: "branch",
  PAYMENT_PLAN_INVALID: "paymentMethod",
  EMPLOYMENT_CONTRACT_OVERLAP: "contractType",
};

function causeOf({ code, wrong }: Refusal, { changes }: Row): Pick<Issue, "code" | "column"> {
  const [first] = wrong ?? [];
  if (code === "SALARY_BELOW_MINIMUM_WAGE")
    return { code, column: changes.basicSalarySyp ? "basicSalarySyp" : "basicSalaryUsd" };
  if (code !== "VALIDATION_FAILED" || !first) return { code, column: columnOfCode[code] ?? null };
  const field = first.field.replace("customFields.", "custom.");
  return { code: first.issue, column: columnOfField[field] ?? (/^\w+$|^custom\./.test(field) ? field : null) };
}
