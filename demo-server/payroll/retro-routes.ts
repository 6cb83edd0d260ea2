/*
 * Offers the retro differences over HTTP: a list of stored items, the people who may need one, the
 * calculation for one person and month, and the cancelling of a pending item. Comparing and
 * calculating are left to company.retro, while listing and cancelling work on retroItems directly.
 * A calculated item starts as pending, and that is the one status from which the cancel route lets
 * it go.
 */
import { ReasonInput } from "../../src/contracts/body";
import { RetroCandidates, RetroItem } from "../../src/contracts/retro-items";
import { CalculateRetroItem, RetroCandidateQuery, RetroItemListQuery } from "../../src/contracts/retro-items-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import { takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";

/** Changes in locked months, and the differences that they make. */
export function retroRoutes(route: Route, company: Company) {
  const { audit, legalEntities, retroItems, retro } = company;

  route("GET /payroll-retro-items", {
    needs: "payrollRun.read",
    query: RetroItemListQuery,
    answer: pageOf(RetroItem),
    handle: ({ asker, query: { status, employeeId, ...page } }) => {
      // The permission alone is not enough: items show what single people are paid, so anything
      // less than full visibility is refused.
      if (asker.payrollVisibility("payrollRun.read") !== "full") throw new Refusal("PAYROLL_VISIBILITY_INSUFFICIENT");
      const rows = retroItems
        .where((item) => (!status || item.status === status) && (!employeeId || item.employeeId === employeeId))
        .reverse();
      return takePage(rows, page);
    },
  });

  route("GET /payroll-retro-items/candidates", {
    needs: "payrollRun.prepare",
    query: RetroCandidateQuery,
    answer: RetroCandidates,
    handle: ({ query }) => ({ data: retro.candidatesOf(legalEntities.get(query.legalEntityId).id) }),
  });

  route("POST /payroll-retro-items/calculate", {
    needs: "payrollRun.prepare",
    body: CalculateRetroItem,
    answer: RetroItem,
    // calculate gives null when the net pay comes out the same. There is no item to show then, so
    // the answer is an empty 204.
    handle: ({ asker, body, context }) =>
      retro.calculate(asker, body.employeeId, body.month) ?? context.body(null, 204),
  });

  route("POST /payroll-retro-items/:id/cancel", {
    needs: "payrollRun.prepare",
    body: ReasonInput,
    answer: RetroItem,
    handle: ({ asker, params, body, ifMatch }) => {
      const before = retroItems.expect(params.id, ifMatch);
      // A settled item is already in a run's pay. A cancelled one no longer serves as the base of
      // the next calculation, which goes back to the item before it or to what was paid.
      if (before.status !== "pending") throw new Refusal("PAYROLL_RETRO_INVALID_TRANSITION");
      const change = () => retroItems.set(before.id, { status: "cancelled" });
      return audit("payroll.retroItem.cancelled", { by: asker, body, before, change });
    },
  });
}
