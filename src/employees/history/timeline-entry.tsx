import type { ReactNode } from "react";
import { AnchorLink } from "../../client/kit/link";
import { useReasonLabel } from "../../client/kit/reason-label";
import { StatusBadge } from "../../client/kit/status-badge";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { type ActivityEntry, type TimelineKind, timelineKindOf } from "../../contracts/activity";
import { employeeLink } from "../employee-link";
import type { OrgNames } from "../org-data";
import { useActionLabel } from "./audit-values";
import { ChangedFieldsList } from "./changed-fields-list";
import type { FeedPlace } from "./feed-places";
import classes from "./history.module.css";
import { KindIcon } from "./kind-icon";

type TimelineEntryProps = {
  /** Entries of an employee's timeline have a kind of their own. */
  item: ActivityEntry & { kind?: TimelineKind };
  names: OrgNames;
  /** Whom it concerns, where the list is not about one employee. */
  showSubject?: boolean;
  place: FeedPlace;
};

/** One change: what, when, why, and what it has set. */
export function TimelineEntry({ item, names, showSubject = false, place }: TimelineEntryProps) {
  const t = useT();
  const title = useTitle(item);
  const reasonOf = useAuditedReasonLabel(item.action);
  const { kind, reasonCode, restricted, reason } = item;
  return (
    <li>
      {place.day && <h2 className={classes.day}>{place.day}</h2>}
      <div className={classes.entry} data-last={place.isLast || undefined}>
        <span className={classes.icon} data-restricted={restricted || undefined}>
          <KindIcon kind={restricted ? undefined : timelineKindOf(item)} />
        </span>
        <div className={classes.text}>
          <div className={classes.title}>
            <b>{title}</b>
            {kind && <StatusBadge>{t(`employees.timeline.kinds.${kind}`)}</StatusBadge>}
            {reasonCode && (
              <StatusBadge tone="neutral">
                {t("employees.activity.reason", { reason: reasonOf(reasonCode) })}
              </StatusBadge>
            )}
          </div>
          <EntryFacts item={item} subject={showSubject && <Subject id={item.subjectEmployeeId} names={names} />} />
          {restricted ? (
            <p>{t("employees.activity.restricted")}</p>
          ) : (
            <>
              <ChangedFieldsList item={item} names={names} />
              {reason && <p>{t("employees.activity.reason", { reason })}</p>}
            </>
          )}
        </div>
      </div>
    </li>
  );
}

function EntryFacts({ item: { effectiveOn, createdAt }, subject }: { item: ActivityEntry; subject: ReactNode }) {
  const t = useT();
  const { date, moment } = useFormat();
  return (
    <p className={classes.facts}>
      {factLine(effectiveOn && t("employees.activity.effective", { date: date(effectiveOn) }), moment(createdAt))}
      {subject}
    </p>
  );
}

function Subject({ id, names }: { id: string | null; names: OrgNames }) {
  const t = useT();
  if (!id) return null;
  return (
    <>
      {"\u00A0· "}
      <AnchorLink {...employeeLink(id)} inherit fw={600}>
        {names.person(id) || t("employees.activity.openFile")}
      </AnchorLink>
    </>
  );
}

/** What happened, with the thing that it happened to. */
function useTitle({ action, after, restricted }: ActivityEntry) {
  const t = useT();
  const actionLabel = useActionLabel()(action);
  const nameOf = useLocalizedName();
  if (restricted) return actionLabel;
  const textOf = (field: string) => {
    const value = after?.[field];
    return typeof value === "string" ? value : null;
  };
  const named = ["item", "documentType"].map((thing) =>
    nameOf({ nameAr: textOf(`${thing}NameAr`), nameEn: textOf(`${thing}NameEn`) }),
  );
  const name = named.find(Boolean);
  return name ? t("employees.activity.titled", { action: actionLabel, name }) : actionLabel;
}

/** Where reasons are said, after the area of the change itself. */
const reasonAreas = [
  "employees",
  "attendance",
  "attendance.correction",
  "payroll",
  "leave",
  "requests",
  "offboarding",
  "discipline",
  "recruitment",
  "devices",
  "missions",
  "letters",
];

function useAuditedReasonLabel(action: string) {
  const t = useT();
  const [module = ""] = action.split(".");
  const labelOf = useReasonLabel(module === "payrollOutputs" ? "payroll" : module, ...reasonAreas);
  const isOfStaff = module === "internal" || module === "zarnelSupport";
  return (code: string) => (isOfStaff ? t.or(`internalPanel.reasonCodes.${code}`, labelOf(code)) : labelOf(code));
}
