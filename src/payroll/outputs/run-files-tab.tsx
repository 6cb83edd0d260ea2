/*
 * Lists the files of a run, offers a form to request more, and opens the dialogs that belong to a
 * single file. The query for the list is the shared source: the form and the regeneration refresh
 * it by run id, and the rows and the failure alert are drawn from its result. The rows report a
 * click through callbacks, and this component alone decides which dialog is open.
 */
import { Alert, Stack, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { Dialog } from "../../client/kit/dialogs";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { RowList } from "../../client/kit/row-list";
import { DateText } from "../../client/kit/values";
import { useT } from "../../client/prefs/translate";
import type { PayrollOutput } from "../../contracts/payroll-outputs";
import type { PayrollRun } from "../../contracts/payroll-runs";
import { OutputRequestForm } from "./output-request-form";
import { OutputRow } from "./output-row";
import { outputDownloadsQuery, payrollOutputsQuery, refreshOutputs, regeneratePayrollOutput } from "./outputs-data";

/** The files that come of a locked run. */
export function RunFilesTab({ run }: { run: PayrollRun }) {
  const t = useT();
  const outputs = useQuery(payrollOutputsQuery(run.id));
  // One state holds both the dialog and its file, so two dialogs cannot be open together and none
  // can be open without a file. The file is the one from the moment of the click; a poll that
  // replaces the list does not change it.
  const [open, setOpen] = useState<{ dialog: "regenerate" | "downloads"; output: PayrollOutput } | null>(null);
  const close = () => setOpen(null);
  // A failed file that has been replaced no longer counts, so the alert goes once a newer one has
  // taken its place, unless that one fails too. While the list is loading the value is undefined
  // and no alert shows.
  const hasFailed = outputs.data?.some(({ status, supersededAt }) => status === "failed" && !supersededAt);
  return (
    <Stack>
      <Text c="dimmed">{t("payrollOutputs.hint")}</Text>
      {hasFailed && (
        <Alert color="danger" role="alert">
          {t("payrollOutputs.failedNote")}
        </Alert>
      )}
      <QueryView
        query={outputs}
        isKept
        isEmpty={(list) => list.length === 0}
        empty={<EmptyState compact card title={t("payrollOutputs.empty")} />}
      >
        {(list) => (
          <RowList label={t("payrollOutputs.title")}>
            {list.map((output) => (
              <OutputRow
                key={output.id}
                output={output}
                onRegenerate={() => setOpen({ dialog: "regenerate", output })}
                onDownloads={() => setOpen({ dialog: "downloads", output })}
              />
            ))}
          </RowList>
        )}
      </QueryView>
      <OutputRequestForm runId={run.id} />
      {open?.dialog === "regenerate" && <RegenerateDialog runId={run.id} output={open.output} onClose={close} />}
      {open?.dialog === "downloads" && <OutputDownloadsDialog output={open.output} onClose={close} />}
    </Stack>
  );
}

type OutputDialogProps = { output: PayrollOutput; onClose: () => void };

/**
 * Asks for a reason before the file is made again. The request returns a job and not the file, so
 * the dialog closes when the command is done and the progress is then followed in the list.
 */
function RegenerateDialog({ runId, output, onClose }: OutputDialogProps & { runId: string }) {
  const t = useT();
  const command = useCommand({
    // The type of the reason is read from the request function's second parameter, so a change to
    // what the request accepts reaches this dialog through the type check.
    send: (reason: Parameters<typeof regeneratePayrollOutput>[1]) => regeneratePayrollOutput(output, reason),
    refresh: refreshOutputs(runId),
    onDone: onClose,
  });
  return (
    <ReasonDialog
      action="payrollOutputs.payrollOutput.regenerated"
      labels={["payroll"]}
      title={t("payrollOutputs.regenerate")}
      intro={t("payrollOutputs.regenerateIntro")}
      submitLabel={t("payrollOutputs.regenerate")}
      command={command}
      onSubmit={command.run}
      onClose={onClose}
    />
  );
}

/** When the file was taken. */
function OutputDownloadsDialog({ output, onClose }: OutputDialogProps) {
  const t = useT();
  // The dialog is mounted on demand, so past downloads are not requested for each row of the list
  // but for the one file whose dialog is opened.
  const downloads = useQuery(outputDownloadsQuery(output.id));
  return (
    <Dialog title={t("payrollOutputs.downloads")} onClose={onClose}>
      <QueryView
        query={downloads}
        isEmpty={(list) => list.length === 0}
        empty={<EmptyState compact title={t("payrollOutputs.noDownloads")} />}
      >
        {(list) => (
          <Stack gap="xs">
            {list.map(({ id, createdAt }) => (
              <Text key={id} size="sm">
                <DateText value={createdAt} withTime />
              </Text>
            ))}
          </Stack>
        )}
      </QueryView>
    </Dialog>
  );
}
