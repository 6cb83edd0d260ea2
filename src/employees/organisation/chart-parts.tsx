import IconChevronDown from "@tabler/icons-react/icons/IconChevronDown";
import { Link } from "@tanstack/react-router";
import { createContext, memo, type ReactNode, use, useMemo, useState } from "react";
import { EmptyState } from "../../client/kit/query-view";
import { factLine, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermissionBeyondSelf, hasWidePermission, useMe } from "../../client/session/session-data";
import { employeeLink } from "../employee-link";
import { EmployeeAvatar } from "../employee-parts";
import { type OrgNames, useKnownOrgNames } from "../org-data";
import classes from "./org-chart.module.css";
import { descendantIds, type Person, reportingLines } from "./tree";

type Chart = {
  names: OrgNames;
  query: string;
  /** How many levels stand open before anybody opens or closes one. */
  openLevels: number;
  opensFileOf: (person: Person) => boolean;
};
const ChartContext = createContext<Chart | null>(null);

export function useChart() {
  const chart = use(ChartContext);
  if (!chart) throw new Error("useChart must be used inside ChartFrame");
  return chart;
}

type ChartFrameProps = Pick<Chart, "query" | "openLevels"> & { isEmpty: boolean; children: ReactNode };

/** Around a tree: what each of its nodes asks for, or why there is none. */
export function ChartFrame({ isEmpty, children, ...shown }: ChartFrameProps) {
  const t = useT();
  const names = useKnownOrgNames();
  const opensFileOf = useOpensFile(names);
  if (isEmpty)
    return <EmptyState compact card title={t(shown.query ? "org.chart.noResults" : "org.chart.noDepartments")} />;
  return <ChartContext value={{ ...shown, names, opensFileOf }}>{children}</ChartContext>;
}

/** A line manager opens the files of their team, down to the last. */
function useOpensFile({ chart }: OrgNames) {
  const me = useMe();
  return useMemo(() => {
    if (hasWidePermission(me, "employee.read")) return () => true;
    const own = me?.user.employeeId ?? "";
    const leads = hasPermissionBeyondSelf(me, "employee.read");
    const team = descendantIds(reportingLines(leads && chart ? chart.people : []), own);
    return ({ employeeId }: Person) => employeeId === own || team.has(employeeId);
  }, [me, chart]);
}

/** Whether a node is open. What the user chose holds for the search in which they chose it: another shows all it finds. */
export function useOpen(depth: number) {
  const { query, openLevels } = useChart();
  const [choice, choose] = useState<{ query: string; isOpen: boolean } | null>(null);
  const isOpen = choice?.query === query ? choice.isOpen : depth < openLevels;
  return [isOpen, () => choose({ query, isOpen: !isOpen })] as const;
}

type TreeToggleProps = { name: string; isOpen: boolean; onToggle: () => void };

export function TreeToggle({ name, isOpen, onToggle }: TreeToggleProps) {
  const t = useT();
  return (
    <button
      type="button"
      className={classes.toggle}
      aria-expanded={isOpen}
      aria-label={t(isOpen ? "org.chart.collapse" : "org.chart.expand", { name })}
      onClick={onToggle}
    >
      <IconChevronDown size={18} aria-hidden />
    </button>
  );
}

type PersonViewProps = {
  name: string;
  photoFileId: string | null;
  /** What they do. */
  facts: string;
  badge?: string;
  /** Whose file the name leads to. */
  employeeId?: string;
};

/** Texts alone come in, so that a search draws again only those it brings. */
const PersonView = memo(function PersonView({ name, photoFileId, facts, badge, employeeId }: PersonViewProps) {
  return (
    <div className={classes.person}>
      <EmployeeAvatar photoFileId={photoFileId} label={name} size={36} classNames={{ placeholder: classes.initials }} />
      <div className={classes.personText}>
        {employeeId ? (
          <Link {...employeeLink(employeeId)} className={classes.personName}>
            {name}
          </Link>
        ) : (
          <span className={classes.personName}>{name}</span>
        )}
        <span className={classes.personFacts}>
          <span>{facts}</span>
          {badge && <span className={classes.headBadge}>{badge}</span>}
        </span>
      </div>
    </div>
  );
});

export function PersonCard({ person, isHead }: { person: Person; isHead: boolean }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { names, opensFileOf } = useChart();
  return (
    <li className={classes.card} data-head={isHead || undefined}>
      <PersonView
        name={nameOf(person)}
        photoFileId={person.photoFileId}
        facts={names.jobTitle(person.jobTitleId) ?? ""}
        badge={isHead ? t("org.chart.headBadge") : undefined}
        employeeId={opensFileOf(person) ? person.employeeId : undefined}
      />
    </li>
  );
}

export function PersonLine({ person }: { person: Person }) {
  const nameOf = useLocalizedName();
  const { names, opensFileOf } = useChart();
  return (
    <PersonView
      name={nameOf(person)}
      photoFileId={person.photoFileId}
      facts={factLine(names.jobTitle(person.jobTitleId), names.department(person.departmentId))}
      employeeId={opensFileOf(person) ? person.employeeId : undefined}
    />
  );
}
