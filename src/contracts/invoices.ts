import * as v from "valibot";
import { code, currency, day, decimal, id, listOf, nullableDay, nullableText, record } from "./values";

export const invoiceStatuses = ["draft", "issued", "partially_paid", "paid", "void"] as const;
export const invoiceLineKinds = [
  "subscription",
  "minimum_topup",
  "setup_fee",
  "extra_device",
  "training_day",
  "data_migration",
  "annual_support",
  "consulting",
  "discount",
  "adjustment",
] as const;
export const invoicePaymentMethods = ["sham_cash", "cash"] as const;

export const InvoiceLine = record({
  id,
  kind: code(invoiceLineKinds),
  descriptionAr: v.string(),
  descriptionEn: v.string(),
  quantity: decimal,
  unitAmount: decimal,
  amount: decimal,
});
export type InvoiceLine = v.InferOutput<typeof InvoiceLine>;

/** What the service's maker bills the company. */
export const Invoice = record({
  id,
  number: nullableText,
  periodFrom: nullableDay,
  periodTo: nullableDay,
  issueDate: nullableDay,
  dueDate: nullableDay,
  currency,
  subtotalAmount: decimal,
  discountAmount: decimal,
  totalAmount: decimal,
  paidAmount: decimal,
  status: code(invoiceStatuses),
  hasPdf: v.boolean(),
  lines: v.optional(v.array(InvoiceLine)), // only when one invoice is read
});
export type Invoice = v.InferOutput<typeof Invoice>;

export const InvoicePaymentList = listOf(
  record({
    id,
    receiptNumber: nullableText,
    receivedOn: day,
    method: code(invoicePaymentMethods),
    receivedAmount: decimal,
    receivedCurrency: currency,
    usdAmount: decimal,
    hasReceipt: v.boolean(),
  }),
);
export type InvoicePayment = v.InferOutput<typeof InvoicePaymentList>[number];
