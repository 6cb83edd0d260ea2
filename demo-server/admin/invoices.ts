import { InvoiceBanner } from "../../src/contracts/frame";
import { Invoice, type InvoicePayment, InvoicePaymentList } from "../../src/contracts/invoices";
import { id, pageOf, record } from "../../src/contracts/values";
import type { Company } from "../company";
import { addDays, type Clock } from "../core/clock";
import { PageQuery, takePage } from "../core/paging";
import { makePdf } from "../core/pdf";
import type { AddWord, Route } from "../core/server";
import type { MakeTable, Stored } from "../core/table";
import { fileAnswer } from "../payroll/file-answer";

const seats = 130;
const seatPrice = 1.5;
type InvoiceRow = Invoice & Stored;
type PaymentRow = Stored & InvoicePayment & { invoiceId: string };
const fixed = (value: number) => value.toFixed(4);

/** What the service's maker has billed: one invoice for each of the last months, the latest not yet due. */
export function seedInvoices(table: MakeTable, clock: Clock) {
  const invoices = table<InvoiceRow>("invoices", "NOT_FOUND");
  const payments = table<PaymentRow>("invoice-payments", "NOT_FOUND");
  const issue = (daysAgo: number, discount: number, paid: number) => {
    const issueDate = addDays(clock.today(), -daysAgo);
    const subtotal = seats * seatPrice;
    const total = subtotal - discount;
    const line = {
      id: crypto.randomUUID(),
      kind: "subscription",
      descriptionAr: "اشتراك زرنال، لكل موظف",
      descriptionEn: "Zarnel subscription, for each employee",
      quantity: String(seats),
      unitAmount: fixed(seatPrice),
      amount: fixed(subtotal),
    } as const;
    const { id } = invoices.add({
      number: `ZR-${issueDate.slice(0, 7)}`,
      periodFrom: addDays(issueDate, -30),
      periodTo: addDays(issueDate, -1),
      issueDate,
      dueDate: addDays(issueDate, 30),
      currency: "USD",
      subtotalAmount: fixed(subtotal),
      discountAmount: fixed(discount),
      totalAmount: fixed(total),
      paidAmount: fixed(paid),
      status: paid === total ? "paid" : paid ? "partially_paid" : "issued",
      hasPdf: true,
      lines: [line],
    });
    if (paid)
      payments.add({
        invoiceId: id,
        receiptNumber: `RC-${issueDate.slice(0, 7)}`,
        receivedOn: addDays(issueDate, 9),
        method: daysAgo > 60 ? "cash" : "sham_cash",
        receivedAmount: fixed(paid),
        receivedCurrency: "USD",
        usdAmount: fixed(paid),
        hasReceipt: true,
      });
  };
  issue(72, 0, 195);
  issue(42, 0, 195);
  issue(12, 19.5, 100);
  return { invoices, invoicePayments: payments };
}

export function invoiceRoutes(route: Route, word: AddWord, { invoices, invoicePayments, clock }: Company) {
  const isOpen = ({ status }: Invoice) => status === "issued" || status === "partially_paid";

  route("GET /zarnel-billing/status", {
    needs: "zarnelBilling.read",
    answer: InvoiceBanner,
    handle: () => {
      const overdue = invoices.where((invoice) => isOpen(invoice) && (invoice.dueDate ?? "9") < clock.today());
      const [oldestDueOn = null] = overdue.map(({ dueDate }) => dueDate).sort();
      return { overdueCount: overdue.length, oldestDueOn, showBanner: overdue.length > 0 };
    },
  });

  route("GET /zarnel-billing/invoices", {
    needs: "zarnelBilling.read",
    query: PageQuery,
    answer: pageOf(Invoice),
    handle: ({ query }) => {
      const { data, nextCursor } = takePage(invoices.all(), query);
      return { data: data.map(({ lines, ...invoice }) => invoice), nextCursor };
    },
  });
  route("GET /zarnel-billing/invoices/:id", {
    needs: "zarnelBilling.read",
    answer: Invoice,
    handle: ({ params }) => invoices.get(params.id),
  });
  route("GET /zarnel-billing/payments", {
    needs: "zarnelBilling.read",
    query: record({ invoiceId: id }),
    answer: InvoicePaymentList,
    handle: ({ query }) => ({ data: invoicePayments.where(({ invoiceId }) => invoiceId === query.invoiceId) }),
  });
  route("GET /zarnel-billing/invoices/:id/pdf", {
    needs: "zarnelBilling.read",
    handle: async ({ params, language }) => {
      const { number, totalAmount, currency } = invoices.get(params.id);
      const title = `${language === "ar" ? "فاتورة زرنال" : "Zarnel invoice"} ${number}`;
      const text = `${Number(totalAmount).toFixed(2)} ${currency}`;
      return fileAnswer(await makePdf(language, title, [{ text: title, size: 18 }, { text }]), `${number}.pdf`);
    },
  });
  route("GET /zarnel-billing/payments/:id/receipt", {
    needs: "zarnelBilling.read",
    handle: async ({ params, language }) => {
      const { receiptNumber, receivedAmount, receivedCurrency, receivedOn } = invoicePayments.get(params.id);
      const title = `${language === "ar" ? "إيصال" : "Receipt"} ${receiptNumber}`;
      const text = `${Number(receivedAmount).toFixed(2)} ${receivedCurrency} · ${receivedOn}`;
      return fileAnswer(await makePdf(language, title, [{ text: title, size: 18 }, { text }]), `${receiptNumber}.pdf`);
    },
  });

  /** Makes the open invoices due on a day. */
  word("invoicesDue", (dueDate: string) => {
    for (const { id } of invoices.where(isOpen)) invoices.set(id, { dueDate });
  });
}
