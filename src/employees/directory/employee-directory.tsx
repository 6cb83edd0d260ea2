import { Text } from "@mantine/core";
import { useDebouncedValue } from "@mantine/hooks";
import { useInfiniteQuery } from "@tanstack/react-query";
import { memo, useDeferredValue } from "react";
import { GrowingView } from "../../client/kit/growing-view";
import { useKept } from "../../client/kit/kept";
import { EmptyState } from "../../client/kit/query-view";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { OrgNames } from "../org-data";
import { DirectoryBar } from "./directory-bar";
import { type Choices, directoryQuery } from "./directory-data";
import { EmployeeTable } from "./employee-rows";

/** Finds people by name or code, and by where they work. */
export function EmployeeDirectory({ names }: { names: OrgNames }) {
  const [search, setSearch] = useKept("search", "");
  const [chosen, choose] = useKept<Choices>("filters", { branchId: "", departmentId: "", status: "active" });
  const [q] = useDebouncedValue(search.trim(), 300);
  return (
    <>
      <DirectoryBar search={search} onSearch={setSearch} chosen={chosen} onChoose={choose} names={names} />
      {/* The fields answer at once; a long list follows when it is drawn. */}
      <People q={useDeferredValue(q)} chosen={useDeferredValue(chosen)} names={names} />
    </>
  );
}

type PeopleProps = { q: string; chosen: Choices; names: OrgNames };

const People = memo(function People({ q, chosen, names }: PeopleProps) {
  const t = useT();
  const { number } = useFormat();
  const nothing =
    q || chosen.branchId || chosen.departmentId || chosen.status !== "active"
      ? { title: t("employees.noResults"), description: t("employees.list.noResultsHint") }
      : { title: t("employees.list.emptyTitle"), description: t("employees.emptyList") };
  return (
    <GrowingView
      query={useInfiniteQuery(directoryQuery(q, chosen))}
      loading="inline"
      isKept
      isEmpty={(employees) => employees.length === 0}
      empty={<EmptyState card {...nothing} />}
    >
      {(employees) => (
        <>
          <Text size="sm" c="dimmed" aria-live="polite">
            {t("employees.list.shown", { count: number(employees.length) })}
          </Text>
          <EmployeeTable employees={employees} names={names} />
        </>
      )}
    </GrowingView>
  );
});
