import { paymentAccountStatuses } from "../../src/contracts/payment-accounts";
import { PaymentTransitionSummary } from "../../src/contracts/payment-transitions";
import { PaymentTransitionSummaryQuery } from "../../src/contracts/payment-transitions-bodies";
import type { Company } from "../company";
import type { Route } from "../core/server";

/** How far people have come on their way from cash to an account. */
export function transitionRoutes(route: Route, { employees, paymentAccounts }: Company) {
  route("GET /payment-transitions/summary", {
    needs: "paymentAccount.manage",
    query: PaymentTransitionSummaryQuery,
    answer: PaymentTransitionSummary,
    handle: ({ asker, query: { kind } }) => {
      const counts = { none: 0, not_requested: 0, requested: 0, opened: 0, confirmed: 0, closed: 0 };
      for (const { id } of employees.where(({ status }) => status === "active")) {
        if (!asker.may("paymentAccount.manage", id)) continue;
        const own = paymentAccounts.where((account) => account.employeeId === id && account.kind === kind);
        // Somebody may have several: the one that has come furthest counts, a closed one only when there is no other.
        const open = paymentAccountStatuses
          .filter((status) => status !== "closed" && own.some((account) => account.status === status))
          .at(-1);
        counts[open ?? (own.length ? "closed" : "none")]++;
      }
      return counts;
    },
  });
}
