import { Button, Text } from "@mantine/core";
import { useCommand } from "../api/command";
import { errorMessage } from "../api/errors";
import { downloadFileContent, saveDownload } from "../api/files";
import { useT } from "../prefs/translate";

type FileDownloadButtonProps = { fileId: string; label: string };

/** Saves a stored file under its own name. */
export function FileDownloadButton({ fileId, label }: FileDownloadButtonProps) {
  const t = useT();
  const download = useCommand({
    send: async () => saveDownload(await downloadFileContent(fileId), "file"),
    refresh: async () => {},
  });
  return (
    <>
      <Button variant="subtle" size="compact-sm" loading={download.pending} onClick={() => download.run()}>
        {label}
      </Button>
      {download.error && (
        <Text size="sm" c="danger" role="alert">
          {errorMessage(download.error, t)}
        </Text>
      )}
    </>
  );
}
