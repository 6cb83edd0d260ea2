/*
 * Lays out the totals of a run as a labelled list: the number of employees first, then four money
 * figures, each beside a button that explains it. The amounts are gathered under the same four
 * names that complete the label and explanation texts, so one loop can build all the money rows.
 */
import { Text } from "@mantine/core";
import { KeyValueList } from "../../client/kit/details";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PayrollRun } from "../../contracts/payroll-runs";
import type { Money } from "../../contracts/values";
import { moneyValuesToShow } from "../amounts";
import { MoneyList, WhyButton } from "../payroll-parts";
import classes from "./run.module.css";

/** What the run adds up to, each figure with its meaning. */
export function RunTotalsPanel({ totals }: Pick<PayrollRun, "totals">) {
  const t = useT();
  const { decimal } = useFormat();
  if (!totals) return <Text c="dimmed">{t("payroll.run.noTotals")}</Text>;
  // `cost` is a single amount in a list of one, so that `Figure` can treat it like the others,
  // which may hold several amounts.
  const figures = {
    net: moneyValuesToShow(totals.net),
    earnings: moneyValuesToShow(totals.earnings),
    deductions: moneyValuesToShow(totals.deductions),
    cost: [totals.employerCostSypEquivalent],
  };
  return (
    <KeyValueList
      columns={2}
      label={t("payroll.run.summary")}
      items={[
        { label: t("payroll.run.totals.employees"), value: decimal(totals.employeeCount, 0) },
        ...(["net", "earnings", "deductions", "cost"] as const).map((name) => {
          // Used twice: as the row's label and as the label of its explanation button.
          const label = t(`payroll.run.totals.${name}`);
          return { label, value: <Figure name={name} label={label} items={figures[name]} /> };
        }),
      ]}
    />
  );
}

type FigureProps = { name: "net" | "earnings" | "deductions" | "cost"; label: string; items: Money[] };

function Figure({ name, label, items }: FigureProps) {
  const t = useT();
  return (
    <div className={classes.figure}>
      <span>
        <MoneyList items={items} />
      </span>
      <WhyButton label={label} text={t(`payroll.run.totalsWhy.${name}`)} />
    </div>
  );
}
