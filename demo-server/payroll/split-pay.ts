import type { EngineResult } from "../../src/contracts/payroll-run-details";
import { currencyCodes } from "../../src/contracts/values";
import { type CentsPair, rounded, toCents, toMoney } from "./cents";
import type { EngineInput } from "./engine";

type Payment = EngineResult["payments"][number];

/** How a net is paid: fixed amounts first, then shares of the net, and what remains. Without a plan it is cash. */
export function splitPay(net: CentsPair, { id, lines, fallbackFrom }: EngineInput["plan"]) {
  const payments: Payment[] = [];
  let isFixedTooLarge = false;
  for (const currency of currencyCodes) {
    let left = Math.max(net[currency], 0);
    const pay = (cents: number, ruleIndex: number, to: Pick<Payment, "method" | "accountId">) => {
      left -= cents;
      if (cents > 0)
        payments.push({ ...to, amount: toMoney(cents, currency), arrangementId: id ?? "", ruleIndex, fallbackFrom });
    };
    const own = [...lines.entries()].filter(([, line]) => line.currency === currency);
    const order = ["fixed", "percent", "remainder"];
    own.sort(([, one], [, other]) => order.indexOf(one.allocation) - order.indexOf(other.allocation));
    for (const [index, { method, paymentAccountId, allocation, amount, rate }] of own) {
      const wanted =
        allocation === "fixed"
          ? toCents(amount?.amount ?? "0")
          : allocation === "percent"
            ? rounded(Math.max(net[currency], 0) * Number(rate), currency)
            : left;
      if (allocation === "fixed" && wanted > left) isFixedTooLarge = true;
      pay(Math.min(wanted, left), index, { method, accountId: paymentAccountId });
    }
    pay(left, own.length, { method: "cash", accountId: null });
  }
  return { payments, isFixedTooLarge };
}
