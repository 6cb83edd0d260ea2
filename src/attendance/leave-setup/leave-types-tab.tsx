/*
 * Lists the leave types and opens the dialogs for adding, editing and archiving them. One dialog
 * serves both adding, which the page asks for through a flag, and editing, for which the chosen
 * row is held here. Archiving has its own state and goes through a confirmation before anything is
 * sent.
 */
import IconArchive from "@tabler/icons-react/icons/IconArchive";
import IconPencil from "@tabler/icons-react/icons/IconPencil";
import { useState } from "react";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { QueryView } from "../../client/kit/query-view";
import { StatusBadge } from "../../client/kit/status-badge";
import { type Column, DataTable } from "../../client/kit/table";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { LeaveType } from "../../contracts/leave-types";
import { useLeaveTypes } from "../leave-data";
import { archiveLeaveType } from "../leave-setup-data";
import { approvalChoice } from "./leave-type-form";

/**
 * Both dialogs are imported on demand, and the second argument has to match the name that the
 * module exports.
 */
const LeaveTypeDialog = lazyDialog(() => import("./leave-type-dialog"), "LeaveTypeDialog");
const LeaveArchiveDialog = lazyDialog(() => import("./leave-archive-dialog"), "LeaveArchiveDialog");

/**
 * Defined outside the component so that the array stays the same between renders. Translation and
 * naming therefore reach the cells as an argument instead of through hooks.
 */
const columns: Column<LeaveType>[] = [
  {
    key: "name",
    header: "leave.types.columns.name",
    cell: (type, { nameOf }) => nameOf(type) || type.code,
    phone: "title",
  },
  { key: "facts", header: "leave.types.columns.facts", cell: (type) => <Facts type={type} /> },
  {
    key: "state",
    header: "leave.types.columns.state",
    // checkLeaveType accepts a per_event type without days only while it is switched off, so the
    // warning belongs to this branch. It marks a type that cannot be switched on in the form until
    // days are typed.
    cell: ({ active, entitlement }, { t }) =>
      active ? (
        <StatusBadge tone="success">{t("leave.types.on")}</StatusBadge>
      ) : (
        <>
          <StatusBadge tone="neutral">{t("leave.types.off")}</StatusBadge>{" "}
          {entitlement.kind === "per_event" && entitlement.days.length === 0 && (
            <StatusBadge tone="warning">{t("leave.types.needsDays")}</StatusBadge>
          )}
        </>
      ),
    phone: "badge",
  },
];

/** How a type is counted, where its days come from, and who approves it. */
function Facts({ type }: { type: LeaveType }) {
  const t = useT();
  const { decimal } = useFormat();
  const { entitlement } = type;
  // Kinds with a number to show come first. An unlimited type without a cap, and kinds whose days
  // are not typed, fall through to the plain name of the kind.
  const source = () => {
    if (entitlement.kind === "yearly_allowance")
      return t("leave.types.facts.yearly", { n: decimal(entitlement.days, 4) });
    if (entitlement.kind === "per_event") {
      // No days join to empty text, which selects the wording for an empty list below.
      const list = entitlement.days.map((days) => decimal(days, 4)).join("، ");
      return list ? t("leave.types.facts.perEvent", { list }) : t("leave.types.facts.perEventEmpty");
    }
    if (entitlement.kind === "unlimited" && entitlement.maxDaysPerYear)
      return t("leave.types.facts.capped", { n: decimal(entitlement.maxDaysPerYear, 4) });
    return t(`leave.types.kinds.${entitlement.kind}`);
  };
  return factLine(t(`leave.types.units.${type.unit}`), source(), t(`leave.types.stepsOptions.${approvalChoice(type)}`));
}

export type SetupTabProps = {
  /** The page's own button asks for a new one. */
  adding: boolean;
  /**
   * This tab calls it only with false, when its dialog closes.
   */
  onAdding: (isAdding: boolean) => void;
};

/** The kinds of leave that the company gives. */
export function LeaveTypesTab({ adding, onAdding }: SetupTabProps) {
  const t = useT();
  const localized = useLocalizedName();
  const types = useLeaveTypes();
  // Null also while adding, and the dialog takes a null type as a new one.
  const [edited, edit] = useState<LeaveType | null>(null);
  const [archived, archive] = useState<LeaveType | null>(null);
  // Preloading waits until the list has been fetched once, so the dialog's code does not compete
  // with that first request.
  usePreload(LeaveTypeDialog, types.isFetched);
  const nameOf = (type: LeaveType) => localized(type) || type.code;
  // The dialog is drawn while either of the two is set, so both are cleared; leaving one would
  // keep it open.
  const close = () => {
    edit(null);
    onAdding(false);
  };
  return (
    <>
      <QueryView query={types} isKept>
        {(rows) => (
          <DataTable
            label={t("leave.types.title")}
            rows={rows}
            rowKey={({ id }) => id}
            rowLabel={nameOf}
            columns={columns}
            onRowClick={edit}
            actions={(type) => [
              {
                label: t("leave.types.editShort"),
                buttonName: t("leave.types.editOf", { name: nameOf(type) }),
                icon: <IconPencil size={16} />,
                onClick: () => edit(type),
              },
              !type.isSystem && {
                label: t("leave.types.archive"),
                icon: <IconArchive size={18} />,
                danger: true,
                // Only opens the confirmation, and the request is sent from there. For a system
                // type the whole entry is false, so it offers no archiving.
                onClick: () => archive(type),
              },
            ]}
          />
        )}
      </QueryView>
      {(adding || edited) && <LeaveTypeDialog type={edited} onClose={close} />}
      {archived && (
        <LeaveArchiveDialog
          title={t("leave.types.archive")}
          send={() => archiveLeaveType(archived)}
          onClose={() => archive(null)}
        >
          {t("leave.types.archiveConfirm", { name: nameOf(archived) })}
        </LeaveArchiveDialog>
      )}
    </>
  );
}
