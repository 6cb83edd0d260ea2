import type { ReactNode } from "react";
import * as v from "valibot";
import { MoneyAmount } from "../../client/kit/values";
import { useFormat } from "../../client/prefs/format";
import { usePrefs } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";
import { currencyCodes, instant, isRealDate, type Money } from "../../contracts/values";
import type { OrgNames } from "../org-data";

/** What a change is called. */
export function useActionLabel() {
  const t = useT();
  return (action: string) =>
    t.or(`employees.activity.actions.${action.replaceAll(".", "_")}`, t("employees.activity.actions.other"));
}

/** Fields whose values are words of the server's, and where those are said in the user's; the first that knows one. */
const wordsOf: { [field: string]: string[] | undefined } = {
  status: ["employees.values.status", "leave.statuses"],
  kind: ["employees.values.kind"],
  category: ["employees.values.category"],
  contractType: ["employees.values.contractType"],
  scope: ["employees.values.scope"],
  gender: ["employees.genders"],
  maritalStatus: ["employees.marital"],
  relation: ["employees.relations"],
  currency: ["employees.currencies"],
  basis: ["employees.pay.bases"],
  taxBearer: ["employees.pay.taxBearers"],
  method: ["employees.methods"],
  allocation: ["employees.payment.allocations"],
  ruleKey: ["employees.tidy.rules"],
  conditionAtIssue: ["custody.conditions"],
  conditionAtReturn: ["custody.conditions"],
  acknowledgedVia: ["custody.via"],
  settlement: ["custody.settle.kinds"],
};

/** Records whose status has a list of its own. */
const statusesOf: { [entityType: string]: string[] | undefined } = {
  request: ["requests.status"],
  leaveRequest: ["leave.statuses"],
};

/** The dated rows that a change has moved along, by the name of their table. */
const movesRows = ["closed", "voided", "reopened", "moved"];

export const isNothing = (value: unknown) => value === undefined || value === null || value === "";

export function isMoney(value: unknown): value is Money {
  const { amount, currency } = Object(value);
  return typeof amount === "string" && currencyCodes.includes(currency);
}

/** Words a value of the history by the name of its field. Null is for what says nothing to a person, such as an id. */
export function useAuditValueFormatter(names: OrgNames) {
  const t = useT();
  const { language } = usePrefs().prefs;
  const { date, moment, number } = useFormat();
  const nameOf: { [field: string]: OrgNames["person"] | undefined } = {
    legalEntityId: names.legalEntity,
    branchId: names.branch,
    departmentId: names.department,
    parentId: names.department,
    jobTitleId: names.jobTitle,
    managerEmployeeId: names.person,
    headEmployeeId: names.person,
  };
  const tablesIn = (rows: object) => {
    const tables = Object.entries(rows)
      .filter(([, ids]) => !Array.isArray(ids) || ids.length > 0)
      .map(([table]) => t.or(`employees.activity.tables.${table}`, ""))
      .filter(Boolean);
    return new Intl.ListFormat(language, { type: "conjunction" }).format(tables) || null;
  };

  return (field: string, value: unknown, entityType = ""): ReactNode => {
    if (/Ids?$/.test(field) && field !== "nationalId") {
      const name = nameOf[field];
      if (!name) return null;
      return isNothing(value) ? t("employees.empty") : typeof value === "string" ? name(value) : null;
    }
    if (movesRows.includes(field)) return value && typeof value === "object" ? tablesIn(value) : null;
    if (field === "validTo" && value === null) return null;
    if (isNothing(value)) return t("employees.empty");
    if (isMoney(value)) return <MoneyAmount value={value} />;
    if (typeof value === "boolean") return t(value ? "employees.yes" : "employees.no");
    if (typeof value === "number") return number(value);
    const changed = t("employees.activity.changed");
    if (typeof value !== "string" || value === "changed") return changed;
    if (value === "set") return t("employees.activity.set");
    const words = (field === "status" && statusesOf[entityType]) || wordsOf[field];
    if (words) return words.reduceRight((word, group) => t.or(`${group}.${value}`, word), changed);
    // A title may look like a date and be none.
    if (isRealDate(value)) return date(value);
    return v.is(instant, value) ? moment(value) : value;
  };
}
