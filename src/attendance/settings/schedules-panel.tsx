/*
 * Lists the work schedules in a table, each with its kind and a one-line summary, and opens the
 * dialogs that add, change or archive them. Whether a new one is being added is the parent's
 * state, passed in as adding, while the schedule being edited or archived is kept here. The
 * summary turns the shift ids of a cycle into names with a second query, so it can render before
 * those names are known.
 */
import { Button, Stack, Text } from "@mantine/core";
import IconArchive from "@tabler/icons-react/icons/IconArchive";
import IconPencil from "@tabler/icons-react/icons/IconPencil";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { StatusBadge } from "../../client/kit/status-badge";
import { type Column, DataTable } from "../../client/kit/table";
import { factLine, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { WorkSchedule } from "../../contracts/schedules";
import { useAttendanceFormat } from "../attendance-format";
import { archiveWorkSchedule, shiftsQuery, workSchedulesQuery } from "../schedules-data";
import { useSlotLabel, type Weekday } from "./schedule-slots";
import type { SettingsPanelProps } from "./shifts-panel";

/**
 * Dialogs are loaded apart from the panel; each text must match the name its module exports.
 */
const WorkScheduleDialog = lazyDialog(() => import("./schedule-dialog"), "WorkScheduleDialog");
const ArchiveDialog = lazyDialog(() => import("./archive-dialog"), "ArchiveDialog");

/**
 * Defined once outside the component, so it cannot call hooks. Headers are translation keys, and
 * the cells get the translator and the naming function from the table.
 */
const columns: Column<WorkSchedule>[] = [
  {
    key: "name",
    header: "attendance.stations.columns.name",
    cell: (schedule, { nameOf }) => nameOf(schedule),
    phone: "title",
  },
  {
    key: "kind",
    header: "attendance.stations.columns.kind",
    cell: ({ kind, isDefault }, { t }) => (
      <>
        <StatusBadge tone="neutral">{t(`attendance.schedules.kinds.${kind}`)}</StatusBadge>{" "}
        {isDefault && <StatusBadge tone="success">{t("attendance.schedules.default")}</StatusBadge>}
      </>
    ),
    phone: "badge",
  },
  {
    key: "summary",
    header: "attendance.schedules.columns.summary",
    // A component and not a plain function, because the line needs hooks for the shifts and the
    // formats.
    cell: (schedule) => <Summary schedule={schedule} />,
  },
];

/** A schedule in a line. */
function Summary({ schedule }: { schedule: WorkSchedule }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { count, minutes } = useAttendanceFormat();
  // Each row asks for the shifts, but the same query is shared through the cache, so the rows do
  // not fetch it one by one.
  const { data: shifts } = useQuery(shiftsQuery);
  const { kind, anchorDate, workdays, dailyMinutes } = schedule;
  // Kinds without a cycle get an empty one. That lets the label hook below run before the first
  // return, as hooks must run in the same order at each render.
  const cycle = schedule.cycle ?? [];
  const dayOf = useSlotLabel(anchorDate, cycle.length);

  if (kind === "roster") return t("attendance.schedules.kindHints.roster");
  // Flexible and hours remain here: their workdays, then the time due per day.
  if (kind !== "pattern")
    return factLine(
      workdays?.map((day) => t(`attendance.weekdays.${day as Weekday}`)).join("، "),
      dailyMinutes !== null && minutes(dailyMinutes),
    );
  // More than a week would not fit on a line, so a cycle of 14 is given only as its number of
  // days.
  if (cycle.length > 7) return t("attendance.schedules.cycleDays", { days: count("days", cycle.length) });
  const shiftOf = (id: string | null) => {
    if (id === null) return t("attendance.schedules.restSlot");
    const shift = shifts?.find((each) => each.id === id);
    return shift ? nameOf(shift) : "—"; // not read yet, or archived: no day off
  };
  // A full week with an anchor names its days, as in "Sunday: Evening، Monday: Rest". A shorter
  // cycle falls on other weekdays each time round, so it lists the shifts in order without days.
  return cycle
    .map((id, slot) => (cycle.length === 7 && anchorDate ? `${dayOf(slot)}: ${shiftOf(id)}` : shiftOf(id)))
    .join("، ");
}

/** What the company expects of its people on each day. */
export function WorkSchedulesPanel({ adding, onAdding }: SettingsPanelProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const schedules = useQuery(workSchedulesQuery);
  const [edited, edit] = useState<WorkSchedule | null>(null);
  const [archived, archive] = useState<WorkSchedule | null>(null);
  usePreload(WorkScheduleDialog, schedules.isFetched);
  // The dialog is open while either state is set, so both are reset; resetting one could leave it
  // open, or turn an edit into an empty new form.
  const close = () => {
    edit(null);
    onAdding(false);
  };
  return (
    <Stack>
      <Text size="sm" c="dimmed">
        {t("attendance.schedules.intro")}
      </Text>
      <QueryView
        query={schedules}
        isEmpty={(rows) => rows.length === 0}
        empty={
          <EmptyState
            card
            title={t("attendance.schedules.empty")}
            description={t("attendance.schedules.emptyHint")}
            action={
              <Button leftSection={<IconPlus size={18} />} onClick={() => onAdding(true)}>
                {t("attendance.schedules.add")}
              </Button>
            }
          />
        }
      >
        {(rows) => (
          <DataTable
            label={t("attendance.settings.tabs.schedules")}
            rows={rows}
            rowKey={({ id }) => id}
            rowLabel={nameOf}
            columns={columns}
            onRowClick={edit}
            actions={(schedule) => [
              {
                label: t("attendance.edit"),
                buttonName: t("leave.types.editOf", { name: nameOf(schedule) }),
                icon: <IconPencil size={16} />,
                onClick: () => edit(schedule),
              },
              !schedule.isDefault && {
                label: t("attendance.archive"),
                icon: <IconArchive size={18} />,
                danger: true,
                // Only opens the dialog that asks; the request is sent from there. The default
                // schedule does not get this action.
                onClick: () => archive(schedule),
              },
            ]}
          />
        )}
      </QueryView>
      {(adding || edited) && <WorkScheduleDialog schedule={edited} onClose={close} />}
      {archived && (
        <ArchiveDialog
          name={nameOf(archived)}
          archive={() => archiveWorkSchedule(archived)}
          onClose={() => archive(null)}
        />
      )}
    </Stack>
  );
}
