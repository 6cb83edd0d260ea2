import { ReasonInput } from "../../src/contracts/body";
import { MissionAllowancePolicy } from "../../src/contracts/mission-allowance-policies";
import { CreateMissionAllowancePolicy } from "../../src/contracts/mission-allowance-policies-bodies";
import { PayFormula } from "../../src/contracts/pay-formulas";
import { CreatePayFormula } from "../../src/contracts/pay-formulas-bodies";
import { listOf } from "../../src/contracts/values";
import type { Company } from "../company";
import { money } from "../core/money";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import { formulaNames, formulaValue } from "./formula";

/** What a day of a mission pays, and the pay components that are worked out by a formula. */
export function policyRoutes(route: Route, company: Company) {
  const { audit, employees, missionPolicies, payComponents, payFormulas } = company;

  route("GET /mission-allowance-policies", {
    needs: ["missionPolicy.manage", "payrollRun.read"],
    answer: listOf(MissionAllowancePolicy),
    handle: () => ({ data: missionPolicies.where(({ voidedAt }) => !voidedAt).reverse() }),
  });

  route("POST /mission-allowance-policies", {
    needs: "missionPolicy.manage",
    body: CreateMissionAllowancePolicy,
    answer: MissionAllowancePolicy,
    handle: ({ asker, body }) => {
      const { category, dailyAmount, partialDayRate = "0.5", taxable = false, validFrom } = body;
      const fields = {
        category,
        dailyAmount: money(dailyAmount.amount, dailyAmount.currency),
        partialDayRate,
        taxable,
        validFrom,
        createdBy: asker.user.id,
      };
      return audit("payroll.missionAllowancePolicy.changed", {
        by: asker,
        body,
        before: missionPolicies.inForce(category, validFrom),
        effectiveOn: validFrom,
        change: () => missionPolicies.follow(fields),
      });
    },
  });

  route("POST /mission-allowance-policies/:id/void", {
    needs: "missionPolicy.manage",
    body: ReasonInput,
    answer: MissionAllowancePolicy,
    handle: ({ asker, params, body }) => {
      const before = missionPolicies.get(params.id);
      const change = () => missionPolicies.void(before.id, body.reason ?? null);
      return audit("payroll.missionAllowancePolicy.voided", { by: asker, body, before, change });
    },
  });

  route("GET /employees/:employeeId/pay-component-formulas", {
    needs: "payComponent.manage",
    answer: listOf(PayFormula),
    handle: ({ params }) => ({
      data: payFormulas.of(employees.get(params.employeeId).id).filter((one) => !one.voidedAt),
    }),
  });

  route("POST /employees/:employeeId/pay-component-formulas", {
    needs: "payComponent.manage",
    body: CreatePayFormula,
    answer: PayFormula,
    handle: ({ asker, params, body }) => {
      const { payComponentId, formula, currency, validFrom } = body;
      const employeeId = employees.get(params.employeeId).id;
      const { inDayRateBase, prorate } = payComponents.get(payComponentId);
      if (inDayRateBase || prorate) throw wrongField("payComponentId", "INVALID_VALUE");
      if (formulaValue(formula, formulaNames) === null) throw new Refusal("PAYROLL_FORMULA_INVALID");
      const fields = { employeeId, payComponentId, formula, currency, validFrom, createdBy: asker.user.id };
      return audit("payroll.payComponentFormula.changed", {
        by: asker,
        body,
        about: employeeId,
        before: payFormulas.inForce(`${employeeId} ${payComponentId} ${currency}`, validFrom),
        effectiveOn: validFrom,
        change: () => payFormulas.follow(fields),
      });
    },
  });

  route("POST /employees/:employeeId/pay-component-formulas/:id/void", {
    needs: "payComponent.manage",
    body: ReasonInput,
    answer: PayFormula,
    handle: ({ asker, params, body }) => {
      const before = payFormulas.get(params.id);
      if (before.employeeId !== params.employeeId) throw new Refusal("NOT_FOUND");
      const change = () => payFormulas.void(before.id, body.reason ?? null);
      return audit("payroll.payComponentFormula.voided", { by: asker, body, before, change });
    },
  });
}
