/*
 * Lets an employee trade one of their days for a colleague's. Both day selects are built from the
 * same days, and the form state holds the two dates and the colleague's id. Submitting passes
 * those values to requestShiftSwap through a command that also refreshes the roster queries and
 * closes the dialog when done.
 */
import { NativeSelect } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { useForm } from "../../client/kit/use-form";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { refreshRosters, requestShiftSwap } from "./roster-data";
import type { Person } from "./roster-grid";

type AskSwapDialogProps = {
  /** Those of the week that are still to come. */
  days: string[];
  colleagues: Person[];
  onClose: () => void;
};

/** Asks a colleague to trade shifts. */
export function AskSwapDialog({ days, colleagues, onClose }: AskSwapDialogProps) {
  const t = useT();
  const { weekday } = useFormat();
  const ask = useCommand({ send: requestShiftSwap, refresh: refreshRosters, onDone: onClose });
  // Both dates start on the first day, or on an empty string when there are no days, in which case
  // the form is disabled. State keeps the initial values the same object even if days arrives as a
  // new array.
  const [initial] = useState({ requesterDate: days[0] ?? "", colleagueEmployeeId: "", colleagueDate: days[0] ?? "" });
  // Only the colleague is checked: that select alone starts on a blank option, while the day
  // selects list nothing but real days.
  const { field, submit } = useForm(
    initial,
    ({ colleagueEmployeeId }) => ({ colleagueEmployeeId: !colleagueEmployeeId && "attendance.form.required" }),
    ask.error,
  );
  const dayOptions = days.map((day) => ({ value: day, label: weekday(day) }));
  return (
    <FormDialog
      title={t("roster.swaps.ask")}
      intro={t("roster.swaps.askHint")}
      command={ask}
      submitLabel={t("roster.swaps.send")}
      disabled={days.length === 0}
      onSubmit={submit(ask.run)}
      onClose={onClose}
    >
      <NativeSelect label={t("roster.swaps.myDay")} data={dayOptions} {...field("requesterDate")} />
      <NativeSelect
        label={t("roster.swaps.colleague")}
        withAsterisk
        data={[{ value: "", label: t("roster.swaps.pickColleague") }, ...colleagues]}
        {...field("colleagueEmployeeId")}
      />
      <NativeSelect label={t("roster.swaps.theirDay")} data={dayOptions} {...field("colleagueDate")} />
    </FormDialog>
  );
}
