import { Select } from "@mantine/core";
import { useDebouncedValue } from "@mantine/hooks";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import type { Employee } from "../../contracts/employees";
import { useLocalizedName } from "../prefs/format";
import { useT } from "../prefs/translate";
import { employeePickQuery } from "./employee-search-data";

type EmployeeSearchSelectProps = {
  label: string;
  description?: string;
  value: string | null;
  onChange: (id: string | null) => void;
  error?: string;
  /** An employee to leave out, such as the one who has the thing now. */
  exclude?: string;
  /** Offers the employees with a user account and gives the account's id. */
  withUser?: boolean;
  /** What it says while nobody is chosen, where nobody needs to be. */
  nobody?: string;
  /** Who is proposed at first. */
  proposed?: { value: string; label: string } | null;
  /** Hears whose record it is besides. */
  onPick?: (employee: Employee) => void;
};

/** Finds an active employee by a part of the name or by the code. */
export function EmployeeSearchSelect({
  value,
  onChange,
  exclude,
  withUser,
  nobody,
  proposed = null,
  onPick,
  ...field
}: EmployeeSearchSelectProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const [typed, setTyped] = useState("");
  const [picked, setPicked] = useState(proposed);
  // The name of the one who is picked stands in the field, but nobody typed it.
  const [search] = useDebouncedValue(typed === picked?.label ? "" : typed.trim(), 300);
  const { data: page, isPending } = useQuery(employeePickQuery(search));

  const found = (page?.data ?? []).flatMap((employee) => {
    const id = withUser ? employee.userId : employee.id;
    const label = `${nameOf(employee)} · ${employee.employeeCode}`;
    return id === null || employee.id === exclude ? [] : { value: id, label };
  });
  const isKept = picked?.value === value && !found.some((option) => option.value === value);
  return (
    <Select
      searchable
      clearable
      withAsterisk={!withUser && !nobody}
      placeholder={nobody ?? t("custody.pickEmployee")}
      clearButtonProps={{ "aria-label": t("common.clear") }}
      openOnFocus={!proposed} // its list would hide what the dialog asks next
      nothingFoundMessage={isPending ? t("common.loading") : t("custody.noEmployee")}
      data={picked && isKept ? [picked, ...found] : found}
      filter={({ options }) => options} // the server has done it
      searchValue={typed}
      onSearchChange={setTyped}
      value={value}
      onChange={(id, option) => {
        setPicked(id === null ? null : option);
        onChange(id);
        const employee = page?.data.find((one) => one.id === id);
        if (employee) onPick?.(employee);
      }}
      {...field}
    />
  );
}
