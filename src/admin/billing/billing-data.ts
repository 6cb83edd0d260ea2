import { queryOptions } from "@tanstack/react-query";
import { apiDownload } from "../../client/api/files";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { InvoiceBanner } from "../../contracts/frame";
import { Invoice, InvoicePaymentList } from "../../contracts/invoices";

export const getBillingStatus = () => api.get(path`/zarnel-billing/status`, InvoiceBanner);
export const listBillingInvoices = () => fetchAllPages(path`/zarnel-billing/invoices`, Invoice);
export const getBillingInvoice = (id: string) => api.get(path`/zarnel-billing/invoices/${id}`, Invoice);
export const listInvoicePayments = (invoiceId: string) =>
  api.get(path`/zarnel-billing/payments`, InvoicePaymentList, { query: { invoiceId } });
export const downloadBillingInvoicePdf = (id: string) => apiDownload(path`/zarnel-billing/invoices/${id}/pdf`);
export const downloadBillingReceipt = (id: string) => apiDownload(path`/zarnel-billing/payments/${id}/receipt`);

const billingKey = ["zarnel-billing"];
export const billingStatusQuery = queryOptions({
  queryKey: [...billingKey, "status"],
  queryFn: getBillingStatus,
  staleTime: 300_000,
});
export const invoicesQuery = queryOptions({
  queryKey: [...billingKey, "invoices"],
  queryFn: listBillingInvoices,
  select: (invoices) => [...invoices].sort((one, other) => (other.issueDate ?? "").localeCompare(one.issueDate ?? "")),
});
export const invoiceQuery = (id: string) =>
  queryOptions({ queryKey: [...billingKey, "invoice", id], queryFn: () => getBillingInvoice(id) });
export const invoicePaymentsQuery = (id: string) =>
  queryOptions({ queryKey: [...billingKey, "payments", id], queryFn: () => listInvoicePayments(id) });
