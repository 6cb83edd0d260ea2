import type * as v from "valibot";
import { ReasonInput } from "../../src/contracts/body";
import { ExchangeRate, ExchangeRateList } from "../../src/contracts/exchange-rates";
import { CreateExchangeRate, ExchangeRateListQuery } from "../../src/contracts/exchange-rates-bodies";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { isInForce } from "../core/dated-rows";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import { isFinal } from "./runs";

/** What a dollar is worth, day by day. */
export function rateRoutes(route: Route, company: Company) {
  const { audit, clock, exchangeRates, payrollRuns } = company;
  type Row = ReturnType<typeof exchangeRates.get>;

  const shown = (rate: Row): ExchangeRate => ({
    ...rate,
    inUse: payrollRuns.find((run) => isFinal(run) && run.exchangeRate?.source.id === rate.id) !== undefined,
  });
  const isLater = (rate: Row, day: string) => !rate.voidedAt && rate.validFrom >= day;

  route("GET /exchange-rates", {
    needs: ["exchangeRate.manage", "payrollRun.read"],
    query: ExchangeRateListQuery,
    answer: ExchangeRateList,
    handle: ({ query: { on } }) => {
      const today = clock.today();
      const rows = exchangeRates.where((rate) => !rate.voidedAt && (!on || isInForce(rate, on)));
      return {
        data: rows.reverse().map(shown),
        today,
        todayEntered: exchangeRates.find((rate) => !rate.voidedAt && rate.validFrom === today) !== undefined,
      };
    },
  });

  function create(by: Asker, body: v.InferOutput<typeof CreateExchangeRate>) {
    const { rate, kind, validFrom, note = null } = body;
    if (exchangeRates.find((one) => isLater(one, validFrom))) throw new Refusal("EXCHANGE_RATE_LATER_EXISTS");
    const fields = { base: "USD", quote: "SYP", rate, kind, validFrom, note, createdBy: by.user.id } as const;
    return audit("payroll.exchangeRate.changed", {
      by,
      body,
      before: exchangeRates.inForce("USD", validFrom),
      effectiveOn: validFrom,
      change: () => exchangeRates.follow(fields),
    });
  }
  route("POST /exchange-rates", {
    needs: "exchangeRate.manage",
    body: CreateExchangeRate,
    answer: ExchangeRate,
    handle: ({ asker, body }) => shown(create(asker, body)),
  });

  route("POST /exchange-rates/:id/void", {
    needs: "exchangeRate.manage",
    body: ReasonInput,
    answer: ExchangeRate,
    handle: ({ asker, params, body }) => {
      const before = exchangeRates.get(params.id);
      if (shown(before).inUse) throw new Refusal("EXCHANGE_RATE_IN_USE");
      const change = () => exchangeRates.void(before.id, body.reason ?? null);
      return shown(audit("payroll.exchangeRate.voided", { by: asker, body, before, change }));
    },
  });
}
