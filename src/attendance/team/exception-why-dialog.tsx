/*
 * Explains one attendance day in a dialog titled with the person's name and the formatted date;
 * the caller hands in the whole day record, so the badge and the explanation speak of the same
 * data and no query starts here.
 */
import { Stack } from "@mantine/core";
import { Dialog } from "../../client/kit/dialogs";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { DailyAttendance } from "../../contracts/attendance-days";
import { DayStatusBadge } from "../day-status-badge";
import { DayExplanation } from "../mine/my-day-row";

type ExceptionWhyDialogProps = { day: DailyAttendance; name: string; onClose: () => void };

export function ExceptionWhyDialog({ day, name, onClose }: ExceptionWhyDialogProps) {
  const t = useT();
  const date = useFormat().weekday(day.workDate);
  return (
    <Dialog title={t("attendance.exceptions.whyTitle", { name, date })} onClose={onClose}>
      <Stack align="flex-start">
        <DayStatusBadge day={day} />
        <DayExplanation day={day} />
      </Stack>
    </Dialog>
  );
}
