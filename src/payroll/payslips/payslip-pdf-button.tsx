/*
 * Offers a language choice and a button that fetches a payslip PDF in that language and saves it.
 * The caller supplies the fetch, so the same control serves final payslips and drafts; useCommand
 * supplies the pending state and the error shown beside the button.
 */
import { Button, SegmentedControl } from "@mantine/core";
import IconDownload from "@tabler/icons-react/icons/IconDownload";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { type apiDownload, saveDownload } from "../../client/api/files";
import { ErrorAlert } from "../../client/kit/error-alert";
import { type Language, languages, usePrefs } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";
import classes from "./payslips.module.css";

type PayslipPdfButtonProps = {
  /**
   * Called on each click with the language chosen at that time, so it must start the request
   * itself and not hand back an earlier one.
   */
  fetchPdf: (language: Language) => ReturnType<typeof apiDownload>;
  label?: string;
};

/** Saves a payslip as a PDF, in the language that is wanted on paper. */
export function PayslipPdfButton({ fetchPdf, label }: PayslipPdfButtonProps) {
  const t = useT();
  // The preference only seeds this state: choosing another language here leaves the preference,
  // and with it the page's language, as it was.
  const [language, setLanguage] = useState(usePrefs().prefs.language);
  const download = useCommand({
    send: async () => saveDownload(await fetchPdf(language), "payslip.pdf"),
    // Saving a file changes nothing on the server that a cached query shows, so there is nothing
    // to refetch.
    refresh: async () => {},
  });
  return (
    <div className={classes.pdf}>
      <SegmentedControl
        aria-label={t("payrollOutputs.payslip.pdfLanguage")}
        data={languages.map((value) => ({ value, label: t(`settings.language.${value}`) }))}
        value={language}
        onChange={(value) => setLanguage(value as Language)}
      />
      <Button leftSection={<IconDownload size={18} />} loading={download.pending} onClick={() => download.run()}>
        {label ?? t("payrollOutputs.payslip.pdf")}
      </Button>
      {download.error && <ErrorAlert error={download.error} />}
    </div>
  );
}
