import { Alert, Button, Group, Stack, Text } from "@mantine/core";
import { useId, useState } from "react";
import { useCommand } from "../../client/api/command";
import { Stat, StatGrid } from "../../client/kit/details";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { Section } from "../../client/kit/page";
import { NumberText } from "../../client/kit/values";
import { localIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { type ImportJob, importErrorsFileName } from "../../contracts/employee-import";
import { DownloadButton } from "./download-button";
import { ImportConfirmForm } from "./import-confirm";
import { cancelImport, downloadImportErrorFile, refreshImport } from "./import-data";
import { useImportErrorText } from "./import-error-text";
import { ImportIssuesList, ImportUpdatedRows } from "./import-issues";
import { ImportUploadForm } from "./import-upload";

type ImportReportProps = {
  job: ImportJob;
  /** Its errors were found while writing. */
  isAfterCommit: boolean;
  /** Takes the import as an upload, a confirmation or a cancellation has left it. */
  onMoved: (job: ImportJob) => void;
};

/** What the server found in the file, and the ways on from there. */
export function ImportReport({ job, isAfterCommit, onMoved }: ImportReportProps) {
  const t = useT();
  const { moment } = useFormat();
  const fileFieldId = useId();
  const isReady = job.status === "validated";
  const hasIssues = job.errorCount + job.warningCount > 0;
  return (
    <>
      <Section variant="card" title={t("import.report.title")}>
        <Verdict job={job} isAfterCommit={isAfterCommit} />
        <ImportCounts job={job} />
        {hasIssues && !job.fileDeleted && (
          <Stack gap="xs">
            <Group align="flex-start" gap="sm">
              <DownloadButton
                label={t("import.report.errorFile")}
                download={() => downloadImportErrorFile(job.id)}
                fileName={importErrorsFileName(localIsoDate())}
              />
              {!isReady && (
                // Many errors may lie between here and there.
                <Button variant="default" onClick={() => document.getElementById(fileFieldId)?.focus()}>
                  {t("import.upload.again")}
                </Button>
              )}
            </Group>
            <Text size="sm" c="dimmed">
              {t("import.report.errorFileHint")}
            </Text>
          </Stack>
        )}
        <Group justify="space-between">
          <Text size="sm" c="dimmed">
            {t("import.report.expires", { date: moment(job.expiresAt) })}
          </Text>
          <ImportCancelButton job={job} onMoved={onMoved} />
        </Group>
      </Section>
      {hasIssues && <ImportIssuesList job={job} />}
      {job.updateCount > 0 && <ImportUpdatedRows job={job} />}
      {isReady && <ImportConfirmForm job={job} onMoved={onMoved} />}
      <ImportUploadForm
        title={t(isReady ? "import.upload.replace" : "import.upload.again")}
        fileFieldId={fileFieldId}
        primary={!isReady}
        onUploaded={onMoved}
      />
    </>
  );
}

function Verdict({ job, isAfterCommit }: Omit<ImportReportProps, "onMoved">) {
  const t = useT();
  const { counted, number } = useFormat();
  const { status, errorCount, warningCount, errorCode, options, issuesTruncated } = job;
  const reason = useImportErrorText(status === "validated" ? errorCode : null);
  return (
    <>
      {status === "invalid" ? (
        <Alert color="danger" title={t("import.report.invalidTitle")}>
          {isAfterCommit ? t("import.report.invalidAfterCommit") : counted("import.report.invalidText", errorCount)}
        </Alert>
      ) : (
        <Alert color="success" role="status" title={t("import.report.validTitle")}>
          {warningCount > 0 ? counted("import.report.validWithWarnings", warningCount) : t("import.report.validText")}
        </Alert>
      )}
      {reason && <Alert color="warning">{t("import.report.writeFailed", { reason: reason.replace(/\.$/, "") })}</Alert>}
      {options.sypDenomination === "old" && (
        <Text size="sm" c="dimmed">
          {t("import.report.oldPounds", { n: number(100) })}
        </Text>
      )}
      {issuesTruncated && <Alert color="warning">{t("import.report.truncated")}</Alert>}
    </>
  );
}

function ImportCounts({ job }: { job: ImportJob }) {
  const t = useT();
  const { number } = useFormat();
  const { errorCount, warningCount } = job;
  return (
    <Stack gap="xs">
      <StatGrid>
        <Stat label={t("import.counts.rows")} value={job.rowCount} />
        <Stat label={t("import.counts.create")} value={job.createCount} />
        <Stat label={t("import.counts.update")} value={job.updateCount} />
        <Stat
          label={t("import.counts.issues")}
          value={
            <Text span inherit c={errorCount > 0 ? "danger" : warningCount > 0 ? "warning" : undefined}>
              <NumberText value={errorCount} /> / <NumberText value={warningCount} />
            </Text>
          }
        />
      </StatGrid>
      <Text size="sm" c="dimmed">
        {t("import.counts.unchanged")}: {number(job.unchangedCount)} · {t("import.counts.invalidRows")}:{" "}
        {number(job.invalidRowCount)}
      </Text>
    </Stack>
  );
}

function ImportCancelButton({ job, onMoved }: Pick<ImportReportProps, "job" | "onMoved">) {
  const t = useT();
  const [asking, setAsking] = useState(false);
  const cancel = useCommand({
    send: async () => onMoved(await cancelImport(job)),
    refresh: refreshImport(job.id),
  });
  const label = t("import.cancel.button");
  return (
    <>
      <Button variant="light" color="danger" onClick={() => setAsking(true)}>
        {label}
      </Button>
      {asking && (
        <ConfirmDialog
          title={t("import.cancel.title")}
          confirmLabel={label}
          cancelLabel={t("import.cancel.keep")}
          danger
          command={cancel}
          onConfirm={() => cancel.run()}
          onClose={() => setAsking(false)}
        >
          {t("import.cancel.confirm")}
        </ConfirmDialog>
      )}
    </>
  );
}
