/*
 * Shows an employee one week of their team's roster and lets them ask a colleague for a swap. The
 * chosen week start drives everything: the cells are queried by it, the people are drawn from
 * those cells, and the seven days become the columns. Grid then joins the cells with the shifts
 * for display. The same people and days feed the swap dialog, and existing swaps are listed below
 * the roster.
 */
import { Button } from "@mantine/core";
import IconArrowsExchange from "@tabler/icons-react/icons/IconArrowsExchange";
import { useQuery } from "@tanstack/react-query";
import { useMemo, useState } from "react";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { PageShell, Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { addDays, todayIsoDate } from "../../client/prefs/days";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Me } from "../../contracts/me";
import type { TeamRoster as Cells } from "../../contracts/rosters";
import { useOrgNames } from "../../employees/org-data";
import { shiftsQuery } from "../schedules-data";
import { weekStart } from "../week-start";
import { cellOf, daysBetween } from "./roster-changes";
import { teamRosterQuery } from "./roster-data";
import { RosterGrid } from "./roster-grid";
import { ShiftSwapsSection } from "./shift-swaps-section";
import { WeekNavigator } from "./week-navigator";

/**
 * Split off from the page and preloaded below once there is somebody to trade with.
 */
const AskSwapDialog = lazyDialog(() => import("./ask-swap-dialog"), "AskSwapDialog");

/**
 * Stands in until the week has arrived. The list of people is then empty, which keeps the swap
 * button disabled.
 */
const noCells: Cells = [];

/** Who of the employee's team works when, and the way to trade a shift. */
export function TeamRoster({ me }: { me: Me }) {
  const t = useT();
  const names = useOrgNames(me);
  // Given as a function so that today's date is read on the first render only; a later render does
  // not pull the user back to the current week.
  const [start, setStart] = useState(() => weekStart(todayIsoDate()));
  const [isAsking, setAsking] = useState(false);
  const cells = useQuery(teamRosterQuery(start));
  // Taken from the cells, not from a list of staff, so a person without a cell in the shown week
  // has no row and cannot be asked.
  const people = usePeople(cells.data ?? noCells, me.user.employeeId);
  // Nobody can trade with themselves, so the user's own entry is left out of the choice.
  const colleagues = people.filter(({ value }) => value !== me.user.employeeId);
  // Adding six days gives a full week: a start of 5 April ends on 11 April. The dialog receives
  // only those later than today.
  const days = daysBetween(start, addDays(start, 6));
  usePreload(AskSwapDialog, colleagues.length > 0);
  return (
    <PageShell
      title={t("nav.items.myAttendance")}
      description={t("roster.intro")}
      primaryAction={
        <Button
          leftSection={<IconArrowsExchange size={18} />}
          disabled={colleagues.length === 0}
          onClick={() => setAsking(true)}
        >
          {t("roster.swaps.ask")}
        </Button>
      }
    >
      <Section title={t("roster.title")} action={<WeekNavigator start={start} onMove={setStart} />}>
        <QueryView
          query={cells}
          isEmpty={(list) => list.length === 0}
          empty={<EmptyState compact card title={t("roster.teamEmpty")} description={t("roster.teamEmptyHint")} />}
        >
          {(list) => <Grid cells={list} people={people} days={days} />}
        </QueryView>
      </Section>
      <ShiftSwapsSection me={me} names={names} />
      {isAsking && (
        <AskSwapDialog
          days={days.filter((day) => day > todayIsoDate())}
          colleagues={colleagues}
          onClose={() => setAsking(false)}
        />
      )}
    </PageShell>
  );
}

/** In the order in which they come. */
function usePeople(cells: Cells, ownId: string | null) {
  const t = useT();
  const nameOf = useLocalizedName();
  // Somebody has a cell for each planned day, and the Map folds these into one entry. A repeated
  // key keeps its first place, so the order of the rows follows the first cell of each person.
  const people = new Map(
    cells.map(({ employeeId, nameAr = null, nameEn = null }) => {
      // An empty name falls through to the general word too, hence || and not ??.
      const name = nameOf({ nameAr, nameEn }) || t("attendance.someone");
      return [employeeId, employeeId === ownId ? t("roster.me", { name }) : name];
    }),
  );
  return Array.from(people, ([value, label]) => ({ value, label }));
}

type GridProps = { cells: Cells; people: { value: string; label: string }[]; days: string[] };

/**
 * Waits for the shifts before drawing the roster. If they cannot be read, QueryView takes the
 * grid's place, so a planned day is never shown without its shift.
 */
function Grid({ cells, people, days }: GridProps) {
  const shifts = useQuery(shiftsQuery);
  // Keyed by person and day together, which lets the grid look up a cell directly. Memoised so
  // that the map stays the same object until the cells change.
  const plans = useMemo(
    () => new Map(cells.map(({ employeeId, workDate, shiftId }) => [cellOf(employeeId, workDate), shiftId])),
    [cells],
  );
  return (
    <QueryView query={shifts}>
      {(known) => <RosterGrid people={people} days={days} shifts={known} plans={plans} />}
    </QueryView>
  );
}
