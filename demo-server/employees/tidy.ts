import type * as v from "valibot";
import type { Employee } from "../../src/contracts/employees";
import { TidyDismissal, type TidyItem, TidyItemList, type TidyRuleKey } from "../../src/contracts/tidy";
import { DismissTidyItem } from "../../src/contracts/tidy-bodies";
import { tidyRules } from "../../src/contracts/tidy-rules";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import { paperChecks } from "./paper-findings";
import { changeableEmployee, readableEmployee } from "./records";

export type Finding = {
  entityType?: string;
  entityId?: string;
  params?: TidyItem["params"];
  /** What the finding is about now: when it changes, an item that was set aside is back. */
  state?: string;
};

export type Checks = { [Rule in TidyRuleKey]?: (company: Ground, employee: Employee) => Finding[] };

/** What is looked for in the file of somebody who works here. */
const checks: Checks = {
  "employee.insuranceUndecided": ({ insurances }, { id, hireDate }) =>
    insurances.find((row) => row.employeeId === id && !row.voidedAt) ? [] : [{ state: hireDate }],
  "employee.payProfileMissing": (_, { basicSalary, hireDate }) => (basicSalary?.length ? [] : [{ state: hireDate }]),
  "employee.requiredCustomFieldMissing": ({ customFields }, employee) => {
    const missing = customFields.where(
      ({ key, required, archivedAt }) => required && !archivedAt && employee.customFields[key] === undefined,
    );
    return missing.length ? [{ state: missing.map(({ key }) => key).join() }] : [];
  },
  ...paperChecks,
};

/** The findings that this reader is shown. */
export function tidyItems(company: Ground, asker: Asker, employee: Employee): TidyItem[] {
  if (employee.status === "archived") return [];
  const set = company.tidyDismissals.where((row) => row.employeeId === employee.id && !row.restoredAt);
  return Object.entries(checks).flatMap(([key, check]) => {
    const ruleKey = key as TidyRuleKey;
    const { permission, payrollFull, severity } = tidyRules[ruleKey];
    if (!asker.may(permission, employee.id)) return [];
    if (payrollFull && asker.payrollVisibility(permission) !== "full") return [];
    return check(company, employee).map(
      ({ entityType = "employee", entityId = employee.id, params = {}, state = "" }): TidyItem => {
        const fingerprint = `${entityId}:${state}`;
        const dismissal = set.find((row) => row.ruleKey === ruleKey && row.fingerprint === fingerprint);
        return {
          ruleKey,
          employeeId: employee.id,
          entityType,
          entityId,
          fingerprint,
          params,
          severity,
          dismissed: Boolean(dismissal),
          dismissal: dismissal ? { id: dismissal.id, version: dismissal.version } : null,
        };
      },
    );
  });
}

export function dismissTidyItem(company: Ground, asker: Asker, body: v.InferOutput<typeof DismissTidyItem>) {
  const { ruleKey, employeeId, fingerprint, reasonCode = null, reason = null } = body;
  const employee = changeableEmployee(company, asker, "employee.update", employeeId);
  const item = tidyItems(company, asker, employee).find(
    (each) => each.ruleKey === ruleKey && each.fingerprint === fingerprint,
  );
  if (!item) throw new Refusal("NOT_FOUND");
  if (item.dismissed) throw new Refusal("CONFLICT");
  return company.audit("employees.tidyItem.dismissed", {
    by: asker,
    body,
    entityType: "tidyDismissal",
    change: () =>
      company.tidyDismissals.add({ ruleKey, employeeId, fingerprint, reasonCode, reason, restoredAt: null }),
  });
}

export function tidyRoutes(route: Route, company: Ground) {
  const { clock, tidyDismissals, audit } = company;

  route("GET /employees/:id/tidy", {
    needs: "employee.read",
    answer: TidyItemList,
    handle: ({ asker, params }) => ({ data: tidyItems(company, asker, readableEmployee(company, asker, params.id)) }),
  });

  route("POST /tidy-dismissals", {
    needs: "employee.update",
    body: DismissTidyItem,
    answer: TidyDismissal,
    handle: ({ asker, body }) => dismissTidyItem(company, asker, body),
  });

  route("POST /tidy-dismissals/:id/restore", {
    needs: "employee.update",
    answer: TidyDismissal,
    handle: ({ asker, params, ifMatch }) => {
      const before = tidyDismissals.expect(params.id, ifMatch);
      changeableEmployee(company, asker, "employee.update", before.employeeId);
      if (before.restoredAt) throw new Refusal("CONFLICT");
      return audit("employees.tidyItem.restored", {
        by: asker,
        before,
        entityType: "tidyDismissal",
        change: () => tidyDismissals.set(before.id, { restoredAt: clock.now() }),
      });
    },
  });
}
