import { Text } from "@mantine/core";
import { Link } from "@tanstack/react-router";
import type { CSSProperties, ReactNode } from "react";
import { useT } from "../prefs/translate";
import classes from "./kit.module.css";
import type { Target } from "./link";
import { LtrText, NumberText } from "./values";

const isNothing = (value: ReactNode) => value === undefined || value === null || value === "" || value === false;

type KeyValueListProps = {
  /** `isKnown && { … }` leaves a line out. */
  items: ({ label: ReactNode; value: ReactNode } | false | null | undefined)[];
  columns?: number;
  /** The accessible name of the list. */
  label?: string;
};

export const KeyValueList = ({ items, columns = 1, label }: KeyValueListProps) => (
  <dl aria-label={label} className={classes.kv} data-columns={columns}>
    {items.map(
      (item, place) =>
        item && (
          // biome-ignore lint/suspicious/noArrayIndexKey: two may have one label, and who is left out keeps a place
          <div key={place}>
            <dt>{item.label}</dt>
            <dd>{isNothing(item.value) ? "—" : item.value}</dd>
          </div>
        ),
    )}
  </dl>
);

type DetailGridProps = {
  /** `ltr` is for codes, phone and bank numbers. */
  rows: { label: string; value?: ReactNode; ltr?: boolean }[];
};

/** Facts with a line under each, side by side on a wide screen. */
export function DetailGrid({ rows }: DetailGridProps) {
  const t = useT();
  return (
    <dl className={classes.details}>
      {rows.map(({ label, value, ltr }) => (
        <div key={label}>
          <dt>{label}</dt>
          <dd data-empty={isNothing(value) || undefined}>
            {isNothing(value) ? t("employees.empty") : ltr ? <LtrText>{value}</LtrText> : value}
          </dd>
        </div>
      ))}
    </dl>
  );
}

type StatProps = {
  label: string;
  value: ReactNode;
  hint?: ReactNode;
  /** `action` is for a figure that waits for the user. */
  tone?: "default" | "action";
  link?: Target;
  onClick?: () => void;
};

export function Stat({ label, value, hint, tone = "default", link, onClick }: StatProps) {
  const looks = { className: classes.stat, "data-tone": tone, "data-zero": value === 0 || undefined };
  const content = (
    <>
      <Text span size="sm" c="dimmed">
        {label}
      </Text>
      <span className={classes.statValue}>{typeof value === "number" ? <NumberText value={value} /> : value}</span>
      {hint && (
        <Text span size="xs" c="dimmed">
          {hint}
        </Text>
      )}
    </>
  );
  if (link)
    return (
      <Link {...link} {...looks}>
        {content}
      </Link>
    );
  return onClick ? (
    <button type="button" onClick={onClick} {...looks}>
      {content}
    </button>
  ) : (
    <div {...looks}>{content}</div>
  );
}

export const StatGrid = ({ cols = 4, children }: { cols?: number; children: ReactNode }) => (
  <div className={classes.statGrid} style={{ "--columns": cols } as CSSProperties}>
    {children}
  </div>
);
