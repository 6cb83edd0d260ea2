import { Button, Group, Stack, Text } from "@mantine/core";
import IconDownload from "@tabler/icons-react/icons/IconDownload";
import { useQuery } from "@tanstack/react-query";
import { useCommand } from "../../client/api/command";
import { saveDownload } from "../../client/api/files";
import { KeyValueList } from "../../client/kit/details";
import { Dialog } from "../../client/kit/dialogs";
import { ErrorAlert } from "../../client/kit/error-alert";
import { QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { LtrText } from "../../client/kit/values";
import { isolateLtr, useFormat } from "../../client/prefs/format";
import { usePrefs } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";
import { subtractDecimals } from "../../contracts/decimal";
import type { Invoice } from "../../contracts/invoices";
import { downloadBillingInvoicePdf, downloadBillingReceipt, invoicePaymentsQuery, invoiceQuery } from "./billing-data";
import { InvoiceMoney, InvoiceStatusBadges } from "./invoice-parts";

export function InvoiceDialog({ invoice: row, onClose }: { invoice: Invoice; onClose: () => void }) {
  const t = useT();
  const { language } = usePrefs().prefs;
  const { date, decimal } = useFormat();
  const detail = useQuery(invoiceQuery(row.id));
  const invoice = detail.data ?? row; // what the list knew shows meanwhile
  const { number, periodFrom, periodTo, currency } = invoice;
  return (
    <Dialog
      size="lg"
      title={t("zarnelBilling.invoiceOf", { number: number ? isolateLtr(number) : "" })}
      onClose={onClose}
    >
      <Stack>
        <div>
          <InvoiceStatusBadges invoice={invoice} />
        </div>
        <KeyValueList
          columns={2}
          items={[
            { label: t("zarnelBilling.fields.issued"), value: date(invoice.issueDate) },
            { label: t("zarnelBilling.fields.due"), value: date(invoice.dueDate) },
            periodFrom !== null &&
              periodTo !== null && {
                label: t("zarnelBilling.fields.period"),
                value: t("zarnelBilling.periodRange", { from: date(periodFrom), to: date(periodTo) }),
              },
          ]}
        />
        <QueryView query={detail}>
          {({ lines = [] }) => (
            <RowList label={t("zarnelBilling.lines")}>
              {lines.map((line) => (
                <RowListItem
                  key={line.id}
                  title={language === "ar" ? line.descriptionAr : line.descriptionEn}
                  meta={
                    <>
                      <LtrText>{decimal(line.quantity, 4)}</LtrText> ×{" "}
                      <InvoiceMoney value={line.unitAmount} currency={currency} />
                    </>
                  }
                  actions={<InvoiceMoney value={line.amount} currency={currency} />}
                />
              ))}
            </RowList>
          )}
        </QueryView>
        <Totals invoice={invoice} />
        <Text size="sm" c="dimmed">
          {t("zarnelBilling.payHint")}
        </Text>
        <InvoicePayments invoiceId={row.id} />
        {invoice.hasPdf && (
          <SaveButton
            label={t("zarnelBilling.pdf")}
            send={async () => saveDownload(await downloadBillingInvoicePdf(row.id), `${number ?? "invoice"}.pdf`)}
          />
        )}
      </Stack>
    </Dialog>
  );
}

function Totals({ invoice }: { invoice: Invoice }) {
  const t = useT();
  const { subtotalAmount, discountAmount, totalAmount, paidAmount, currency } = invoice;
  const amounts = {
    subtotal: subtotalAmount,
    ...(Number(discountAmount) !== 0 && { discount: discountAmount }),
    total: totalAmount,
    paid: paidAmount,
    remaining: subtractDecimals(totalAmount, paidAmount),
  };
  return (
    <Stack gap={4} role="group" aria-label={t("zarnelBilling.totals")}>
      {Object.entries(amounts).map(([name, value]) => (
        <Group key={name} justify="space-between" fw={name === "total" ? 700 : name === "remaining" ? 500 : undefined}>
          <span>{t(`zarnelBilling.fields.${name as keyof typeof amounts}`)}</span>
          <InvoiceMoney value={value} currency={currency} />
        </Group>
      ))}
    </Stack>
  );
}

/** Nothing shows until there are some: the totals say what was paid. */
function InvoicePayments({ invoiceId }: { invoiceId: string }) {
  const t = useT();
  const { date } = useFormat();
  const { data: payments = [] } = useQuery(invoicePaymentsQuery(invoiceId));
  if (!payments.length) return null;
  return (
    <>
      <Text fw={700}>{t("zarnelBilling.receipts")}</Text>
      <RowList label={t("zarnelBilling.receipts")}>
        {payments.map(({ id, receiptNumber, receivedOn, method, receivedAmount, receivedCurrency, hasReceipt }) => (
          <RowListItem
            key={id}
            itemLabel={receiptNumber ?? id}
            title={receiptNumber ? <LtrText>{receiptNumber}</LtrText> : t("zarnelBilling.payment")}
            meta={
              <>
                {date(receivedOn)} · {t(`zarnelBilling.method.${method}`)} ·{" "}
                <InvoiceMoney value={receivedAmount} currency={receivedCurrency} />
              </>
            }
            actions={
              hasReceipt && (
                <SaveButton
                  compact
                  label={t("zarnelBilling.receipt")}
                  send={async () => saveDownload(await downloadBillingReceipt(id), `${receiptNumber ?? "receipt"}.pdf`)}
                />
              )
            }
          />
        ))}
      </RowList>
    </>
  );
}

function SaveButton({ label, send, compact }: { label: string; send: () => Promise<void>; compact?: boolean }) {
  const save = useCommand({ send, refresh: async () => {} });
  return (
    <div>
      <Button
        variant="light"
        size={compact ? "compact-sm" : undefined}
        leftSection={<IconDownload size={18} />}
        loading={save.pending}
        onClick={() => save.run()}
      >
        {label}
      </Button>
      {save.error && <ErrorAlert error={save.error} />}
    </div>
  );
}
