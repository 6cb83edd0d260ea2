import { FileInput, type FileInputProps } from "@mantine/core";
import IconPaperclip from "@tabler/icons-react/icons/IconPaperclip";
import type { MouseEvent } from "react";
import { useT } from "../prefs/translate";

/** Or the same file, saved anew and chosen again, would be no change. */
const forgetChoice = ({ currentTarget }: MouseEvent<HTMLInputElement>) => {
  currentTarget.value = "";
};

/** One file to choose. */
export function FileField(props: FileInputProps) {
  const t = useT();
  return (
    <FileInput
      placeholder={t("import.upload.choose")}
      leftSection={<IconPaperclip size={16} />}
      clearable
      clearButtonProps={{ "aria-label": t("common.clear") }}
      fileInputProps={{ onClick: forgetChoice }}
      {...props}
    />
  );
}
