/*
 * Shows one file of a run with its state, its totals and the actions that this state permits.
 * Regenerating and viewing past downloads are handed to the parent through callbacks, while
 * fetching the file and attaching a signed scan run as commands inside the row. An attached scan
 * refreshes the run's list, so the new number of signed copies comes back through the `output`
 * prop and is not counted here.
 */
import { Button, Group, Text } from "@mantine/core";
import IconDownload from "@tabler/icons-react/icons/IconDownload";
import IconUpload from "@tabler/icons-react/icons/IconUpload";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { saveDownload } from "../../client/api/files";
import { type RowAction, RowActions } from "../../client/kit/actions-menu";
import { DownloadError } from "../../client/kit/file-download-button";
import { FilePicker } from "../../client/kit/file-picker";
import { RowListItem } from "../../client/kit/row-list";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { factLine, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { PayrollOutput } from "../../contracts/payroll-outputs";
import { MoneyList, WhyButton } from "../payroll-parts";
import { attachSignedCopy, canRegenerate, downloadPayrollOutput, refreshOutputs } from "./outputs-data";

/**
 * The record type demands a tone for each status, so a status added to the contract fails the type
 * check until it is given one here.
 */
const statusTones: Record<PayrollOutput["status"], Tone> = {
  queued: "neutral",
  generating: "info",
  ready: "success",
  failed: "danger",
};

type OutputRowProps = { output: PayrollOutput; onRegenerate: () => void; onDownloads: () => void };

/** One file of a run. It has its own downloads, so that several can be fetched at once. */
export function OutputRow({ output, onRegenerate, onDownloads }: OutputRowProps) {
  const t = useT();
  const { counted, decimal, moment } = useFormat();
  // `rowCount` is compared with null further down, so a file with 0 rows still shows its count.
  // For a failed file the error takes that place, as the raw code if it has no translation.
  const { id, kind, format, currency, locale, status, errorCode, rowCount, generatedAt, totals } = output;
  const download = useCommand({
    send: async () => saveDownload(await downloadPayrollOutput(id), `${kind}.${format}`),
    // Fetching a file reloads no query, so the list around the row stays as it is.
    refresh: async () => {},
  });
  const isReady = status === "ready";
  const name = t(`payrollOutputs.kinds.${kind}`);
  const title = factLine(
    name,
    format.toUpperCase(),
    currency && t(`currency.${currency}`),
    locale && t(`settings.language.${locale}`),
  );
  const regenerate: RowAction = { label: t("payrollOutputs.regenerate"), onClick: onRegenerate };
  // An action that does not apply is `false` and is filtered out before rendering. A current ready
  // file gets all three, with the download as the light button. A failed one gets just
  // regeneration, which then takes over the light style and a button name with the title, so that
  // the buttons of several rows can be told apart. A superseded ready file keeps its download and
  // its log, and a queued one has no actions.
  const actions: (RowAction | false)[] = [
    isReady && {
      label: t("payrollOutputs.download"),
      buttonName: `${t("payrollOutputs.download")}: ${title}`,
      variant: "light",
      icon: <IconDownload size={16} />,
      pending: download.pending,
      onClick: () => download.run(),
    },
    canRegenerate(output) &&
      (isReady ? regenerate : { ...regenerate, buttonName: `${regenerate.label}: ${title}`, variant: "light" }),
    isReady && { label: t("payrollOutputs.downloads"), onClick: onDownloads },
  ];
  return (
    <RowListItem
      title={title}
      badges={
        <>
          <StatusBadge tone={statusTones[status]}>{t(`payrollOutputs.statuses.${status}`)}</StatusBadge>
          {output.isPartial && <StatusBadge tone="neutral">{t("payrollOutputs.partial")}</StatusBadge>}
          {output.supersededAt && <StatusBadge tone="warning">{t("payrollOutputs.superseded")}</StatusBadge>}
          {output.signedCopyFileIds.length > 0 && (
            <StatusBadge tone="success">
              {counted("payrollOutputs.signedCopies", output.signedCopyFileIds.length)}
            </StatusBadge>
          )}
        </>
      }
      meta={factLine(
        status === "failed" && errorCode
          ? t.or(`payrollOutputs.errors.${errorCode}`, errorCode)
          : rowCount !== null && t("payrollOutputs.rows", { count: decimal(rowCount, 0) }),
        generatedAt && moment(generatedAt),
      )}
      actions={<RowActions actions={actions.filter((action) => action !== false)} />}
    >
      {totals && totals.length > 0 && (
        <Group gap="xs">
          <Text span size="sm" fw={600}>
            <MoneyList items={totals} />
          </Text>
          <WhyButton label={name} text={t("payrollOutputs.totalsWhy")} />
        </Group>
      )}
      {kind === "cash_sheet" && isReady && !output.supersededAt && <SignedCopyButton output={output} />}
      <DownloadError download={download} />
    </RowListItem>
  );
}

/**
 * Rendered for a ready cash sheet that has not been superseded. The picked scan is stored and
 * bound to the sheet in one command, so a failure of either request ends in the same error line.
 */
function SignedCopyButton({ output }: { output: PayrollOutput }) {
  const t = useT();
  const me = useMe();
  // Kept apart from the count in `output`, because it confirms the upload made here and not the
  // copies that were attached earlier.
  const [isAttached, setAttached] = useState(false);
  const upload = useCommand({
    send: (file: File) => attachSignedCopy(output.id, file),
    refresh: refreshOutputs(output.payrollRunId),
    onDone: () => setAttached(true),
  });
  // The check comes after the hooks, since React needs the same hooks to be called in the same
  // order on every render.
  if (!hasPermission(me, "file.upload")) return null;
  const pick = (file: File) => {
    // Takes away the confirmation of an earlier upload, which would otherwise stand beside the
    // progress or the error of this one.
    setAttached(false);
    upload.run(file);
  };
  return (
    <div>
      <FilePicker accept="application/pdf,image/jpeg,image/png,image/webp" onPick={pick}>
        {(open) => (
          <Button
            variant="subtle"
            size="compact-sm"
            leftSection={<IconUpload size={16} />}
            loading={upload.pending}
            onClick={open}
          >
            {t("payrollOutputs.uploadSigned")}
          </Button>
        )}
      </FilePicker>
      {isAttached && (
        <Text size="sm" role="status">
          {t("payrollOutputs.signedAttached")}
        </Text>
      )}
      <DownloadError download={upload} />
    </div>
  );
}
