import { Alert, Button, Group, SegmentedControl, Stack, Text } from "@mantine/core";
import IconPrinter from "@tabler/icons-react/icons/IconPrinter";
import { useQuery } from "@tanstack/react-query";
import { useRef, useState } from "react";
import { apiDownload } from "../client/api/files";
import type { ApiPath } from "../client/api/path";
import { Dialog } from "../client/kit/dialogs";
import { QueryView } from "../client/kit/query-view";
import { type Language, languages, usePrefs } from "../client/prefs/prefs";
import { useT } from "../client/prefs/translate";
import classes from "./print-dialog.module.css";

/** A document that the server has set, with gaps where the reader may not see what belongs there. */
async function fetchPrintable(from: ApiPath, language: Language) {
  const { blob, headers } = await apiDownload(from, { query: { lang: language } });
  return { html: await blob.text(), redacted: headers.get("X-Zarnel-Redacted") === "true" };
}

type PrintDialogProps = {
  title: string;
  printLabel: string;
  hint?: string;
  /** Where the document comes from. */
  path: ApiPath;
  /** Names the record's state in the cache: a changed record is set anew. */
  queryKey: (string | number)[];
  onClose: () => void;
};

const languageNames = { ar: "العربي", en: "English" };

/** Shows a contract or form as the server has set it, and prints that alone. */
export function PrintDialog({ title, printLabel, hint, path, queryKey, onClose }: PrintDialogProps) {
  const t = useT();
  const [language, setLanguage] = useState(usePrefs().prefs.language);
  const printable = useQuery({
    queryKey: [...queryKey, language],
    queryFn: () => fetchPrintable(path, language),
    staleTime: Number.POSITIVE_INFINITY,
  });
  const frame = useRef<HTMLIFrameElement>(null);
  return (
    <Dialog size="xl" title={title} onClose={onClose}>
      <Stack>
        <Group justify="space-between">
          <SegmentedControl
            size="sm"
            data={languages.map((value) => ({ value, label: languageNames[value] }))}
            value={language}
            onChange={setLanguage}
          />
          <Button
            variant="light"
            leftSection={<IconPrinter size={18} />}
            disabled={!printable.isSuccess}
            onClick={() => frame.current?.contentWindow?.print()}
          >
            {printLabel}
          </Button>
        </Group>
        {hint && (
          <Text size="sm" c="dimmed">
            {hint}
          </Text>
        )}
        <QueryView query={printable}>
          {({ html, redacted }) => (
            <>
              {redacted && <Alert color="info">{t("employees.contracts.redacted")}</Alert>}
              {/* Its scripts never run; the page may only reach its window to print it. */}
              <iframe
                ref={frame}
                title={title}
                srcDoc={html}
                sandbox="allow-same-origin allow-modals"
                className={classes.paper}
              />
            </>
          )}
        </QueryView>
      </Stack>
    </Dialog>
  );
}
