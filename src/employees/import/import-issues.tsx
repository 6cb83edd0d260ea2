import { SegmentedControl, Text } from "@mantine/core";
import { useInfiniteQuery, useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { GrowingView } from "../../client/kit/growing-view";
import { Section } from "../../client/kit/page";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { usePrefs } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";
import type { ImportIssue, ImportJob, ImportRowPreview } from "../../contracts/employee-import";
import { importColumnByKey } from "../../contracts/import-columns";
import classes from "./import.module.css";
import { type IssueFilter, importIssuesQuery, invalidRowsQuery, updateRowsQuery } from "./import-data";
import { groupByRow } from "./issue-groups";

const importSeverityTones: Record<ImportIssue["severity"], Tone> = {
  error: "danger",
  warning: "warning",
  info: "info",
};

function useRowName() {
  const nameOf = useLocalizedName();
  return (row: ImportRowPreview) => nameOf(row) || row.employeeCode;
}

/** What is wrong with the file, row by row. */
export function ImportIssuesList({ job }: { job: ImportJob }) {
  const t = useT();
  const { number } = useFormat();
  const nameOf = useRowName();
  const { language } = usePrefs().prefs;
  const [filter, setFilter] = useState<IssueFilter>(job.errorCount > 0 ? "error" : "all");
  const issues = useInfiniteQuery(importIssuesQuery(job, filter, language));
  const { data: invalidRows = [] } = useQuery(invalidRowsQuery(job));

  const titleOf = (rowNumber: number) => {
    if (!rowNumber) return t("import.issues.file");
    const row = invalidRows.find((each) => each.rowNumber === rowNumber);
    return factLine(t("import.issues.row", { row: number(rowNumber) }), row && nameOf(row));
  };
  const filterSwitch = (
    <SegmentedControl
      aria-label={t("import.issues.title")}
      data={[
        { value: "all", label: t("import.issues.all") },
        { value: "error", label: t("import.issues.errors") },
        { value: "warning", label: t("import.issues.warnings") },
      ]}
      value={filter}
      onChange={(chosen) => setFilter(chosen as IssueFilter)}
    />
  );
  return (
    <Section title={t("import.issues.title")} action={filterSwitch}>
      <GrowingView
        query={issues}
        isEmpty={(list) => list.length === 0}
        empty={
          <Text size="sm" c="dimmed">
            {t("import.issues.none")}
          </Text>
        }
      >
        {(list) => (
          <RowList label={t("import.issues.title")}>
            {groupByRow(list).map(([rowNumber, found]) => (
              <RowListItem key={rowNumber} title={titleOf(rowNumber)}>
                <ul className={classes.issues}>
                  {found.map((issue, place) => (
                    // biome-ignore lint/suspicious/noArrayIndexKey: two may be alike, and none ever moves
                    <IssueLine key={place} issue={issue} />
                  ))}
                </ul>
              </RowListItem>
            ))}
          </RowList>
        )}
      </GrowingView>
    </Section>
  );
}

function IssueLine({ issue: { severity, column, message } }: { issue: ImportIssue }) {
  const t = useT();
  const { language } = usePrefs().prefs;
  return (
    <li>
      <StatusBadge tone={importSeverityTones[severity]} size="md">
        {t(`import.severity.${severity}`)}
      </StatusBadge>
      <span>
        {column && (
          <Text span inherit fw={500}>
            {importColumnByKey(column)?.[language] ?? column.replace(/^custom\./, "")}:{" "}
          </Text>
        )}
        {message}
      </span>
    </li>
  );
}

/** Who is already here and changes, and in what. */
export function ImportUpdatedRows({ job }: { job: ImportJob }) {
  const t = useT();
  const { number } = useFormat();
  const nameOf = useRowName();
  const rows = useInfiniteQuery(updateRowsQuery(job));
  return (
    <Section title={t("import.updates.title")}>
      <GrowingView query={rows}>
        {(list) => (
          <RowList label={t("import.updates.title")}>
            {list.map((row) => (
              <RowListItem
                key={row.rowNumber}
                title={nameOf(row)}
                meta={t("import.issues.row", { row: number(row.rowNumber) })}
                badges={row.changedGroups.map((group) => (
                  <StatusBadge key={group} tone="neutral" size="md">
                    {t(`import.groups.${group}`)}
                  </StatusBadge>
                ))}
              />
            ))}
          </RowList>
        )}
      </GrowingView>
    </Section>
  );
}
