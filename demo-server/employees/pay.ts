import type * as v from "valibot";
import { ReasonInput } from "../../src/contracts/body";
import { PayComponent } from "../../src/contracts/pay-components";
import { PayComponentValue, PayHistoryTable, PayProfile } from "../../src/contracts/pay-profile";
import {
  PayHistoryQuery,
  PayProfileQuery,
  SetEmployeeInsurance,
  SetEmployeeTaxStatus,
  SetPayComponentValue,
} from "../../src/contracts/pay-profile-bodies";
import { currencyCodes, pageOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { isInForce } from "../core/dated-rows";
import { money } from "../core/money";
import { PageQuery, takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import { newestFirst } from "./assignments";
import { payLine } from "./file-tables";
import { planInForce } from "./payment-plans";
import { bringUpToDate, changeableEmployee, readableEmployee } from "./records";

type Body<Schema extends v.GenericSchema> = v.InferOutput<Schema>;

/** In pounds a month, and what a dollar counts for. */
const minimumWage = 7500;
const poundsPerDollar = 110;

function changeable(company: Ground, asker: Asker, employeeId: string, effectiveFrom: string) {
  const { hireDate } = changeableEmployee(company, asker, "payProfile.update", employeeId);
  if (effectiveFrom < hireDate) throw wrongField("effectiveFrom", "INVALID_VALUE");
}

function refuseLowWage({ payValues }: Ground, changed: PayComponentValue) {
  const { employeeId, payComponentId, validFrom, amount } = changed;
  const paid = currencyCodes.map((currency) => {
    const other = payValues.inForce(payLine(employeeId, payComponentId, currency), validFrom)?.amount.amount ?? "0";
    const inCurrency = Number(currency === amount.currency ? amount.amount : other);
    return Math.round(inCurrency * 10_000) * (currency === "USD" ? poundsPerDollar : 1); // whole numbers add up exactly
  });
  if (paid.reduce((sum, part) => sum + part, 0) < minimumWage * 10_000)
    throw new Refusal("SALARY_BELOW_MINIMUM_WAGE", [{ field: `minimumWage.${minimumWage}`, issue: "TOO_SMALL" }]);
}

const namesOf = ({ nameAr, nameEn }: PayComponent) => ({ itemNameAr: nameAr, itemNameEn: nameEn });

/** A new amount from a day on, or the end of a component. */
export function setPay(company: Ground, asker: Asker, employeeId: string, body: Body<typeof SetPayComponentValue>) {
  const { payComponents, payValues, audit } = company;
  const { payComponentId, currency, amount, effectiveFrom } = body;
  changeable(company, asker, employeeId, effectiveFrom);
  const component = payComponents.peek(payComponentId);
  const line = payLine(employeeId, payComponentId, currency);
  const before = payValues.inForce(line, effectiveFrom);
  const isOffered = component && !component.archivedAt;
  if (amount === null ? !before : !isOffered) throw wrongField("payComponentId", "INVALID_VALUE");
  const beside = component && namesOf(component);
  const about = { by: asker, body, before, beside, effectiveOn: effectiveFrom };

  if (amount === null)
    return audit("employees.payComponentValue.ended", {
      ...about,
      change: () => {
        const row = payValues.end(line, effectiveFrom);
        bringUpToDate(company, employeeId);
        return row;
      },
    });
  return audit("employees.payComponentValue.changed", {
    ...about,
    change: () => {
      const row = payValues.follow({
        employeeId,
        payComponentId,
        amount: money(amount, currency),
        validFrom: effectiveFrom,
      });
      if (component?.category === "basic") refuseLowWage(company, row);
      bringUpToDate(company, employeeId);
      return row;
    },
  });
}

export function setInsurance(
  company: Ground,
  asker: Asker,
  employeeId: string,
  body: Body<typeof SetEmployeeInsurance>,
) {
  const { insurances, audit } = company;
  const { insured, basis = null, insuredWage, registeredOn = null, effectiveFrom } = body;
  changeable(company, asker, employeeId, effectiveFrom);
  return audit("employees.employeeInsurance.changed", {
    by: asker,
    body,
    before: insurances.inForce(employeeId, effectiveFrom),
    effectiveOn: effectiveFrom,
    change: () =>
      insurances.follow({
        employeeId,
        insured,
        basis,
        insuredWage: insuredWage ? money(insuredWage.amount, insuredWage.currency) : null,
        registeredOn,
        validFrom: effectiveFrom,
      }),
  });
}

export function setTaxStatus(
  company: Ground,
  asker: Asker,
  employeeId: string,
  body: Body<typeof SetEmployeeTaxStatus>,
) {
  const { taxStatuses, audit } = company;
  const { effectiveFrom, spouseAllowance, childrenCount, taxBearer } = body;
  changeable(company, asker, employeeId, effectiveFrom);
  return audit("employees.employeeTaxStatus.changed", {
    by: asker,
    body,
    before: taxStatuses.inForce(employeeId, effectiveFrom),
    effectiveOn: effectiveFrom,
    change: () =>
      taxStatuses.follow({ employeeId, spouseAllowance, childrenCount, taxBearer, validFrom: effectiveFrom }),
  });
}

export function voidPayRow(
  company: Ground,
  asker: Asker,
  kind: "pay-component-values" | "employee-insurances" | "employee-tax-statuses",
  id: string,
  body: Body<typeof ReasonInput>,
) {
  const { payComponents, payValues, insurances, taxStatuses, audit } = company;
  const [table, action] = {
    "pay-component-values": [payValues, "employees.payComponentValue.voided"] as const,
    "employee-insurances": [insurances, "employees.employeeInsurance.voided"] as const,
    "employee-tax-statuses": [taxStatuses, "employees.employeeTaxStatus.voided"] as const,
  }[kind];
  const before = table.get(id);
  changeableEmployee(company, asker, "payProfile.update", before.employeeId);
  const component = "payComponentId" in before && payComponents.peek(before.payComponentId);
  return audit(action, {
    by: asker,
    body,
    before,
    beside: component ? namesOf(component) : undefined,
    change: () => {
      const row = table.void(id, body.reason ?? null);
      bringUpToDate(company, row.employeeId);
      return row;
    },
  });
}

export function payRoutes(route: Route, company: Ground) {
  const { clock, payComponents, payValues, insurances, taxStatuses, paymentPlans } = company;

  route("GET /pay-components", {
    needs: ["payProfile.read", "payComponent.manage", "payrollRun.read", "offer.manage"],
    query: PageQuery,
    answer: pageOf(PayComponent),
    handle: ({ query }) => takePage(payComponents.all(), query),
  });

  route("GET /employees/:id/pay-profile", {
    needs: "payProfile.read",
    query: PayProfileQuery,
    answer: PayProfile,
    handle: ({ asker, params, query: { on = clock.today() } }) => {
      const { id } = readableEmployee(company, asker, params.id, "payProfile.read");
      const components = payValues
        .where((row) => row.employeeId === id && isInForce(row, on))
        .map((row) => {
          const { code, nameAr, nameEn, kind, category } = payComponents.get(row.payComponentId);
          return { ...row, code, nameAr, nameEn, kind, category };
        });
      const [currency, ...others] = new Set(components.map(({ amount }) => amount.currency));
      return {
        employeeId: id,
        on,
        salaryCurrency: others.length ? "mixed" : (currency ?? null),
        components,
        insurance: insurances.inForce(id, on) ?? null,
        taxStatus: taxStatuses.inForce(id, on) ?? null,
        paymentPlan: planInForce(company, id, on),
      };
    },
  });

  route("GET /employees/:id/pay-history", {
    needs: "payProfile.read",
    query: PayHistoryQuery,
    answer: PayHistoryTable,
    handle: ({ asker, params, query: { table } }) => {
      const { id } = readableEmployee(company, asker, params.id, "payProfile.read");
      const own = ({ employeeId }: { employeeId: string }) => employeeId === id;
      if (table === "components") return { table, data: newestFirst(payValues.where(own)) };
      if (table === "insurance") return { table, data: newestFirst(insurances.where(own)) };
      if (table === "taxStatus") return { table, data: newestFirst(taxStatuses.where(own)) };
      return { table, data: newestFirst(paymentPlans.where(own)) };
    },
  });

  route("POST /employees/:id/pay-components", {
    needs: "payProfile.update",
    body: SetPayComponentValue,
    answer: PayComponentValue,
    handle: ({ asker, params, body }) => setPay(company, asker, params.id, body),
  });
  route("POST /employees/:id/insurance", {
    needs: "payProfile.update",
    body: SetEmployeeInsurance,
    handle: ({ asker, params, body }) => void setInsurance(company, asker, params.id, body),
  });
  route("POST /employees/:id/tax-status", {
    needs: "payProfile.update",
    body: SetEmployeeTaxStatus,
    handle: ({ asker, params, body }) => void setTaxStatus(company, asker, params.id, body),
  });

  for (const kind of ["pay-component-values", "employee-insurances", "employee-tax-statuses"] as const)
    route(`POST /${kind}/:id/void`, {
      needs: "payProfile.update",
      body: ReasonInput,
      handle: ({ asker, params, body }) => void voidPayRow(company, asker, kind, params.id, body),
    });
}
