import type { ImportIssue } from "../../contracts/employee-import";

/** What was found in each row, the whole file (0) first. */
export function groupByRow(issues: ImportIssue[]) {
  const groups = new Map<number, ImportIssue[]>();
  for (const issue of issues) {
    const row = issue.rowNumber ?? 0;
    const group = groups.get(row);
    if (group) group.push(issue);
    else groups.set(row, [issue]);
  }
  return [...groups].sort(([one], [other]) => one - other);
}
