/*
 * Edits one roster period week by week. Edits gather in a local map of changes that lies over the
 * saved plans, and the save bar appears as soon as that map holds something. Clicks with a brush
 * and drops both go through put, while copying, applying a pattern and publishing act on the saved
 * roster. The roster's status and canEdit decide together which of these are offered. A new roster
 * from the cache replaces the saved plans underneath and leaves the unsaved changes in place.
 */
import { Alert, Button, Group, Stack, Text } from "@mantine/core";
import IconCopy from "@tabler/icons-react/icons/IconCopy";
import IconRepeat from "@tabler/icons-react/icons/IconRepeat";
import IconSend from "@tabler/icons-react/icons/IconSend";
import { useQueryClient } from "@tanstack/react-query";
import { useMemo, useState } from "react";
import { useCommand } from "../../client/api/command";
import { ActionsMenu } from "../../client/kit/actions-menu";
import { CommandError } from "../../client/kit/form";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { EmptyState } from "../../client/kit/query-view";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { addDays } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Roster } from "../../contracts/rosters";
import type { Shift } from "../../contracts/schedules";
import { type Brush, Palette } from "./palette";
import classes from "./roster.module.css";
import { type Changes, change, daysBetween, type Plan, plansOf } from "./roster-changes";
import { copyRosterFrom, keepRoster, refreshRosterList } from "./roster-data";
import { type Person, RosterGrid } from "./roster-grid";
import { SaveBar } from "./save-bar";
import { WeekNavigator } from "./week-navigator";

const PublishDialog = lazyDialog(() => import("./publish-dialog"), "PublishDialog");
const ApplyPatternDialog = lazyDialog(() => import("./apply-pattern-dialog"), "ApplyPatternDialog");

export const rosterTones: Record<Roster["status"], Tone> = { draft: "neutral", published: "success", locked: "info" };

/**
 * May be shared by all editors because change returns a new map and never writes to the one it
 * gets.
 */
const noChanges: Changes = new Map();

/**
 * The people are those to show as rows, and the shifts serve both the palette and the names in the
 * cells.
 */
type RosterEditorProps = {
  roster: Roster;
  /** The period before it. */
  previous?: Roster;
  people: Person[];
  shifts: Shift[];
  canEdit: boolean;
};

/** One period: who works when, a week at a time. */
export function RosterEditor({ roster, previous, people, shifts, canEdit }: RosterEditorProps) {
  const t = useT();
  const { date } = useFormat();
  const cache = useQueryClient();
  const { fromDate, toDate, status, warnings = [] } = roster;
  const isDraft = status === "draft";
  // A published roster can still be edited by hand, but a locked one cannot. Filling and
  // publishing further down ask for a draft as well.
  const isEditable = canEdit && status !== "locked";
  // The first day of the week in view. It starts with the period itself, so weeks are counted from
  // the period's first day.
  const [start, setStart] = useState(fromDate);
  const [brush, setBrush] = useState<Brush>(null);
  const [changes, setChanges] = useState(noChanges);
  const [isPublishing, setPublishing] = useState(false);
  const [isApplying, setApplying] = useState(false);
  // Building the map walks over all the entries, so it is done again only for a new roster and not
  // for each change of brush or cell.
  const plans = useMemo(() => plansOf(roster), [roster]);
  const lastDay = addDays(start, 6);
  // The last week is cut off at the end of the period. For a period ending on 14 April, a start of
  // 12 April gives lastDay 18 April but only the days 12 to 14. Comparing the strings works
  // because ISO dates sort by time.
  const days = daysBetween(start, lastDay < toDate ? lastDay : toDate);

  // The copied roster goes straight into the cache, so only the lists are refreshed. Unsaved
  // changes still cover the copied plans in the grid.
  const copy = useCommand({
    send: (source: Roster) => copyRosterFrom(roster, source.id).then(keepRoster(cache)),
    refresh: refreshRosterList,
  });
  // Builds on the latest map and not on the one of this render, so several edits before the next
  // render all count.
  const put = (employeeId: string, day: string, plan: Plan) =>
    setChanges((before) => change(before, employeeId, day, plan));
  return (
    <Stack>
      <Group justify="space-between" gap="sm">
        <Group gap="sm">
          <StatusBadge tone={rosterTones[status]}>{t(`roster.status.${status}`)}</StatusBadge>
          <Text size="sm">{t("roster.range", { from: date(fromDate), to: date(toDate) })}</Text>
        </Group>
        <Group gap="sm">
          {isEditable && isDraft && (
            <ActionsMenu
              label={t("roster.fill")}
              items={[
                previous && {
                  label: t("roster.copyPrevious"),
                  icon: <IconCopy size={18} />,
                  disabled: copy.pending,
                  // The earlier period is the source of the copy, and the roster in view is the
                  // one that changes.
                  onClick: () => copy.run(previous),
                },
                {
                  label: t("roster.applyPattern"),
                  icon: <IconRepeat size={18} />,
                  // Only opens the dialog. The button to publish next to this menu is hidden while
                  // there are changes, because publishing sends just the roster's id and version
                  // and would leave unsaved cells out.
                  onClick: () => setApplying(true),
                },
              ]}
            />
          )}
          {isEditable && isDraft && changes.size === 0 && (
            <Button leftSection={<IconSend size={18} />} onClick={() => setPublishing(true)}>
              {t("roster.publish")}
            </Button>
          )}
        </Group>
      </Group>
      <CommandError command={copy} />
      {people.length > 0 ? (
        <>
          <RosterWarnings warnings={warnings} people={people} />
          <WeekNavigator start={start} onMove={setStart} from={fromDate} to={toDate} />
          {isEditable && <Palette shifts={shifts} brush={brush} onPick={setBrush} />}
          <RosterGrid
            people={people}
            days={days}
            shifts={shifts}
            plans={plans}
            changes={changes}
            editing={
              isEditable
                ? { onPress: (employeeId, day) => brush && put(employeeId, day, brush.plan), onDrop: put }
                : undefined
            }
          />
        </>
      ) : (
        <EmptyState compact card title={t("roster.noPeople")} description={t("roster.noPeopleHint")} />
      )}
      {changes.size > 0 && <SaveBar roster={roster} changes={changes} onChange={setChanges} />}
      {isPublishing && <PublishDialog roster={roster} onClose={() => setPublishing(false)} />}
      {isApplying && <ApplyPatternDialog roster={roster} people={people} onClose={() => setApplying(false)} />}
    </Stack>
  );
}

/**
 * A warning may name no employee, in which case its name is an empty string in the message.
 */
type RosterWarningsProps = { warnings: NonNullable<Roster["warnings"]>; people: Person[] };

/** What the planner should look at again. */
function RosterWarnings({ warnings, people }: RosterWarningsProps) {
  const t = useT();
  const { weekday } = useFormat();
  if (warnings.length === 0) return null;
  // Looks only among the people listed in the grid. An id that is not there also gives an empty
  // name.
  const nameOf = (id: string | null) => people.find(({ value }) => value === id)?.label ?? "";
  return (
    <Alert color="warning" title={t("roster.warningsTitle")}>
      <ul className={classes.warnings}>
        {warnings.map(({ code, date, employeeId, shiftId }) => (
          <li key={`${code} ${date} ${employeeId} ${shiftId}`}>
            {t(`roster.warnings.${code}`, { name: nameOf(employeeId), date: weekday(date) })}
          </li>
        ))}
      </ul>
    </Alert>
  );
}
