import type { Currency, Money } from "../../src/contracts/values";

/** Money as the server writes it: with four decimals. */
export function money(amount: string, currency: Currency): Money {
  const [whole, fraction = ""] = amount.split(".");
  return { amount: `${whole}.${fraction.padEnd(4, "0")}`, currency };
}
