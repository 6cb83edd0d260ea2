import { Select, type SelectProps } from "@mantine/core";
import { useT } from "../prefs/translate";

/** For hundreds of choices and more: typing finds one, so that it opens at once however many there are. */
export function LongSelect(props: SelectProps) {
  const t = useT();
  return (
    <Select
      searchable
      limit={100}
      allowDeselect={false}
      clearButtonProps={{ "aria-label": t("common.clear") }}
      nothingFoundMessage={t("discipline.noMatch")}
      {...props}
    />
  );
}
