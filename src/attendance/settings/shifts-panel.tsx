/*
 * Lists the shifts in a table and opens the dialogs that add, edit or archive one. The rows come
 * from a query, while local state remembers which shift is being edited or archived. Adding is
 * different: the page owns that flag, because its header button sets it too, so the panel can only
 * ask for a change through onAdding. One dialog serves both adding and editing, told apart by
 * whether it is given a shift.
 */
import { Button, Group, Stack, Text } from "@mantine/core";
import IconArchive from "@tabler/icons-react/icons/IconArchive";
import IconPencil from "@tabler/icons-react/icons/IconPencil";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { StatusBadge } from "../../client/kit/status-badge";
import { type Column, DataTable } from "../../client/kit/table";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Shift } from "../../contracts/schedules";
import { useAttendanceFormat } from "../attendance-format";
import { ColorSwatch } from "../attendance-parts";
import { archiveShift, shiftsQuery } from "../schedules-data";

/**
 * Loaded on demand, so the dialogs' code stays out of the panel's own bundle until it is wanted.
 */
const ShiftDialog = lazyDialog(() => import("./shift-dialog"), "ShiftDialog");
const ArchiveDialog = lazyDialog(() => import("./archive-dialog"), "ArchiveDialog");

/**
 * A component rather than a plain function, because the format comes from a hook and the column
 * cells below are ordinary callbacks outside any component.
 */
const Minutes = ({ of }: { of: number }) => useAttendanceFormat().minutes(of);

/**
 * Shows a split shift as its two spans in one cell, joined by the Arabic comma. It is a component
 * for the same reason as Minutes.
 */
function Times({ segments }: Pick<Shift, "segments">) {
  const { span } = useAttendanceFormat();
  return segments.map(({ start, end }) => span(start, end)).join("، ");
}

/**
 * Kept outside the component, so the table gets the same array at every render; what depends on
 * language reaches the cells through their second argument.
 */
const columns: Column<Shift>[] = [
  {
    key: "name",
    header: "attendance.shifts.columns.name",
    cell: (shift, { nameOf }) => (
      <Group gap="xs" wrap="nowrap">
        <ColorSwatch color={shift.color} size={12} />
        {nameOf(shift)}
      </Group>
    ),
    phone: "title",
  },
  { key: "times", header: "attendance.shifts.columns.times", cell: (shift) => <Times {...shift} /> },
  {
    key: "required",
    header: "attendance.shifts.columns.required",
    // This figure comes with the shift itself; the form's own calculation serves only the dialog.
    cell: ({ requiredMinutes }) => <Minutes of={requiredMinutes} />,
  },
  {
    key: "break",
    header: "attendance.shifts.columns.break",
    // A break of 0 counts as none and shows a dash.
    cell: ({ breakMinutes }) => (breakMinutes ? <Minutes of={breakMinutes} /> : "—"),
    phone: "hidden",
  },
  {
    key: "night",
    header: "",
    cell: ({ isNight }, { t }) => isNight && <StatusBadge tone="info">{t("attendance.shifts.night")}</StatusBadge>,
    phone: "badge",
  },
];

/**
 * The stations tab builds its own props on this type, so a change here reaches it too.
 */
export type SettingsPanelProps = {
  /** The page's own button asks for a new one. */
  adding: boolean;
  onAdding: (isAdding: boolean) => void;
};

/** The working times that schedules and rosters are made of. */
export function ShiftsPanel({ adding, onAdding }: SettingsPanelProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const shifts = useQuery(shiftsQuery);
  // Null means no shift is being edited. The dialog opens when either this or the page's adding
  // flag is set, and with null it starts a new shift.
  const [edited, edit] = useState<Shift | null>(null);
  // Holds the whole shift, as the archive dialog needs its name and archiveShift takes the record.
  const [archived, archive] = useState<Shift | null>(null);
  // Waits for the list to be fetched, so that the dialog's code doesn't compete with the rows for
  // the first load.
  usePreload(ShiftDialog, shifts.isFetched);
  // Clears both ways of opening the dialog, since it doesn't know which was used; clearing only
  // one could leave it open.
  const close = () => {
    edit(null);
    onAdding(false);
  };
  return (
    <Stack>
      <Text size="sm" c="dimmed">
        {t("attendance.shifts.intro")}
      </Text>
      <QueryView
        query={shifts}
        isEmpty={(rows) => rows.length === 0}
        empty={
          <EmptyState
            card
            title={t("attendance.shifts.empty")}
            description={t("attendance.shifts.emptyHint")}
            action={
              <Button leftSection={<IconPlus size={18} />} onClick={() => onAdding(true)}>
                {t("attendance.shifts.add")}
              </Button>
            }
          />
        }
      >
        {(rows) => (
          <DataTable
            label={t("attendance.settings.tabs.shifts")}
            rows={rows}
            rowKey={({ id }) => id}
            rowLabel={nameOf}
            columns={columns}
            onRowClick={edit}
            actions={(shift) => [
              {
                label: t("attendance.edit"),
                buttonName: t("leave.types.editOf", { name: nameOf(shift) }),
                icon: <IconPencil size={16} />,
                // Does the same as a click on the row; the button gives the action a name of its
                // own that includes the shift's.
                onClick: () => edit(shift),
              },
              {
                label: t("attendance.archive"),
                icon: <IconArchive size={18} />,
                danger: true,
                // Only opens the confirmation; archiveShift runs from inside that dialog.
                onClick: () => archive(shift),
              },
            ]}
          />
        )}
      </QueryView>
      {(adding || edited) && <ShiftDialog shift={edited} onClose={close} />}
      {archived && (
        <ArchiveDialog name={nameOf(archived)} archive={() => archiveShift(archived)} onClose={() => archive(null)} />
      )}
    </Stack>
  );
}
