import { NativeSelect, type NativeSelectProps, SegmentedControl, Text, Textarea } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useCommand } from "../../client/api/command";
import { uploadFile } from "../../client/api/files";
import { randomUuid } from "../../client/api/random-uuid";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FileField } from "../../client/kit/file-field";
import { FullRow } from "../../client/kit/full-row";
import { QueryView } from "../../client/kit/query-view";
import { TimeField } from "../../client/kit/time-field";
import { useForm } from "../../client/kit/use-form";
import { isIsoDate } from "../../client/prefs/days";
import { factLine } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import { correctionKinds, correctionReasons } from "../../contracts/attendance-corrections";
import { punchDirections } from "../../contracts/shared-lists";
import { refreshAttendance } from "../attendance-data";
import { useAttendanceFormat } from "../attendance-format";
import { createCorrectionForEmployee, createMyCorrection, punchesQuery } from "../my-attendance-data";
import {
  bodyOfCorrection,
  type CorrectionInput,
  checkCorrection,
  emptyCorrection,
  makesPunch,
  takesPunchAway,
} from "./correction";

type CorrectionFormProps = {
  /** The day to start with. */
  day: string;
  employeeId: string;
  /** HR corrects somebody else's day, at once. */
  hr?: boolean;
  onClose: () => void;
};

/** The server knows a correction that comes twice by its id: sent again as it was, a form keeps it. */
const ids = new WeakMap<CorrectionInput, string>();
function idOf(form: CorrectionInput) {
  const id = ids.get(form) ?? randomUuid();
  ids.set(form, id);
  return id;
}

export function CorrectionForm({ day, employeeId, hr = false, onClose }: CorrectionFormProps) {
  const t = useT();
  const me = useMe();
  const { weekday } = useAttendanceFormat();
  const correction = useCommand({
    send: async (form: CorrectionInput) => {
      const { file } = form;
      const attached = file && { attachmentFileId: (await uploadFile(file, file.name, "attendance_correction")).id };
      const body = { ...bodyOfCorrection(form), ...attached };
      return hr
        ? createCorrectionForEmployee({ employeeId, ...body })
        : createMyCorrection({ id: idOf(form), ...body });
    },
    refresh: refreshAttendance,
    onDone: onClose,
  });
  const initial = { ...emptyCorrection, workDate: day };
  const { values, set, field, submit } = useForm(initial, checkCorrection, correction.error);
  const { workDate, kind } = values;
  return (
    <FormDialog
      title={t(hr ? "attendance.correction.hrTitle" : "attendance.correction.title")}
      columns={2}
      command={correction}
      submitLabel={t(hr ? "attendance.correction.saveHr" : "attendance.correction.send")}
      onSubmit={submit(correction.run)}
      onClose={onClose}
    >
      <FullRow>
        <DateField
          label={t("attendance.correction.day")}
          description={isIsoDate(workDate) && weekday(workDate)}
          withAsterisk
          {...field("workDate")}
          onChange={(chosen) => set({ workDate: chosen, targetPunchId: "" })}
        />
      </FullRow>
      <FullRow>
        <SegmentedControl
          fullWidth
          aria-label={t("attendance.correction.title")}
          data={correctionKinds.map((value) => ({ value, label: t(`attendance.correction.kinds.${value}`) }))}
          value={kind}
          onChange={(chosen) => set({ kind: chosen })}
        />
      </FullRow>
      {takesPunchAway(values) && (
        <FullRow>
          <PunchField employeeId={employeeId} day={workDate} {...field("targetPunchId")} />
        </FullRow>
      )}
      {makesPunch(values) && (
        <>
          <TimeField label={t("attendance.correction.time")} withAsterisk {...field("time", "punchAt")} />
          <NativeSelect
            label={t("attendance.correction.direction")}
            data={[
              { value: "", label: t("attendance.correction.anyDirection") },
              ...punchDirections.map((value) => ({ value, label: t(`attendance.direction.${value}`) })),
            ]}
            {...field("direction")}
          />
        </>
      )}
      <FullRow>
        <NativeSelect
          label={t("attendance.reason.code")}
          withAsterisk
          data={[
            { value: "", label: t("attendance.reason.pick") },
            ...correctionReasons.map((value) => ({ value, label: t(`attendance.correction.reasons.${value}`) })),
          ]}
          {...field("reasonCode")}
        />
      </FullRow>
      <FullRow>
        <Textarea
          label={t("attendance.correction.note")}
          description={t("attendance.reason.noHealth")}
          withAsterisk={values.reasonCode === "other"}
          rows={2}
          maxLength={500}
          {...field("note")}
        />
      </FullRow>
      {hasPermission(me, "file.upload") && (
        <FullRow>
          <FileField
            label={t("attendance.correction.attachment")}
            description={t("attendance.correction.attachmentHint")}
            accept="application/pdf,image/jpeg,image/png"
            {...field("file", "attachmentFileId")}
          />
        </FullRow>
      )}
      {hr && (
        <FullRow>
          <Text size="sm" c="dimmed">
            {t("attendance.correction.hrHint")}
          </Text>
        </FullRow>
      )}
    </FormDialog>
  );
}

type PunchFieldProps = Pick<NativeSelectProps, "value" | "onChange" | "error"> & { employeeId: string; day: string };

/** The punches of a day that still count. */
function PunchField({ employeeId, day, ...field }: PunchFieldProps) {
  const t = useT();
  const { time } = useAttendanceFormat();
  const punches = useQuery({ ...punchesQuery(employeeId, day), enabled: isIsoDate(day) });
  return (
    <QueryView query={punches} loading="inline" isKept>
      {(known) => (
        <NativeSelect
          label={t("attendance.correction.target")}
          withAsterisk
          data={[
            { value: "", label: t("attendance.correction.pickPunch") },
            ...known
              .filter(({ voided, voidsPunchId }) => !voided && !voidsPunchId)
              .map(({ id, punchedAt, source }) => ({
                value: id,
                label: factLine(time(punchedAt), t(`attendance.sources.${source}`)),
              })),
          ]}
          {...field}
        />
      )}
    </QueryView>
  );
}
