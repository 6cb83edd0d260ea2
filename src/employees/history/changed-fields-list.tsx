import { UnstyledButton, VisuallyHidden } from "@mantine/core";
import { useState } from "react";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ActivityEntry } from "../../contracts/activity";
import type { OrgNames } from "../org-data";
import { isNothing, useAuditValueFormatter } from "./audit-values";
import classes from "./history.module.css";

/** A status that says no more than the name of the change. "Active" is worded for people: no document is "Working". */
const isPlainStatus = ({ action, entityType }: ActivityEntry, value: unknown) =>
  action === "custody.item.lost" || (value === "active" && entityType !== "employee");

type ChangedFieldsListProps = { item: ActivityEntry; names: OrgNames };

/** What a change has set, as far as it means something to a person. */
export function ChangedFieldsList({ item, names }: ChangedFieldsListProps) {
  const t = useT();
  const { number } = useFormat();
  const format = useAuditValueFormatter(names);
  const [isWhole, setWhole] = useState(false);
  const labelOf = (field: string) =>
    field === "endDate" && item.entityType !== "employee"
      ? t("employees.contracts.endDate") // of a leave or a contract, not of the employment
      : t.or(`employees.fields.${field}`, "");

  const fields = Object.entries(item.after ?? {})
    .filter(([field, value]) => !(field === "status" && isPlainStatus(item, value)))
    .filter(([, value]) => item.before || !isNothing(value))
    .map(([field, value]) => ({ field, label: labelOf(field), value: format(field, value, item.entityType) }))
    .filter(({ label, value }) => label && value !== null)
    .slice(0, 6);
  if (fields.length === 0) return null;
  return (
    <>
      <dl className={classes.fields}>
        {fields.slice(0, isWhole ? 6 : 3).map(({ field, label, value }) => (
          <div key={field}>
            <dt>
              {label}
              <VisuallyHidden>: </VisuallyHidden>
            </dt>
            <dd>
              <bdi>{value}</bdi>
            </dd>
          </div>
        ))}
      </dl>
      {fields.length > 3 && (
        <UnstyledButton className={classes.more} aria-expanded={isWhole} onClick={() => setWhole(!isWhole)}>
          {isWhole
            ? t("employees.activity.showLess")
            : t("employees.activity.showAll", { count: number(fields.length) })}
        </UnstyledButton>
      )}
    </>
  );
}
