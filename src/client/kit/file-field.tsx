import { FileInput, type FileInputProps } from "@mantine/core";
import IconPaperclip from "@tabler/icons-react/icons/IconPaperclip";
import { useT } from "../prefs/translate";

/** One file to choose. */
export function FileField(props: FileInputProps) {
  const t = useT();
  return (
    <FileInput
      placeholder={t("import.upload.choose")}
      leftSection={<IconPaperclip size={16} />}
      clearable
      clearButtonProps={{ "aria-label": t("common.clear") }}
      {...props}
    />
  );
}
