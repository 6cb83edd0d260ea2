import { Button } from "@mantine/core";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { type ReactNode, useState } from "react";
import { useKept } from "../../client/kit/kept";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { type Column, DataTable } from "../../client/kit/table";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { useT } from "../../client/prefs/translate";
import { type Advance, advanceStatuses } from "../../contracts/advances";
import type { Money } from "../../contracts/values";
import { useKnownOrgNames, useOrgNames } from "../../employees/org-data";
import { usePayrollAccess } from "../access";
import { PayrollFrame } from "../payroll-frame";
import { PayrollMoney, WhyButton } from "../payroll-parts";
import { advancesQuery } from "./advances-data";

const NewAdvanceDialog = lazyDialog(() => import("./advance-dialogs"), "NewAdvanceDialog");
const AdvanceDialog = lazyDialog(() => import("./advance-dialogs"), "AdvanceDialog");

type Asked = { about: "installment" | "repay" | "writeOff" | "cancel"; advance: Advance };

/** Money given ahead of pay, what of it is still owed, and the month's part. */
export function AdvancesPage() {
  const t = useT();
  const { me, advanceManage } = usePayrollAccess();
  const names = useOrgNames(me);
  const [search, setSearch] = useKept("search", "");
  const [status, setStatus] = useKept<Advance["status"] | "">("status", "active");
  const [asked, setAsked] = useState<Asked | "new" | null>(null);
  const advances = useQuery(advancesQuery(status));
  const nameOf = ({ employeeId }: Advance) => names.person(employeeId) ?? employeeId;
  const wanted = search.trim().toLowerCase();
  const shown = advances.data?.filter((advance) => nameOf(advance).toLowerCase().includes(wanted));
  const close = () => setAsked(null);
  return (
    <PayrollFrame
      description={t("payroll.advances.description")}
      primaryAction={
        advanceManage && (
          <Button leftSection={<IconPlus size={16} />} onClick={() => setAsked("new")}>
            {t("payroll.advances.new")}
          </Button>
        )
      }
    >
      <Toolbar
        search={{ value: search, onChange: setSearch, placeholder: t("payroll.advances.search") }}
        filters={
          <ToolbarFilter
            label={t("payroll.advances.status")}
            value={status}
            onChange={setStatus}
            options={advanceStatuses.map((value) => ({ value, label: t(`payroll.advances.statuses.${value}`) }))}
          />
        }
        count={shown?.length}
      />
      <QueryView query={{ ...advances, data: shown }}>
        {(rows) =>
          rows.length > 0 ? (
            <DataTable
              label={t("payroll.advances.title")}
              rows={rows}
              columns={columns}
              rowKey={({ id }) => id}
              rowLabel={nameOf}
              actions={
                advanceManage &&
                ((advance) => {
                  if (advance.status !== "active") return [];
                  const ask = (about: Asked["about"]) => () => setAsked({ about, advance });
                  const change = t("payroll.advances.changeInstallment");
                  return [
                    { label: change, buttonName: change, variant: "light", onClick: ask("installment") },
                    { label: t("payroll.advances.repay"), onClick: ask("repay") },
                    { label: t("payroll.advances.writeOff"), danger: true, onClick: ask("writeOff") },
                    { label: t("payroll.advances.cancel"), danger: true, onClick: ask("cancel") },
                  ];
                })
              }
            />
          ) : (
            <EmptyState
              compact
              card
              title={t("payroll.advances.empty")}
              description={t("payroll.advances.emptyHint")}
            />
          )
        }
      </QueryView>
      {asked === "new" && <NewAdvanceDialog onClose={close} />}
      {asked && asked !== "new" && <AdvanceDialog {...asked} onClose={close} />}
    </PayrollFrame>
  );
}

const EmployeeName = ({ id }: { id: string }) => useKnownOrgNames().person(id) ?? id;

const tones: Record<Advance["status"], Tone> = {
  active: "info",
  settled: "success",
  cancelled: "danger",
  written_off: "neutral",
};

const columns: Column<Advance>[] = [
  {
    key: "employee",
    header: "payroll.employee",
    cell: ({ employeeId }) => <EmployeeName id={employeeId} />,
    phone: "title",
  },
  {
    key: "status",
    header: "payroll.advances.status",
    cell: ({ status }, { t }) => (
      <StatusBadge tone={tones[status]}>{t(`payroll.advances.statuses.${status}`)}</StatusBadge>
    ),
    phone: "badge",
  },
  {
    key: "balance",
    header: "payroll.advances.balance",
    numeric: true,
    cell: ({ balance }) => <Balance value={balance} />,
    phoneCell: ({ balance }, { t }) => (
      <Fact label={t("payroll.advances.balance")}>
        <Balance value={balance} />
      </Fact>
    ),
  },
  {
    key: "installment",
    header: ({ t }) => <Long>{t("payroll.advances.installment")}</Long>,
    numeric: true,
    cell: ({ installmentAmount }) => <PayrollMoney value={installmentAmount} />,
    phoneCell: ({ installmentAmount }, { t }) => (
      <Fact label={t("payroll.advances.installment")}>
        <PayrollMoney value={installmentAmount} />
      </Fact>
    ),
  },
  {
    key: "firstMonth",
    header: ({ t }) => <Long>{t("payroll.advances.firstMonth")}</Long>,
    cell: ({ firstMonth }, { month }) => month(firstMonth),
    phoneCell: ({ firstMonth }, { t, month }) => (
      <Fact label={t("payroll.advances.firstMonth")}>{month(firstMonth)}</Fact>
    ),
  },
];

/** A header that may break, so that the row's actions have room. */
const Long = ({ children }: { children: string }) => <span style={{ whiteSpace: "normal" }}>{children}</span>;

/** On a phone: what a figure is called, and never on another line than the figure. */
const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <span style={{ whiteSpace: "nowrap" }}>
    {label}: {children}
  </span>
);

function Balance({ value }: { value: Money }) {
  const t = useT();
  return (
    <>
      <strong>
        <PayrollMoney value={value} />
      </strong>{" "}
      <WhyButton label={t("payroll.advances.balance")} text={t("payroll.advances.balanceWhy")} />
    </>
  );
}
