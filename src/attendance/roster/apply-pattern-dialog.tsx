/*
 * A dialog that fills a roster for chosen people from a work schedule of the kind "pattern",
 * starting at a chosen date. The form begins with everybody selected and the roster's first day.
 * Submitting runs the apply command, which sends the form, passes the answer to keepRoster with
 * the query cache, and closes the dialog when done.
 */
import { NativeSelect } from "@mantine/core";
import { useQuery, useQueryClient } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { ChoiceChips } from "../../client/kit/choice-chips";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { QueryView } from "../../client/kit/query-view";
import { useForm } from "../../client/kit/use-form";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Roster } from "../../contracts/rosters";
import { workSchedulesQuery } from "../schedules-data";
import { applyRosterPattern, keepRoster, refreshRosters } from "./roster-data";
import type { Person } from "./roster-grid";

type ApplyPatternDialogProps = { roster: Roster; people: Person[]; onClose: () => void };

/** Plans people by the days of a work schedule that repeat. */
export function ApplyPatternDialog({ roster, people, onClose }: ApplyPatternDialogProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const cache = useQueryClient();
  const schedules = useQuery(workSchedulesQuery);
  // State without a setter keeps the values from the first render, so a parent that passes a new
  // people array does not change what the form started from.
  const [initial] = useState({
    workScheduleId: "",
    fromDate: roster.fromDate,
    employeeIds: people.map(({ value }) => value),
  });
  const apply = useCommand({
    send: ({ employeeIds, ...form }: typeof initial) => {
      // The ids go out in the order of people and not in that of the clicks: with people a, b, c
      // and a selection of c, a, the list sent is a, c. An id that is no longer among people is
      // left out.
      const inOrder = people.flatMap(({ value }) => (employeeIds.includes(value) ? value : []));
      return applyRosterPattern(roster, { ...form, employeeIds: inOrder }).then(keepRoster(cache));
    },
    refresh: refreshRosters,
    onDone: onClose,
  });
  // The form's own check finds no errors. A missing schedule or an empty selection is stopped by
  // the disabled submit button instead, and apply.error brings in what went wrong with the
  // command.
  const { values, field, submit } = useForm(initial, () => ({}), apply.error);
  return (
    <FormDialog
      title={t("roster.applyPattern")}
      command={apply}
      submitLabel={t("roster.apply")}
      disabled={!values.workScheduleId || values.employeeIds.length === 0}
      onSubmit={submit(apply.run)}
      onClose={onClose}
    >
      <QueryView query={schedules} loading="inline" isKept>
        {(known) => (
          <NativeSelect
            label={t("attendance.schedules.kinds.pattern")}
            withAsterisk
            data={[
              { value: "", label: t("roster.pickPattern") },
              ...known
                .filter(({ kind }) => kind === "pattern")
                .map((schedule) => ({ value: schedule.id, label: nameOf(schedule) })),
            ]}
            {...field("workScheduleId")}
          />
        )}
      </QueryView>
      <DateField
        label={t("leave.holidays.from")}
        withAsterisk
        minDate={roster.fromDate}
        maxDate={roster.toDate}
        {...field("fromDate")}
      />
      <ChoiceChips label={t("roster.people")} options={people} {...field("employeeIds")} />
    </FormDialog>
  );
}
