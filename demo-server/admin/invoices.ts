import { InvoiceBanner } from "../../src/contracts/frame";
import type { Invoice } from "../../src/contracts/invoices";
import type { Company } from "../company";
import { addDays, type Clock } from "../core/clock";
import type { AddWord, Route } from "../core/server";
import type { MakeTable, Stored } from "../core/table";

/** What the service's maker has billed: one invoice for each of the last months, the latest not yet due. */
export function seedInvoices(table: MakeTable, clock: Clock) {
  const issued = (daysAgo: number, status: Invoice["status"]) => {
    const issueDate = addDays(clock.today(), -daysAgo);
    return {
      number: `ZR-${issueDate.slice(0, 7)}`,
      periodFrom: addDays(issueDate, -30),
      periodTo: addDays(issueDate, -1),
      issueDate,
      dueDate: addDays(issueDate, 30),
      currency: "USD",
      subtotalAmount: "195.0000",
      discountAmount: "0.0000",
      totalAmount: "195.0000",
      paidAmount: status === "paid" ? "195.0000" : "0.0000",
      status,
      hasPdf: false,
    } as const;
  };
  return table<Invoice & Stored>("invoices", "NOT_FOUND", [
    issued(72, "paid"),
    issued(42, "paid"),
    issued(12, "issued"),
  ]);
}

export function invoiceRoutes(route: Route, word: AddWord, { invoices, clock }: Company) {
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

  /** Makes the open invoices due on a day. */
  word("invoicesDue", (dueDate: string) => {
    for (const { id } of invoices.where(isOpen)) invoices.set(id, { dueDate });
  });
}
