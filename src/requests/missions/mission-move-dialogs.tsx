/*
 * Offers the dialogs for what can happen to an existing mission: cancelling it, reporting the
 * return and confirming that return. Each builds a command that sends the change, refreshes the
 * missions and then closes the dialog. Cancelling and confirming use the shared reason dialog,
 * while the report has a small form of its own.
 */
import { Textarea } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { isolate } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import { type Mission, missionReportMaxLength } from "../../contracts/missions";
import { confirmRequest, fetchRequest } from "../requests-data";
import { cancelMission, refreshMissions, reportMissionReturn } from "./missions-data";

export type MissionMoveDialogProps = { mission: Mission; onClose: () => void };

export function CancelMissionDialog({ mission, onClose }: MissionMoveDialogProps) {
  const t = useT();
  // The whole mission is passed on, not just its id, together with the reason from the dialog.
  const cancel = useCommand({
    send: (reason: ReasonInput) => cancelMission(mission, reason),
    refresh: refreshMissions,
    onDone: onClose,
  });
  return (
    <ReasonDialog
      action="missions.mission.cancelled"
      title={t("missions.cancel.title")}
      intro={t("missions.cancel.intro")}
      labels={["missions"]}
      submitLabel={t("missions.cancel.submit")}
      danger
      command={cancel}
      onSubmit={cancel.run}
      onClose={onClose}
    />
  );
}

/** The traveller is back, and says since when. */
export function ReportReturnDialog({ mission, onClose }: MissionMoveDialogProps) {
  const t = useT();
  // The form's day is sent as actualToDate. A report of blanks only is left out, and any other is
  // trimmed.
  const send = useCommand({
    send: ({ day: actualToDate, report }: { day: string; report: string }) =>
      reportMissionReturn(mission, { actualToDate, ...(report.trim() && { report: report.trim() }) }),
    refresh: refreshMissions,
    onDone: onClose,
  });
  // Starts from the planned end. The traveller may be back earlier or later than planned, but not
  // before the first day: for a mission from the 7th, the 6th is refused and the 7th passes.
  const { field, submit } = useForm(
    { day: mission.toDate, report: "" },
    ({ day }) => ({ day: day < mission.fromDate && "missions.form.datesInvalid" }),
    send.error,
  );
  return (
    <FormDialog
      title={t("missions.return.title")}
      intro={t("missions.return.intro")}
      submitLabel={t("missions.return.submit")}
      command={send}
      onSubmit={submit(send.run)}
      onClose={onClose}
    >
      <DateField label={t("missions.return.day")} withAsterisk {...field("day", "actualToDate")} />
      <Textarea label={t("missions.return.report")} rows={3} maxLength={missionReportMaxLength} {...field("report")} />
    </FormDialog>
  );
}

/** Confirms the return of a traveller, on the day told or another. */
export function ConfirmReturnDialog({ mission, onClose }: MissionMoveDialogProps) {
  const t = useT();
  // The day the traveller reported, or the planned end if none was reported.
  const told = mission.actualToDate ?? mission.toDate;
  const [day, setDay] = useState(told);
  // The request is fetched at the moment of confirming, so the confirmation works on its present
  // state and not on what the page loaded earlier. The day is sent only if it was changed: with
  // the 10th told and the 10th kept, the request carries just the reason.
  const confirm = useCommand({
    send: async (reason: ReasonInput) =>
      confirmRequest(await fetchRequest(mission.requestId), { ...reason, ...(day !== told && { actualToDate: day }) }),
    refresh: refreshMissions,
    onDone: onClose,
  });
  // The report is free text placed inside a translated sentence, so it is isolated to keep its
  // writing direction from disturbing the words around it.
  const report = mission.report ? isolate(mission.report) : t("missions.confirm.noReport");
  // Clearing the date field brings back the day told, so there is always a day to confirm.
  return (
    <ReasonDialog
      action="requests.request.confirmed"
      title={t("missions.confirm.title")}
      intro={t("missions.confirm.intro", { report })}
      labels={["missions"]}
      submitLabel={t("missions.confirm.submit")}
      command={confirm}
      onSubmit={confirm.run}
      onClose={onClose}
    >
      <DateField
        label={t("missions.confirm.day")}
        withAsterisk
        value={day}
        onChange={(chosen) => setDay(chosen || told)}
      />
    </ReasonDialog>
  );
}
