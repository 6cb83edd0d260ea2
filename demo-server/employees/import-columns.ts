import type { CustomField } from "../../src/contracts/custom-fields";
import type { importChangedGroups } from "../../src/contracts/employee-import";
import type { Employee } from "../../src/contracts/employees";
import { employeeImportColumns, importCellValues, importLists } from "../../src/contracts/import-columns";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { protectedGroups } from "../core/protected-groups";
import type { Language } from "../core/server";
import { type Choice, folded, type SheetColumn, type Value } from "./import-cells";
import { columnHelp, needTexts } from "./import-texts";
import type { Cell, TemplateColumn } from "./import-workbook";
import { planInForce } from "./payment-plans";

export type Group = (typeof importChangedGroups)[number];
export type Column = SheetColumn & { group: Group };
/** By column. What is not on file is absent. */
export type Values = { [Key in string]?: Value };

export const unitTables = {
  branch: "branches",
  department: "departments",
  jobTitle: "jobTitles",
  legalEntity: "legalEntities",
} as const;
export type UnitKey = keyof typeof unitTables;
const isUnit = (key: string): key is UnitKey => Object.hasOwn(unitTables, key);

export const allowances = {
  transportAllowance: "transport",
  housingAllowance: "housing",
  foodAllowance: "food",
  phoneAllowance: "phone",
} as const;
export type AllowanceKey = keyof typeof allowances;

const groups: Record<Exclude<Group, "customFields">, string[]> = {
  name: ["firstNameAr", "fatherNameAr", "familyNameAr", "nameEn"],
  personal: ["employeeCode", "gender", "maritalStatus", "hireDate"],
  identity: ["motherNameAr", "nationalId", "birthDate", "socialInsuranceNumber"],
  contact: ["mobile", "email"],
  assignment: ["legalEntity", "branch", "department", "jobTitle", "managerCode"],
  pay: [
    "salaryCurrency",
    "basicSalarySyp",
    "basicSalaryUsd",
    "allowancesCurrency",
    ...Object.keys(allowances),
    "payEffectiveFrom",
  ],
  insurance: ["insuranceStatus", "insuranceRegistrationDate", "insuredWage"],
  taxStatus: ["childrenCount"],
  payment: ["paymentMethod", "bankName", "bankAccountNumber", "shamCashWallet"],
  contract: ["contractType", "contractEndDate", "probationEndDate"],
};
const groupOf = (key: string) =>
  (Object.keys(groups) as (keyof typeof groups)[]).find((group) => groups[group].includes(key)) ?? "personal";

const yesOrNo: Choice[] = [
  { value: "true", ar: "نعم", en: "Yes", spellings: ["1"] },
  { value: "false", ar: "لا", en: "No", spellings: ["0"] },
];
const choicesOf = ({ type, options }: CustomField): Choice[] =>
  type === "boolean"
    ? yesOrNo
    : (options ?? []).map(({ value, labelAr, labelEn }) => ({
        value,
        ar: labelAr ?? labelEn ?? value,
        en: labelEn ?? labelAr ?? value,
        spellings: [],
      }));

/** The columns of the sheet for this reader: what they may not read of people is not asked of them either. */
export function columnsFor({ customFields, legalEntities }: Ground, asker: Asker): Column[] {
  const hasEntities = legalEntities.where(({ archivedAt }) => !archivedAt).length > 1;
  const mayRead = (group: keyof typeof protectedGroups | null | undefined) =>
    !group || asker.has(protectedGroups[group].permission);
  const fixed = employeeImportColumns
    .filter(({ group, multiEntityOnly }) => mayRead(group) && (hasEntities || !multiEntityOnly))
    .map(({ list, group, ...column }) => ({
      ...column,
      group: groupOf(column.key),
      choices: (list ? importLists[list] : []).map((value) => ({ value, ...importCellValues[value] })),
    }));
  const own = customFields
    .where(({ archivedAt, fieldGroup }) => !archivedAt && mayRead(fieldGroup))
    .map((field) => ({
      key: `custom.${field.key}`,
      ar: field.labelAr ?? field.labelEn ?? field.key,
      en: field.labelEn ?? field.labelAr ?? field.key,
      required: "optional" as const,
      type: field.type,
      group: "customFields" as const,
      choices: choicesOf(field),
    }));
  return [...fixed, ...own];
}

/** A header in either language, however its star and spaces stand. */
export const columnNamed = (columns: Column[], header: string) => {
  const name = folded(header.replace("*", ""));
  return columns.find(({ key, ar, en }) => [ar, en, key].some((own) => folded(own) === name));
};

/** What is on file of somebody now. */
export function valuesOf(company: Ground, employee: Employee): Values {
  const { clock, employees, payValues, payComponents, insurances, taxStatuses, employmentContracts, paymentAccounts } =
    company;
  const { id } = employee;
  const today = clock.today();
  const day = employee.hireDate > today ? employee.hireDate : today;
  const paid = payValues.where(
    (row) => row.employeeId === id && !row.voidedAt && row.validFrom <= day && (!row.validTo || row.validTo > day),
  );
  const pay = (code: string, currency?: string) => {
    const component = payComponents.find((each) => each.code === code);
    return paid.find((row) => row.payComponentId === component?.id && (!currency || row.amount.currency === currency))
      ?.amount;
  };
  const [syp, usd] = [pay("basic", "SYP"), pay("basic", "USD")];
  const extras = Object.entries(allowances).map(([key, code]) => [key, pay(code)] as const);
  const insurance = insurances.inForce(id, day);
  const contract = employmentContracts.find(
    ({ employeeId, voidedAt, startDate, endDate }) =>
      employeeId === id && !voidedAt && startDate <= day && (!endDate || endDate >= day),
  );
  const { lines } = planInForce(company, id, day);
  const account = paymentAccounts.peek(lines.find(({ paymentAccountId }) => paymentAccountId)?.paymentAccountId);

  const found: { [Key in string]?: Value | null } = {
    ...(employee as unknown as Values),
    childrenCount: taxStatuses.inForce(id, day)?.childrenCount,
    legalEntity: employee.legalEntityId,
    branch: employee.branchId,
    department: employee.departmentId,
    jobTitle: employee.jobTitleId,
    managerCode: employees.peek(employee.managerEmployeeId)?.employeeCode,
    contractType: contract?.contractType,
    contractEndDate: contract?.endDate,
    probationEndDate: contract?.probationEndDate,
    salaryCurrency: syp && usd ? "mixed" : (syp ?? usd)?.currency,
    basicSalarySyp: syp?.amount,
    basicSalaryUsd: usd?.amount,
    allowancesCurrency: extras.find(([, money]) => money)?.[1]?.currency,
    ...Object.fromEntries(extras.map(([key, money]) => [key, money?.amount])),
    insuranceStatus: insurance && (insurance.insured ? "registered" : "not_registered"),
    insuranceRegistrationDate: insurance?.registeredOn,
    insuredWage: insurance?.insuredWage?.amount,
    paymentMethod: account?.kind ?? "cash",
    bankName: account?.institutionName,
    bankAccountNumber: account?.iban ?? account?.accountNumber,
    shamCashWallet: account?.walletNumber,
    ...Object.fromEntries(Object.entries(employee.customFields).map(([key, value]) => [`custom.${key}`, value])),
  };
  return Object.fromEntries(Object.entries(found).filter(([, value]) => value != null)) as Values;
}

const nameIn = (language: Language, { nameAr, nameEn }: { nameAr: string | null; nameEn: string | null }) =>
  (language === "ar" ? nameAr || nameEn : nameEn || nameAr) ?? "";

/** A value as the sheet writes it. */
export function cellOf(
  company: Ground,
  { key, type, choices }: Column,
  value: Value | undefined,
  language: Language,
): Cell {
  if (value === undefined) return null;
  if (isUnit(key)) {
    const unit = company[unitTables[key]].peek(String(value));
    return unit ? nameIn(language, unit) : null;
  }
  if (choices.length)
    return [value]
      .flat()
      .map((each) => choices.find((choice) => choice.value === String(each))?.[language] ?? String(each))
      .join("، ");
  if (type === "date") return new Date(String(value));
  return type === "amount" ? Number(value) : (value as string | number);
}

/** The columns as an empty sheet shows and explains them. */
export function templateColumns(company: Ground, columns: Column[], language: Language): TemplateColumn[] {
  const current = (key: UnitKey) =>
    company[unitTables[key]].where(({ archivedAt }: { archivedAt: string | null }) => !archivedAt);
  return columns.map((column) => {
    const { key, type, required, choices, asText } = column;
    const help =
      columnHelp[key] ?? columnHelp[type === "select" || type === "boolean" ? "list" : type] ?? columnHelp.text;
    return {
      header: `${column[language]}${required === "always" ? " *" : ""}`,
      isText: asText === true,
      isDate: type === "date",
      choices:
        type === "multi_select"
          ? []
          : isUnit(key)
            ? [...new Set(current(key).map((unit) => nameIn(language, unit)))]
            : choices.map((choice) => choice[language]),
      isClosed: !isUnit(key),
      need: needTexts[required][language],
      help: help?.[language] ?? "",
    };
  });
}
