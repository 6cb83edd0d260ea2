import { Text } from "@mantine/core";
import { LtrText } from "../../client/kit/values";
import { useLocalizedName } from "../../client/prefs/format";
import type { RunEmployee } from "../../contracts/payroll-run-details";
import { useKnownOrgNames } from "../../employees/org-data";

/** What a person of a run is called; null for readers who may see the figures but not the people. */
export function useRunEmployeeName() {
  const names = useKnownOrgNames();
  const localized = useLocalizedName();
  return (person: RunEmployee) => names.person(person.employeeId) ?? (localized(person) || null);
}

export function RunEmployeeLabel({ person }: { person: RunEmployee }) {
  const name = useRunEmployeeName()(person);
  const code = <LtrText>{person.employeeCode}</LtrText>;
  if (!name) return code;
  return (
    <>
      {name}{" "}
      <Text span size="sm" c="dimmed" fw={400}>
        {code}
      </Text>
    </>
  );
}
