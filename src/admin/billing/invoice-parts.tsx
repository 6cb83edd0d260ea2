import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { LtrText } from "../../client/kit/values";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Invoice } from "../../contracts/invoices";
import type { Currency } from "../../contracts/values";

/** By the calendar on which the invoices are due: UTC's. */
export const isInvoiceLate = (
  { status, dueDate }: Pick<Invoice, "status" | "dueDate">,
  today = new Date().toISOString().slice(0, 10),
) => (status === "issued" || status === "partially_paid") && dueDate !== null && dueDate < today;

const tones: Record<Invoice["status"], Tone> = {
  draft: "neutral",
  issued: "info",
  partially_paid: "warning",
  paid: "success",
  void: "neutral",
};

export function InvoiceStatusBadges({ invoice }: { invoice: Invoice }) {
  const t = useT();
  return (
    <>
      <StatusBadge tone={tones[invoice.status]}>{t(`zarnelBilling.status.${invoice.status}`)}</StatusBadge>{" "}
      {isInvoiceLate(invoice) && <StatusBadge tone="danger">{t("zarnelBilling.late")}</StatusBadge>}
    </>
  );
}

/** With two decimals always, as invoices have them. */
export function InvoiceMoney({ value, currency }: { value: string; currency: Currency }) {
  const t = useT();
  const { number } = useFormat();
  return (
    <LtrText>
      {number(value, { minimumFractionDigits: 2, maximumFractionDigits: 2 })}
      {"\u00A0"}
      <bdi>{t(`currency.${currency}`)}</bdi>
    </LtrText>
  );
}
