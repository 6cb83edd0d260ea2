/*
 * Steps through the months and shows a card per legal entity for the chosen one. Access is checked
 * before the inner component mounts, so a reader without it starts neither query from here. The
 * org chart says which entities exist and the months query which of them have a record; an entity
 * without a record still gets its card.
 */
import { Title } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useKept } from "../../client/kit/kept";
import { QueryView } from "../../client/kit/query-view";
import { addMonths, monthOf, todayIsoDate } from "../../client/prefs/days";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import { canReadOrgChart } from "../../employees/access";
import { orgChartQuery } from "../../employees/org-data";
import { attendanceAccess } from "../access";
import classes from "../attendance.module.css";
import { AttendanceHubFrame, AttendanceHubNote } from "../attendance-hub";
import { attendanceMonthsQuery } from "../attendance-months-data";
import { MonthStepper } from "../month-stepper";
import { LegalEntityMonthCard } from "./legal-entity-month-card";

/** What a month still lacks before payroll, and its close. */
export function MonthPage() {
  const t = useT();
  const me = useMe();
  if (!me) return null;
  // Without the chart nobody can say which companies there are.
  const isOpen = attendanceAccess(me).closesMonth && canReadOrgChart(me);
  return (
    <AttendanceHubFrame description={t("attendance.monthPage.intro")}>
      {isOpen ? <Months /> : <AttendanceHubNote text={t("attendance.noAccess")} />}
    </AttendanceHubFrame>
  );
}

function Months() {
  const { month: monthName } = useFormat();
  const nameOf = useLocalizedName();
  // The current month is the latest one the stepper is given, but the page starts one month
  // earlier: in March 2024 it opens on February 2024.
  const latest = monthOf(todayIsoDate());
  const [month, setMonth] = useKept("month", addMonths(latest, -1));
  const months = useQuery(attendanceMonthsQuery(month));
  const chart = useQuery(orgChartQuery);
  // The nested views hold the cards back until both answers are there, so a missing row really
  // means no record and not a pending request. The month is part of each card's key: stepping to
  // another month mounts new cards, and a dialog left open for the old month cannot act on the new
  // one.
  return (
    <>
      <div className={classes.monthHead}>
        <MonthStepper month={month} latest={latest} onChange={setMonth}>
          <Title order={2} size="h3" aria-live="polite">
            {monthName(month)}
          </Title>
        </MonthStepper>
      </div>
      <QueryView query={months}>
        {(rows) => (
          <QueryView query={chart}>
            {({ legalEntities }) =>
              legalEntities.map((entity) => (
                <LegalEntityMonthCard
                  key={`${entity.id} ${month}`}
                  legalEntityId={entity.id}
                  name={nameOf(entity)}
                  month={month}
                  row={rows.find(({ legalEntityId }) => legalEntityId === entity.id)}
                  primary={legalEntities.length === 1}
                />
              ))
            }
          </QueryView>
        )}
      </QueryView>
    </>
  );
}
