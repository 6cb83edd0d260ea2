import { Text } from "@mantine/core";
import type { ReactNode } from "react";
import { useT } from "../../client/prefs/translate";
import classes from "./context.module.css";

type PanelRowsProps = { rows: { label: string; value: ReactNode }[] };

/** The facts that are there. */
export function PanelRows({ rows }: PanelRowsProps) {
  const t = useT();
  const known = rows.filter(({ value }) => value !== undefined && value !== null && value !== false && value !== "");
  return known.length > 0 ? (
    <dl className={classes.rows}>
      {known.map(({ label, value }) => (
        <div key={label}>
          <dt>{label}</dt>
          <dd>{value}</dd>
        </div>
      ))}
    </dl>
  ) : (
    <Text size="sm" c="dimmed">
      {t("inbox.panel.noMore")}
    </Text>
  );
}
