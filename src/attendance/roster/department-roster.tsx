/*
 * Shows the roster periods of one department: a toolbar to pick department and period, the editor
 * for the period in view, and the shift swaps below. The picked department decides which list of
 * periods is fetched, and periodIn then turns that list and the chosen id into the period on show.
 * The toolbar and the page body both go through periodIn, so they agree even when the chosen id is
 * empty or not in the list. Period then loads the full roster and the shifts, and works out whom
 * the editor lists.
 */
import { Button, Stack } from "@mantine/core";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { skipToken, useQuery } from "@tanstack/react-query";
import { useMemo, useState } from "react";
import { useKept } from "../../client/kit/kept";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Me } from "../../contracts/me";
import type { Roster } from "../../contracts/rosters";
import { type OrgNames, useOrgNames } from "../../employees/org-data";
import { AttendanceHubFrame } from "../attendance-hub";
import { shiftsQuery } from "../schedules-data";
import classes from "./roster.module.css";
import { rosterPeriodQuery, rosterPeriodsQuery } from "./roster-data";
import { RosterEditor } from "./roster-editor";
import { ShiftSwapsSection } from "./shift-swaps-section";

/**
 * The dynamic import keeps the dialog's code out of this module, to be fetched when it is needed.
 */
const NewRosterDialog = lazyDialog(() => import("./new-roster-dialog"), "NewRosterDialog");

/** The plans of a department, for whoever makes them or looks after its people. */
export function DepartmentRoster({ me, canEdit }: { me: Me; canEdit: boolean }) {
  const t = useT();
  const names = useOrgNames(me);
  // Undefined until the chart is there, and also when the user is not in it.
  const own = names.chart?.people.find(({ employeeId }) => employeeId === me.user.employeeId)?.departmentId;
  const [picked, pick] = useKept<string | null>("department", null);
  const [periodId, choose] = useKept("period", "");
  const [isAdding, setAdding] = useState(false);
  // A picked department wins over the user's own. An empty string counts as picked, because ??
  // passes over only null and undefined, so a cleared filter does not jump back to the own
  // department.
  const departmentId = picked ?? own ?? "";
  // Without a department, skipToken replaces the query function, so no request goes out with an
  // empty id.
  const periods = useQuery({
    ...rosterPeriodsQuery(departmentId),
    ...(!departmentId && { queryFn: skipToken }),
  });
  // The check for undefined holds the button back until the list has loaded. Its length then
  // decides the place: the primary action for an empty list, the further actions otherwise.
  const canAdd = canEdit && periods.data !== undefined;
  const add = { label: t("roster.new"), icon: <IconPlus size={18} />, onClick: () => setAdding(true) };
  return (
    <AttendanceHubFrame
      description={t("roster.introManager")}
      moreActions={[canAdd && periods.data.length > 0 && add]}
      primaryAction={
        canAdd &&
        periods.data.length === 0 && (
          <Button leftSection={add.icon} onClick={add.onClick}>
            {add.label}
          </Button>
        )
      }
    >
      <Periods
        names={names}
        departmentId={departmentId}
        periods={periods.data}
        periodId={periodId}
        onPick={(id) => {
          // The period id belongs to the department that was left, so it is cleared together with
          // the pick and periodIn chooses afresh.
          pick(id);
          choose("");
        }}
        onChoose={choose}
      />
      {departmentId ? (
        <QueryView
          query={periods}
          isKept
          isEmpty={(list) => list.length === 0}
          empty={<EmptyState card title={t("roster.empty")} description={t("roster.emptyHint")} />}
        >
          {(list) => {
            // Undefined only for an empty list. The key remounts Period for another id, so the
            // week in view and the unsaved changes of one period do not carry over into the next.
            const period = periodIn(list, periodId);
            return period && <Period key={period.id} period={period} periods={list} names={names} canEdit={canEdit} />;
          }}
        </QueryView>
      ) : (
        <EmptyState compact card title={t("roster.pickDepartmentHint")} />
      )}
      <ShiftSwapsSection me={me} names={names} />
      {isAdding && (
        <NewRosterDialog
          departmentId={departmentId}
          onClose={() => setAdding(false)}
          onCreated={({ id }) => {
            // As long as the list does not hold the new id yet, periodIn falls back to another
            // period.
            choose(id);
            setAdding(false);
          }}
        />
      )}
    </AttendanceHubFrame>
  );
}

/** The chosen one, else the one that is on, or the next, or the last. */
const periodIn = (periods: Roster[], id: string) =>
  periods.find((one) => one.id === id) ?? periods.find(({ toDate }) => toDate >= todayIsoDate()) ?? periods.at(-1);

type PeriodsProps = {
  names: OrgNames;
  departmentId: string;
  periods?: Roster[];
  periodId: string;
  onPick: (departmentId: string) => void;
  onChoose: (periodId: string) => void;
};

/**
 * The period filter appears only once there are periods. Its value is the result of periodIn and
 * not the raw id, so the default period is shown as selected before anybody chooses.
 */
function Periods({ names, departmentId, periods = [], periodId, onPick, onChoose }: PeriodsProps) {
  const t = useT();
  const { date } = useFormat();
  return (
    <Toolbar
      filters={
        <>
          <ToolbarFilter
            label={t("roster.department")}
            allLabel={t("roster.pickDepartment")}
            options={names.options.departments}
            value={departmentId}
            onChange={onPick}
          />
          {periods.length > 0 && (
            <div className={classes.period}>
              <ToolbarFilter
                label={t("roster.period")}
                allLabel={false}
                options={periods.map(({ id, fromDate, toDate, status }) => ({
                  value: id,
                  label: `${date(fromDate)} – ${date(toDate)} · ${t(`roster.status.${status}`)}`,
                }))}
                value={periodIn(periods, periodId)?.id ?? ""}
                onChange={onChoose}
              />
            </div>
          )}
        </>
      }
    />
  );
}

/**
 * The list in periods must be sorted earliest first, since the last one that ends before this
 * period starts is taken as the previous one. With periods ending on 4 and 11 April and this one
 * starting on 12 April, that is the one ending on 11 April.
 */
type PeriodProps = { period: Roster; periods: Roster[]; names: OrgNames; canEdit: boolean };

function Period({ period, periods, names, canEdit }: PeriodProps) {
  const t = useT();
  const roster = useQuery(rosterPeriodQuery(period.id));
  const shifts = useQuery(shiftsQuery);
  const { chart, person } = names;
  const entries = roster.data?.entries;
  // Lists the present members of the department first, then whoever has an entry in this roster
  // without being a member, so that the plans of somebody who is no longer in the department stay
  // visible. The memo also keeps the person objects the same between renders, which the grid's
  // rows compare by identity.
  const people = useMemo(() => {
    const members = chart?.people.filter(({ departmentId }) => departmentId === period.departmentId) ?? [];
    // The set drops the repeats, as a person has an entry for each planned day, and keeps the
    // order of first appearance.
    const ids = new Set([...members, ...(entries ?? [])].map(({ employeeId }) => employeeId));
    return [...ids].map((value) => ({ value, label: person(value) ?? t("attendance.someone") }));
  }, [chart, person, entries, period.departmentId, t]);
  return (
    <Stack>
      <QueryView query={shifts} isKept>
        {(known) => (
          <QueryView query={roster} isKept>
            {(current) => (
              <RosterEditor
                roster={current}
                previous={periods.filter(({ toDate }) => toDate < period.fromDate).at(-1)}
                people={people}
                shifts={known}
                canEdit={canEdit}
              />
            )}
          </QueryView>
        )}
      </QueryView>
    </Stack>
  );
}
