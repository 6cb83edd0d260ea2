import { Alert, Button, Group, Stack, Text } from "@mantine/core";
import IconCalendar from "@tabler/icons-react/icons/IconCalendar";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { uploadFile } from "../../client/api/files";
import { KeyValueList } from "../../client/kit/details";
import { Dialog, FormDialog } from "../../client/kit/dialogs";
import { FileField } from "../../client/kit/file-field";
import { CommandEnd, FormActions } from "../../client/kit/form";
import { useForm } from "../../client/kit/use-form";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { AttendanceDevice, PunchImport } from "../../contracts/devices";
import { fileMaxBytes } from "../../contracts/files";
import { actOnPunchImport, importDevicePunches, refreshDevices } from "./devices-data";

type PunchImportDialogProps = {
  device: AttendanceDevice;
  onMoveAcceptFrom: () => void;
  onClose: () => void;
};

/** Brings in the log that somebody copied from a device: read first, written when they say so. */
export function PunchImportDialog({ device, onMoveAcceptFrom, onClose }: PunchImportDialogProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const [read, setRead] = useState<PunchImport | null>(null);
  const title = t("devices.import.title", { name: nameOf(device) });
  if (!read) return <LogFileDialog device={device} title={title} onRead={setRead} onClose={onClose} />;
  return (
    <Dialog size="lg" title={title} onClose={onClose} closeOnClickOutside={false}>
      {read.status === "committed" ? (
        <Written device={device} done={read} onMoveAcceptFrom={onMoveAcceptFrom} onClose={onClose} />
      ) : (
        <Preview device={device} read={read} onWritten={setRead} onClose={onClose} />
      )}
    </Dialog>
  );
}

type LogFileDialogProps = {
  device: AttendanceDevice;
  title: string;
  onRead: (read: PunchImport) => void;
  onClose: () => void;
};

const noFile = { file: null as File | null };

function LogFileDialog({ device, title, onRead, onClose }: LogFileDialogProps) {
  const t = useT();
  const { number } = useFormat();
  const mb = number(fileMaxBytes / 1_048_576);
  const upload = useCommand({
    send: async ({ file }: typeof noFile) => {
      const stored = await uploadFile(file as File, (file as File).name, "punch_import");
      return importDevicePunches(device.id, stored.id);
    },
    refresh: refreshDevices,
    onDone: onRead,
  });
  const isTooBig = ({ file }: typeof noFile) => file !== null && file.size > fileMaxBytes;
  const { values, field, submit } = useForm(
    noFile,
    (form) => ({
      file: (!form.file && "employees.form.required") || (isTooBig(form) && ["devices.import.tooBig", { mb }]),
    }),
    upload.error,
  );
  const { error, ...file } = field("file");
  return (
    <FormDialog
      title={title}
      intro={t("devices.import.intro")}
      command={upload}
      submitLabel={t("devices.import.read")}
      onSubmit={submit(upload.run)}
      onClose={onClose}
    >
      <FileField
        label={t("devices.import.file")}
        description={t("devices.import.fileHint", { mb })}
        withAsterisk
        accept=".dat,.txt,text/plain"
        {...file}
        error={error ?? (isTooBig(values) && t("devices.import.tooBig", { mb }))}
      />
    </FormDialog>
  );
}

type PreviewProps = {
  device: AttendanceDevice;
  read: PunchImport;
  onWritten: (done: PunchImport) => void;
  onClose: () => void;
};

const counts = ["lines", "new", "existing", "invalid", "unmatchedPins"] as const;

function Preview({ device, read, onWritten, onClose }: PreviewProps) {
  const t = useT();
  const { date, number } = useFormat();
  const { summary } = read;
  const { earliest, latest } = summary;
  const act = useCommand({
    send: (action: "commit" | "cancel") => actOnPunchImport(read, action),
    refresh: refreshDevices,
    onDone: (answer, action) => (action === "commit" ? onWritten(answer) : onClose()),
  });
  const isRunning = (action: "commit" | "cancel") => act.pending && act.input === action;
  return (
    <Stack>
      <Text size="sm">{t("devices.import.previewIntro")}</Text>
      <KeyValueList
        columns={2}
        items={counts.map((name) => ({
          label: t(`devices.import.summary.${name}`),
          value: number(summary[name]),
        }))}
      />
      {earliest && latest && (
        <Text size="sm">
          {t("devices.import.period", { from: date(earliest.slice(0, 10)), to: date(latest.slice(0, 10)) })}
        </Text>
      )}
      {summary.unmatchedPins > 0 && <Text size="sm">{t("devices.import.unmatchedHint")}</Text>}
      <OlderPunchesWarning device={device} earliest={earliest} />
      <CommandEnd command={act}>
        <Group justify="flex-end" gap="sm">
          <Button variant="default" loading={isRunning("cancel")} onClick={() => act.run("cancel")}>
            {t("devices.import.cancel")}
          </Button>
          <Button disabled={summary.new === 0} loading={isRunning("commit")} onClick={() => act.run("commit")}>
            {t("devices.import.commit", { n: number(summary.new) })}
          </Button>
        </Group>
      </CommandEnd>
    </Stack>
  );
}

type WrittenProps = {
  device: AttendanceDevice;
  done: PunchImport;
  onMoveAcceptFrom: () => void;
  onClose: () => void;
};

function Written({ device, done: { summary }, onMoveAcceptFrom, onClose }: WrittenProps) {
  const t = useT();
  const { counted } = useFormat();
  return (
    <Stack>
      <Alert color="success" title={t("devices.import.doneTitle")}>
        {counted("devices.import.done", summary.new)}
      </Alert>
      <OlderPunchesWarning device={device} earliest={summary.earliest} onMove={onMoveAcceptFrom} />
      <FormActions submitLabel={t("devices.import.close")} onConfirm={onClose} />
    </Stack>
  );
}

type OlderPunchesWarningProps = { device: AttendanceDevice; earliest: string | null; onMove?: () => void };

/** Some of the file's punches lie before the day from which the device's count. */
function OlderPunchesWarning({ device: { acceptFrom }, earliest, onMove }: OlderPunchesWarningProps) {
  const t = useT();
  const { date } = useFormat();
  const first = earliest?.slice(0, 10);
  if (!first || first >= acceptFrom) return null;
  return (
    <Alert color="warning" title={t("devices.import.olderTitle")}>
      <Stack gap="sm" align="flex-start">
        {t("devices.import.older", { from: date(first), date: date(acceptFrom) })}
        {onMove && (
          <Button variant="default" size="compact-md" leftSection={<IconCalendar size={16} />} onClick={onMove}>
            {t("devices.acceptFrom.open")}
          </Button>
        )}
      </Stack>
    </Alert>
  );
}
