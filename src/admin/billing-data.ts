import { queryOptions } from "@tanstack/react-query";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { InvoiceBanner } from "../contracts/frame";

export const getBillingStatus = () => api.get(path`/zarnel-billing/status`, InvoiceBanner);

export const billingStatusQuery = queryOptions({
  queryKey: ["zarnel-billing", "status"],
  queryFn: getBillingStatus,
  staleTime: 300_000,
});
