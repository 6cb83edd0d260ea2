import { Button, Text } from "@mantine/core";
import { type CommandState, useCommand } from "../api/command";
import { errorMessage } from "../api/errors";
import { downloadFileContent, saveDownload } from "../api/files";
import { useT } from "../prefs/translate";

/** Saves a stored file under its own name: `download.run(fileId)`. */
export const useFileDownload = () =>
  useCommand({
    send: async (fileId: string) => saveDownload(await downloadFileContent(fileId), "file"),
    refresh: async () => {},
  });

/** Says at its row or button why a download failed. */
export function DownloadError({ download: { error } }: { download: CommandState }) {
  const t = useT();
  return (
    error && (
      <Text size="sm" c="danger" role="alert">
        {errorMessage(error, t)}
      </Text>
    )
  );
}

type FileDownloadButtonProps = { fileId: string; label: string };

export function FileDownloadButton({ fileId, label }: FileDownloadButtonProps) {
  const download = useFileDownload();
  return (
    <>
      <Button variant="subtle" size="compact-sm" loading={download.pending} onClick={() => download.run(fileId)}>
        {label}
      </Button>
      <DownloadError download={download} />
    </>
  );
}
