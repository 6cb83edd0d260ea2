/*
 * Loads the attendance exceptions of a period and lists them in a table that can be searched by
 * name. Access is checked first, and only then does the inner component mount and start its
 * queries. Period and kind go into the query, while the search filters the loaded rows here, by
 * names that useNames gathers from the org chart and from single lookups. A click on a row
 * explains the day; the row's actions can also open the correction form or the employee's page.
 */
import IconHelpCircle from "@tabler/icons-react/icons/IconHelpCircle";
import IconUser from "@tabler/icons-react/icons/IconUser";
import { useQueries, useQuery } from "@tanstack/react-query";
import { useDeferredValue, useState } from "react";
import type { RowAction } from "../../client/kit/actions-menu";
import { DateField } from "../../client/kit/date-field";
import { useKept } from "../../client/kit/kept";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { StatusBadge } from "../../client/kit/status-badge";
import { type Column, DataTable } from "../../client/kit/table";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { addDays, isIsoDate, todayIsoDate } from "../../client/prefs/days";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import { type DailyAttendance, exceptionKinds } from "../../contracts/attendance-days";
import type { Me } from "../../contracts/me";
import { canReadOrgChart } from "../../employees/access";
import { employeeQuery } from "../../employees/employees-data";
import { useOrgNames } from "../../employees/org-data";
import { attendanceAccess } from "../access";
import classes from "../attendance.module.css";
import { exceptionsQuery } from "../attendance-days-data";
import { AttendanceHubFrame, AttendanceHubNote } from "../attendance-hub";
import { DayMeta } from "../attendance-parts";
import { DayStatusBadge } from "../day-status-badge";
import { PersonName } from "./person-name";

/**
 * The dynamic import keeps the form's code out of this page's own bundle; the string must match
 * the name the module exports.
 */
const CorrectionForm = lazyDialog(() => import("../mine/correction-form"), "CorrectionForm");
const ExceptionWhyDialog = lazyDialog(() => import("./exception-why-dialog"), "ExceptionWhyDialog");

const columns: Column<DailyAttendance>[] = [
  {
    key: "employee",
    header: "attendance.exceptions.columns.employee",
    cell: ({ employeeId }) => <PersonName id={employeeId} />,
    phone: "title",
  },
  {
    key: "day",
    header: "attendance.exceptions.columns.day",
    cell: ({ workDate }, { weekday }) => weekday(workDate),
    width: 190,
  },
  {
    key: "status",
    header: "attendance.exceptions.columns.status",
    // One day has one status but may carry several review flags. The flag itself is the React key,
    // so it must not occur twice on a day.
    cell: (day, { t }) => (
      <>
        <DayStatusBadge day={day} />
        {day.reviewFlags.map((flag) => (
          <StatusBadge key={flag} tone="warning">
            {t(`attendance.reviewFlags.${flag}`)}
          </StatusBadge>
        ))}
      </>
    ),
    phone: "badge",
  },
  { key: "details", header: "attendance.exceptions.columns.details", cell: (day) => <DayMeta day={day} /> },
];

/** The days of others in which something is missing or doubtful. */
export function ExceptionsPage() {
  const t = useT();
  const me = useMe();
  // Both hooks stand above this return, since React needs the same hooks in the same order on each
  // render. Below it me is known, so Exceptions can require it.
  if (!me) return null;
  return (
    <AttendanceHubFrame description={t("attendance.exceptions.intro")}>
      {attendanceAccess(me).team ? <Exceptions me={me} /> : <AttendanceHubNote text={t("attendance.noAccess")} />}
    </AttendanceHubFrame>
  );
}

function Exceptions({ me }: { me: Me }) {
  const t = useT();
  const { weekday } = useFormat();
  const { manages } = attendanceAccess(me);
  // Starts with today and the seven days before it: on 10 May the period runs from 3 May to 10
  // May. An unset kind stands for all kinds and goes to the query as undefined.
  const [{ from, to, kind }, setFilters] = useKept("filters", {
    from: addDays(todayIsoDate(), -7),
    to: todayIsoDate(),
    kind: "" as (typeof exceptionKinds)[number] | "",
  });
  // Merges into the newest filters through the updater form, so two changes in one batch do not
  // undo each other.
  const change = (changes: object) => setFilters((filters) => ({ ...filters, ...changes }));
  const [search, setSearch] = useKept("search", "");
  // Holds the day itself rather than its key, so an open dialog keeps its content even if a reload
  // drops that row from the list. The same goes for the day being fixed.
  const [explained, explain] = useState<DailyAttendance | null>(null);
  const [fixed, fix] = useState<DailyAttendance | null>(null);

  // ISO dates sort as text in calendar order, so plain string comparison is enough: "2024-05-09"
  // comes before "2024-05-10". Equal dates are allowed and give a period of one day.
  const isPeriod = isIsoDate(from) && isIsoDate(to) && from <= to;
  // Switched off while a date is incomplete or the range runs backwards, so no request goes out
  // for a period that cannot be answered.
  const days = useQuery({ ...exceptionsQuery({ from, to, kind: kind || undefined }), enabled: isPeriod });
  const nameOf = useNames(me, days.data);
  // isFetched turns true after the first answer, even a failed one, so the dialog's code does not
  // compete with the first load of the list.
  usePreload(ExceptionWhyDialog, days.isFetched);

  const wanted = useDeferredValue(search).trim().toLowerCase(); // typing goes on while the list follows
  // Stays undefined for an invalid period, so the toolbar shows no count for it. A person whose
  // name is still being looked up is matched by the placeholder text until the name arrives.
  const found = isPeriod ? days.data?.filter((day) => nameOf(day).toLowerCase().includes(wanted)) : undefined;

  const actionsOf = (day: DailyAttendance): RowAction[] => {
    // Nobody gets the fix action on their own day here, even with the right to manage; such a row
    // offers the explanation instead.
    const isFixable = manages && day.employeeId !== me.user.employeeId;
    const why = {
      label: t("attendance.why.button"),
      icon: isFixable && <IconHelpCircle size={16} />,
      onClick: () => explain(day),
    };
    const fixIt = { label: t("attendance.exceptions.fix"), onClick: () => fix(day) };
    // Exactly one action carries a buttonName: the fix where it is allowed, otherwise the
    // explanation. The link to the employee's page comes last in both cases.
    return [
      ...(isFixable
        ? [{ ...fixIt, buttonName: fixIt.label, variant: "light" as const }, why]
        : [{ ...why, buttonName: why.label }]),
      {
        label: t("attendance.exceptions.openFile"),
        icon: <IconUser size={16} />,
        to: "/employees/$employeeId",
        params: { employeeId: day.employeeId },
      },
    ];
  };
  // Follows the deferred search text, the same one that filtered the rows, so the message fits the
  // list on screen and not a letter typed a moment ago.
  const nothing = wanted
    ? { title: t("attendance.exceptions.noMatch"), description: t("attendance.exceptions.noMatchHint") }
    : { title: t("attendance.exceptions.empty"), description: t("attendance.exceptions.emptyHint") };
  // QueryView receives the query's own state with the filtered rows put in place of its data, so
  // loading and errors still come from the request while emptiness is judged after the search.
  // Rows are keyed by employee and date together, because one person can have several days in the
  // period.
  return (
    <>
      <Toolbar
        search={{ value: search, onChange: setSearch, placeholder: t("attendance.exceptions.search") }}
        filters={
          <>
            <DateField
              className={classes.period}
              required
              withAsterisk={false}
              label={t("attendance.filters.from")}
              value={from}
              onChange={(day) => change({ from: day })}
            />
            <DateField
              className={classes.period}
              required
              withAsterisk={false}
              label={t("attendance.filters.to")}
              value={to}
              onChange={(day) => change({ to: day })}
              error={isIsoDate(from) && isIsoDate(to) && from > to && t("attendance.filters.toBeforeFrom")}
            />
            <ToolbarFilter
              label={t("attendance.filters.kind")}
              allLabel={t("attendance.filters.allKinds")}
              value={kind}
              onChange={(chosen) => change({ kind: chosen })}
              options={exceptionKinds.map((value) => ({ value, label: t(`attendance.exceptions.kinds.${value}`) }))}
            />
          </>
        }
        count={found?.length}
      />
      {isPeriod ? (
        <QueryView
          query={{ ...days, data: found }}
          isKept
          isEmpty={(rows) => rows.length === 0}
          empty={<EmptyState compact card {...nothing} />}
        >
          {(rows) => (
            <DataTable
              label={t("attendance.hub.exceptions")}
              rows={rows}
              rowKey={({ employeeId, workDate }) => `${employeeId}-${workDate}`}
              rowLabel={(day) => factLine(nameOf(day), weekday(day.workDate))}
              columns={columns}
              onRowClick={explain}
              actions={actionsOf}
            />
          )}
        </QueryView>
      ) : (
        <EmptyState
          compact
          card
          title={t("attendance.filters.pickRange")}
          description={t("attendance.filters.pickRangeHint")}
        />
      )}
      {explained && <ExceptionWhyDialog day={explained} name={nameOf(explained)} onClose={() => explain(null)} />}
      {fixed && <CorrectionForm hr day={fixed.workDate} employeeId={fixed.employeeId} onClose={() => fix(null)} />}
    </>
  );
}

/** The chart names who works here now; the others, and all for a reader without it, are looked up one by one. */
function useNames(me: Me, days: DailyAttendance[] = []) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { chart, person } = useOrgNames(me);
  // True once the chart is there, or at once for a reader who may not read it. Until then nobody
  // counts as unnamed; otherwise people the chart is about to name would be requested one by one.
  const isChartDone = Boolean(chart) || !canReadOrgChart(me);
  // The Set reduces several days of one person to a single lookup: five rows of two people missing
  // from the chart lead to two queries.
  const unnamed = new Set(isChartDone ? days.flatMap(({ employeeId }) => (person(employeeId) ? [] : employeeId)) : []);
  // The answers also land in the query cache, where the disabled query in PersonName reads them.
  // Without these lookups the table cells would have no request of their own to name people
  // outside the chart.
  const lookedUp = useQueries({
    queries: Array.from(unnamed, employeeQuery),
    // Answers still without data are skipped, so the map grows as they arrive and a failed lookup
    // leaves the other names intact.
    combine: (answers) => new Map(answers.flatMap(({ data }) => (data ? [[data.id, nameOf(data)]] : []))),
  });
  // Tries the chart, then the lookups, then a neutral word. The result is always text, which the
  // search needs in order to lowercase it.
  return ({ employeeId }: DailyAttendance) => person(employeeId) || lookedUp.get(employeeId) || t("attendance.someone");
}
