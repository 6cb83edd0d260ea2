/*
 * Creates a roster period for a department from a first and a last day. The form checks the length
 * of the period before the command sends it, and the created roster goes to onCreated, so that the
 * caller can select it.
 */
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { useForm } from "../../client/kit/use-form";
import { addDays, todayIsoDate } from "../../client/prefs/days";
import { useT } from "../../client/prefs/translate";
import type { Roster } from "../../contracts/rosters";
import type { CreateRoster } from "../../contracts/rosters-bodies";
import { useAttendanceFormat } from "../attendance-format";
import { weekStart } from "../week-start";
import { longestPeriod } from "./roster-changes";
import { createRosterPeriod, refreshRosters } from "./roster-data";

type NewRosterDialogProps = { departmentId: string; onCreated: (roster: Roster) => void; onClose: () => void };

/** A period to plan, at first the next week. */
export function NewRosterDialog({ departmentId, onCreated, onClose }: NewRosterDialogProps) {
  const t = useT();
  const { count } = useAttendanceFormat();
  const create = useCommand({
    send: (period: Pick<CreateRoster, "fromDate" | "toDate">) => createRosterPeriod({ departmentId, ...period }),
    refresh: refreshRosters,
    onDone: onCreated,
  });
  // Computed once on mount, so the defaults do not move if midnight passes while the dialog is
  // open. The first day is seven days after the start of this week, and the last is six days
  // later, which makes seven days with both ends counted.
  const [initial] = useState(() => {
    const fromDate = addDays(weekStart(todayIsoDate()), 7);
    return { fromDate, toDate: addDays(fromDate, 6) };
  });
  // Both ends count, so the last day must come before fromDate plus longestPeriod. From 5 April,
  // 42 days on is 17 May: 16 May is the latest that passes. An end before the start gets the same
  // message.
  const { field, submit } = useForm(
    initial,
    ({ fromDate, toDate }) => ({
      toDate: (toDate < fromDate || toDate >= addDays(fromDate, longestPeriod)) && [
        "roster.tooLong",
        { days: count("days", longestPeriod) },
      ],
    }),
    create.error,
  );
  return (
    <FormDialog
      title={t("roster.new")}
      columns={2}
      command={create}
      submitLabel={t("roster.create")}
      onSubmit={submit(create.run)}
      onClose={onClose}
    >
      <DateField label={t("leave.request.from")} withAsterisk {...field("fromDate")} />
      <DateField label={t("leave.request.to")} withAsterisk {...field("toDate")} />
    </FormDialog>
  );
}
