/*
 * Fetches the summary of payment transitions for one kind of payment and caches it per kind. The
 * exported key is the start of each summary's key, so invalidating it reaches both kinds.
 */
import { queryOptions } from "@tanstack/react-query";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { PaymentTransitionSummary } from "../../contracts/payment-transitions";

type Kind = "bank" | "sham_cash";

export const paymentTransitionsKey = ["payment-transitions"];

export const getPaymentTransitionSummary = (kind: Kind) =>
  api.get(path`/payment-transitions/summary`, PaymentTransitionSummary, { query: { kind } });

export const transitionSummaryQuery = (kind: Kind) =>
  queryOptions({
    queryKey: [...paymentTransitionsKey, "summary", kind],
    queryFn: () => getPaymentTransitionSummary(kind),
  });
