import { Select } from "@mantine/core";
import { useDebouncedValue } from "@mantine/hooks";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { employeePickQuery } from "../client/kit/employee-search-data";
import { toLatinDigits } from "../client/prefs/digits";
import { useLocalizedName } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import { hasPermission, useMe } from "../client/session/session-data";
import { useOrgNames } from "./org-data";

type EmployeePickerProps = {
  label?: string;
  /** The empty text while nobody is picked. */
  value: string;
  onChange: (id: string) => void;
  error?: string;
};

/** Finds an employee by name among the people of the company's chart, or by code on the server. */
export function EmployeePicker({ label, value, onChange, error }: EmployeePickerProps) {
  const t = useT();
  const me = useMe();
  const nameOf = useLocalizedName();
  const { options } = useOrgNames(me);
  const [typed, setTyped] = useState("");
  const [picked, setPicked] = useState<{ value: string; label: string } | null>(null);
  const [search] = useDebouncedValue(toLatinDigits(typed).trim(), 300);
  const isCode = /^\d+$/.test(search) && hasPermission(me, "employee.read");
  const { data: page } = useQuery({ ...employeePickQuery(search), enabled: isCode });

  const found = isCode && page?.data.map((one) => ({ value: one.id, label: `${nameOf(one)} · ${one.employeeCode}` }));
  const offered = found || options.people;
  // Who was found by a code keeps the name and code when the search is over.
  const data =
    picked && picked.value === value ? [picked, ...offered.filter((option) => option.value !== value)] : offered;
  return (
    <Select
      searchable
      clearable
      withAsterisk
      limit={100}
      label={label ?? t("payroll.employee")}
      placeholder={t("payroll.pickEmployee")}
      clearButtonProps={{ "aria-label": t("common.clear") }}
      nothingFoundMessage={t("payroll.noEmployees")}
      data={data}
      filter={found ? () => found : undefined} // the server has done it
      searchValue={typed}
      onSearchChange={setTyped}
      value={value || null}
      onChange={(id, option) => {
        setPicked(id === null ? null : option);
        onChange(id ?? "");
      }}
      error={error}
    />
  );
}
