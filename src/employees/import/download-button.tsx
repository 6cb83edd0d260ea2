import { Button, type ButtonProps, Stack } from "@mantine/core";
import IconDownload from "@tabler/icons-react/icons/IconDownload";
import { useCommand } from "../../client/api/command";
import { type apiDownload, saveDownload } from "../../client/api/files";
import { ErrorAlert } from "../../client/kit/error-alert";

type DownloadButtonProps = {
  label: string;
  variant?: ButtonProps["variant"];
  download: () => ReturnType<typeof apiDownload>;
  /** When the server names the file nothing. */
  fileName: string;
};

/** Saves a workbook that the server makes. */
export function DownloadButton({ label, variant = "light", download, fileName }: DownloadButtonProps) {
  const save = useCommand({
    send: async () => saveDownload(await download(), fileName),
    refresh: async () => {},
  });
  return (
    <Stack gap="xs" align="flex-start">
      <Button
        variant={variant}
        leftSection={<IconDownload size={18} />}
        loading={save.pending}
        onClick={() => save.run()}
      >
        {label}
      </Button>
      {save.error && <ErrorAlert error={save.error} />}
    </Stack>
  );
}
