import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { PageShell, Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { type Column, DataTable } from "../../client/kit/table";
import { Toolbar } from "../../client/kit/toolbar";
import { LtrText } from "../../client/kit/values";
import { useT } from "../../client/prefs/translate";
import { useIsCloudTenant } from "../../client/session/company-data";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { Invoice } from "../../contracts/invoices";
import { useSettingsCrumbs } from "../settings-crumbs";
import { invoicesQuery } from "./billing-data";
import { InvoiceMoney, InvoiceStatusBadges } from "./invoice-parts";

const InvoiceDialog = lazyDialog(() => import("./invoice-dialog"), "InvoiceDialog");

const columns: Column<Invoice>[] = [
  {
    key: "number",
    header: "zarnelBilling.fields.number",
    cell: ({ number }) => <LtrText>{number}</LtrText>,
    phone: "title",
  },
  {
    key: "status",
    header: "zarnelBilling.fields.status",
    cell: (invoice) => <InvoiceStatusBadges invoice={invoice} />,
    phone: "badge",
  },
  {
    key: "issued",
    header: "zarnelBilling.fields.issued",
    cell: ({ issueDate }, { date }) => date(issueDate),
    phone: "meta",
  },
  { key: "due", header: "zarnelBilling.fields.due", cell: ({ dueDate }, { date }) => date(dueDate), phone: "meta" },
  {
    key: "total",
    header: "zarnelBilling.fields.total",
    cell: ({ totalAmount, currency }) => <InvoiceMoney value={totalAmount} currency={currency} />,
    numeric: true,
    phone: "meta",
  },
];

/** What the service's maker has billed, and what has been paid of it. */
export function ZarnelInvoicesPage() {
  const t = useT();
  const me = useMe();
  const mayRead = hasPermission(me, "zarnelBilling.read");
  const isCloud = useIsCloudTenant(mayRead);
  const breadcrumbs = useSettingsCrumbs("/zarnel-billing", t("zarnelBilling.title"));
  if (!me) return null;
  return (
    <PageShell title={t("zarnelBilling.title")} description={t("zarnelBilling.intro")} breadcrumbs={breadcrumbs}>
      {mayRead && isCloud ? <Invoices /> : <EmptyState card compact title={t("zarnelBilling.unavailable")} />}
    </PageShell>
  );
}

function Invoices() {
  const t = useT();
  const invoices = useQuery(invoicesQuery);
  const [opened, setOpened] = useState<Invoice | null>(null);
  return (
    <Section title={t("zarnelBilling.list")}>
      <Toolbar count={invoices.data?.length} />
      <QueryView
        query={invoices}
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState card compact title={t("zarnelBilling.none")} description={t("zarnelBilling.noneHint")} />}
      >
        {(rows) => (
          <DataTable
            label={t("zarnelBilling.list")}
            rows={rows}
            columns={columns}
            rowKey={({ id }) => id}
            rowLabel={({ number, id }) => number ?? id}
            onRowClick={setOpened}
          />
        )}
      </QueryView>
      {opened && <InvoiceDialog invoice={opened} onClose={() => setOpened(null)} />}
    </Section>
  );
}
