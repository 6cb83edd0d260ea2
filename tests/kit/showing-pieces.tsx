import { Avatar, Button, Group, Stack } from "@mantine/core";
import IconArchive from "@tabler/icons-react/icons/IconArchive";
import IconFileText from "@tabler/icons-react/icons/IconFileText";
import IconPencil from "@tabler/icons-react/icons/IconPencil";
import { useState } from "react";
import { DetailGrid, KeyValueList, Stat, StatGrid } from "../../src/client/kit/details";
import { initials } from "../../src/client/kit/initials";
import { PageHeader, Section, SectionHeader } from "../../src/client/kit/page";
import { RowList, RowListItem } from "../../src/client/kit/row-list";
import { StatusBadge } from "../../src/client/kit/status-badge";
import { type Column, DataTable } from "../../src/client/kit/table";
import { DateText, LtrText, MoneyAmount, MoneyText, NumberText, TimeText } from "../../src/client/kit/values";
import { useLocalizedName } from "../../src/client/prefs/format";
import { useT } from "../../src/client/prefs/translate";
import { type Person, people } from "./people";
import { Piece } from "./piece";

export const columns: Column<Person>[] = [
  { key: "name", header: "payroll.employee", cell: (person, { nameOf }) => nameOf(person), phone: "title" },
  { key: "code", header: "employees.fields.employeeCode", cell: ({ code }) => <LtrText>{code}</LtrText> },
  { key: "hired", header: "employees.fields.hireDate", cell: ({ hiredOn }, { date }) => date(hiredOn) },
  {
    key: "state",
    header: "payroll.employees.status",
    cell: ({ state }) => <StatusBadge tone={state}>{state}</StatusBadge>,
    phone: "badge",
  },
  {
    key: "net",
    header: "payroll.run.totals.net",
    cell: ({ net }) => <MoneyAmount value={net} />,
    numeric: true,
    width: 180,
    phone: "end",
  },
];

export function ShowingPieces() {
  const t = useT();
  const nameOf = useLocalizedName();
  const [ticked, setTicked] = useState<string[]>([]);
  const [rana, samer] = people as [Person, Person];
  return (
    <>
      <Piece name="PageShell · PageHeader · ActionsMenu">
        <PageHeader
          title={t("employees.title")}
          description={t("payroll.rates.empty")}
          breadcrumbs={[{ label: t("nav.items.companySettings"), to: "/settings" }, { label: t("employees.title") }]}
          moreActions={[
            { label: t("employees.actions.edit"), icon: <IconPencil size={16} />, onClick: () => {} },
            { label: t("docSettings.archive"), icon: <IconArchive size={16} />, danger: true, onClick: () => {} },
          ]}
          primaryAction={<Button>{t("common.save")}</Button>}
        />
        <PageHeader title={nameOf(rana)} back={{ to: "/employees", label: t("employees.title") }} />
      </Piece>

      <Piece name="DataTable">
        <DataTable
          label={t("employees.title")}
          rows={people}
          rowKey={({ id }) => id}
          rowLabel={nameOf}
          columns={columns}
          onRowClick={() => {}}
          actions={(person) => [
            {
              label: t("employees.actions.edit"),
              buttonName: `${t("employees.actions.edit")}: ${nameOf(person)}`,
              onClick: () => {},
            },
            {
              label: t("docSettings.archive"),
              icon: <IconArchive size={16} />,
              danger: true,
              onClick: () => {},
            },
          ]}
        />
      </Piece>

      <Piece name="DataTable ticks">
        <DataTable
          label={t("employees.transitions.title")}
          rows={people.slice(0, 3)}
          rowKey={({ id }) => id}
          rowLabel={nameOf}
          columns={columns}
          ticks={{
            isTicked: ({ id }) => ticked.includes(id),
            onTick: ({ id }) =>
              setTicked(ticked.includes(id) ? ticked.filter((other) => other !== id) : [...ticked, id]),
            label: (person) => t("employees.transitions.select", { name: nameOf(person) }),
          }}
        />
      </Piece>

      <Piece name="Section · RowList · RowListItem">
        <Section
          title={t("employees.title")}
          description={t("payroll.rates.empty")}
          action={
            <Button size="compact-sm" variant="light">
              {t("common.save")}
            </Button>
          }
          more={{ to: "/employees", label: t("ui.more") }}
        >
          <RowList label={t("employees.title")}>
            <RowListItem
              leading={
                <Avatar color="mauve" size={36}>
                  {initials(nameOf(rana))}
                </Avatar>
              }
              title={nameOf(rana)}
              badges={<StatusBadge tone="success">{t("payroll.employees.ok")}</StatusBadge>}
              meta={rana.code}
              link={{ to: "/employees/$employeeId", params: { employeeId: rana.id } }}
            />
            <RowListItem title={nameOf(samer)} meta={samer.code} actions={<MoneyAmount value={samer.net} />} />
            <RowListItem leading={<IconFileText size={20} />} title={t("payroll.employee")} onClick={() => {}}>
              {t("payroll.rates.empty")}
            </RowListItem>
          </RowList>
        </Section>
        <Section title={t("payroll.run.totals.net")} variant="card">
          <SectionHeader title={t("payroll.employee")}>
            <StatusBadge tone="info">{t("payroll.employees.stale")}</StatusBadge>
          </SectionHeader>
        </Section>
        <Section title={t("payroll.rates.title")} variant="highlight">
          <MoneyAmount value={rana.net} />
        </Section>
      </Piece>

      <Piece name="StatGrid · Stat">
        <StatGrid>
          <Stat label={t("employees.title")} value={1248} link={{ to: "/employees" }} />
          <Stat label={t("payroll.employees.stale")} value={7} tone="action" onClick={() => {}} hint={t("ui.more")} />
          <Stat label={t("payroll.employees.status")} value={0} />
          <Stat label={t("payroll.run.totals.net")} value={<MoneyText value={4210.5} currency="USD" />} />
        </StatGrid>
      </Piece>

      <Piece name="DetailGrid · KeyValueList">
        <DetailGrid
          rows={[
            { label: t("payroll.employee"), value: nameOf(rana) },
            { label: t("employees.fields.employeeCode"), value: rana.code, ltr: true },
            { label: t("employees.fields.hireDate"), value: <DateText value={rana.hiredOn} /> },
            { label: t("employees.fields.mobile"), value: null, ltr: true },
          ]}
        />
        <KeyValueList
          columns={2}
          items={[
            { label: t("payroll.employee"), value: nameOf(samer) },
            { label: t("payroll.run.totals.net"), value: <MoneyAmount value={samer.net} /> },
            { label: t("employees.fields.mobile"), value: "" },
            false,
          ]}
        />
      </Piece>

      <Piece name="StatusBadge">
        <Group gap="xs">
          <StatusBadge tone="success">success</StatusBadge>
          <StatusBadge tone="warning">warning</StatusBadge>
          <StatusBadge tone="danger">danger</StatusBadge>
          <StatusBadge tone="info">info</StatusBadge>
          <StatusBadge tone="neutral">neutral</StatusBadge>
          <StatusBadge>none</StatusBadge>
        </Group>
      </Piece>

      <Piece name="NumberText · MoneyText · DateText · TimeText">
        <Stack gap={4}>
          <NumberText value={1234567.5} />
          <MoneyText value={250} currency="SYP" />
          <MoneyText value={250.125} currency="USD" />
          <DateText value="2026-05-01" />
          <DateText value="2026-05-01T06:30:00Z" withTime />
          <TimeText value="2026-05-01T06:30:00Z" />
        </Stack>
      </Piece>
    </>
  );
}
