import { useQuery } from "@tanstack/react-query";
import { useDeferredValue, useState } from "react";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { PageShell } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { StatusBadge } from "../../client/kit/status-badge";
import { type Column, DataTable } from "../../client/kit/table";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { LtrText } from "../../client/kit/values";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import type { Me } from "../../contracts/me";
import type { Request } from "../../contracts/requests";
import { useKnownOrgNames, useOrgNames } from "../../employees/org-data";
import { RequestLineStatusBadge } from "../request-parts";
import { isLate, TicketCategoryLabel } from "./ticket-parts";
import { ticketsDeskQuery, useTicketCategories } from "./tickets-data";

const TicketDialog = lazyDialog(() => import("./ticket-dialog"), "TicketDialog");

const columns: Column<Request>[] = [
  {
    key: "employee",
    header: "tickets.desk.columns.employee",
    cell: ({ subjectEmployeeId }) => <PersonName id={subjectEmployeeId} />,
    phone: "title",
  },
  {
    key: "category",
    header: "tickets.desk.columns.category",
    cell: ({ variant }) => <TicketCategoryLabel code={variant} />,
    phone: "title",
  },
  { key: "ref", header: "tickets.desk.columns.ref", cell: ({ refNo }) => <LtrText>{refNo}</LtrText> },
  { key: "created", header: "tickets.desk.columns.created", cell: ({ createdAt }, { date }) => date(createdAt) },
  {
    key: "status",
    header: "tickets.desk.columns.status",
    cell: (request) => <Status request={request} />,
    phone: "badge",
  },
];
const PersonName = ({ id }: { id: string }) => useKnownOrgNames().person(id) ?? "—";

function Status({ request }: { request: Request }) {
  const t = useT();
  return (
    <>
      <RequestLineStatusBadge status={request.status} />{" "}
      {isLate(request) && <StatusBadge tone="danger">{t("tickets.desk.late")}</StatusBadge>}
    </>
  );
}

/** The questions that wait in the user's queues. */
export function TicketsDeskPage() {
  const t = useT();
  const me = useMe();
  if (!me) return null;
  return (
    <PageShell title={t("tickets.desk.title")} description={t("tickets.desk.intro")}>
      <Desk me={me} />
    </PageShell>
  );
}

function Desk({ me }: { me: Me }) {
  const t = useT();
  const names = useOrgNames(me);
  useTicketCategories(); // they name the rows
  const [search, setSearch] = useState("");
  const [status, setStatus] = useState<"pending" | "completed" | "">("pending");
  const tickets = useQuery(ticketsDeskQuery(status));
  const [opened, open] = useState<Request | null>(null);
  usePreload(TicketDialog, tickets.isFetched);

  const wanted = useDeferredValue(search).trim().toLowerCase();
  const found = tickets.data?.filter(({ refNo, subjectEmployeeId }) =>
    [refNo, names.person(subjectEmployeeId) ?? ""].some((text) => text.toLowerCase().includes(wanted)),
  );
  const nothing = wanted
    ? { title: t("tickets.desk.noMatch"), description: t("tickets.desk.noMatchHint") }
    : { title: t("tickets.desk.none"), description: t("tickets.desk.noneHint") };
  return (
    <>
      <Toolbar
        search={{ value: search, onChange: setSearch, placeholder: t("tickets.desk.search") }}
        filters={
          <ToolbarFilter
            label={t("tickets.desk.filter")}
            allLabel={t("tickets.desk.all")}
            value={status}
            onChange={setStatus}
            options={[
              { value: "pending", label: t("tickets.desk.open") },
              { value: "completed", label: t("tickets.desk.resolved") },
            ]}
          />
        }
        count={found?.length}
      />
      <QueryView
        query={{ ...tickets, data: found }}
        isKept
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState compact card {...nothing} />}
      >
        {(rows) => (
          <DataTable
            label={t("tickets.desk.list")}
            rows={rows}
            rowKey={({ id }) => id}
            rowLabel={({ refNo }) => refNo}
            columns={columns}
            onRowClick={open}
          />
        )}
      </QueryView>
      {opened && <TicketDialog request={opened} onClose={() => open(null)} />}
    </>
  );
}
