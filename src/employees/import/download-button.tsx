import { Button, type ButtonProps, Stack, Text } from "@mantine/core";
import IconDownload from "@tabler/icons-react/icons/IconDownload";
import { useCommand } from "../../client/api/command";
import { type apiDownload, saveDownload } from "../../client/api/files";
import { ErrorAlert } from "../../client/kit/error-alert";

type DownloadButtonProps = {
  label: string;
  hint?: string;
  variant?: ButtonProps["variant"];
  download: () => ReturnType<typeof apiDownload>;
  /** When the server names the file nothing. */
  fileName: string;
};

/** Saves a workbook that the server makes. */
export function DownloadButton({ label, hint, variant = "light", download, fileName }: DownloadButtonProps) {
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
      {hint && (
        <Text size="sm" c="dimmed">
          {hint}
        </Text>
      )}
      {save.error && <ErrorAlert error={save.error} />}
    </Stack>
  );
}
