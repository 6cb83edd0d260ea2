/*
 * Compares a calculated run with the previous one: joiners, leavers, the change in net per
 * currency and the change in employer cost. DifferenceTab decides whether there is something to
 * compare, and passes the answer to Changes, which lays out the figures. The money figures arrive
 * as explanation nodes, so Change can show the amount and offer its explanation from the same
 * object.
 */
import { Stack, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { KeyValueList } from "../../client/kit/details";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ExplanationNode } from "../../contracts/explanation";
import type { RunDifference } from "../../contracts/payroll-run-details";
import type { PayrollRun } from "../../contracts/payroll-runs";
import {
  explainedCurrenciesToShow,
  explanationMoney,
  PayComponentNamesContext,
  usePayComponentNames,
} from "../explanation";
import { ExplainButton } from "../explanation-parts";
import { NotYetNotice, PayrollMoney } from "../payroll-parts";
import classes from "./run.module.css";
import { isRunNotCalculated } from "./run-steps";
import { runDifferenceQuery } from "./runs-data";

/** Against the month before: who came and went, and how much more or less is paid. */
export function DifferenceTab({ run }: { run: PayrollRun }) {
  const t = useT();
  const isEarly = isRunNotCalculated(run);
  // The hook has to run before the early return, so `enabled` is what keeps a run that is not
  // calculated from sending the request.
  const difference = useQuery({ ...runDifferenceQuery(run), enabled: !isEarly });
  // Must come before QueryView: a disabled query without data stays pending, and would look like
  // endless loading. A calculated run with nothing before it is a different case, where the answer
  // arrives with `previous` null and gets the empty state.
  if (isEarly) return <NotYetNotice title={t("payroll.difference.notYet")} />;
  return (
    <QueryView
      query={difference}
      isEmpty={({ previous }) => previous === null}
      empty={<EmptyState compact card title={t("payroll.difference.first")} />}
    >
      {(answer) => <Changes difference={answer} />}
    </QueryView>
  );
}

/**
 * Laid out inside the context so that the explain buttons below can reach the pay component names.
 */
function Changes({ difference }: { difference: RunDifference }) {
  const t = useT();
  const { month, decimal } = useFormat();
  // `net` can give several rows, one for each currency that `explainedCurrenciesToShow` lets
  // through. The employer cost is a single figure, and its row is dropped when the value is
  // missing.
  const { previous, net, employerCostSypEquivalent, joiners, leavers } = difference;
  return (
    <PayComponentNamesContext value={usePayComponentNames()}>
      <Stack>
        {previous && <Text>{t("payroll.difference.against", { month: month(previous.month) })}</Text>}
        <KeyValueList
          label={t("payroll.tabs.difference")}
          items={[
            {
              label: t("payroll.difference.peopleLabel"),
              value: t("payroll.difference.people", { joiners: decimal(joiners, 0), leavers: decimal(leavers, 0) }),
            },
            ...explainedCurrenciesToShow(net).map(({ currency, node }) => {
              // Used in the row's label and again as the title of its explanation, so the two name
              // the currency alike.
              const name = t(`currency.${currency}`);
              return {
                label: t("payroll.difference.net", { currency: name }),
                value: <Change node={node} title={name} />,
              };
            }),
            employerCostSypEquivalent && {
              label: t("payroll.difference.cost"),
              value: <Change node={employerCostSypEquivalent} title={t("payroll.difference.cost")} />,
            },
          ]}
        />
      </Stack>
    </PayComponentNamesContext>
  );
}

/**
 * One figure with its explain button, both drawn from the same node.
 */
function Change({ node, title }: { node: ExplanationNode; title: string }) {
  // A node may yield no money value; the amount is then left out, but the explanation can still be
  // opened.
  const value = explanationMoney(node);
  return (
    <div className={classes.figure}>
      {value && <PayrollMoney value={value} />}
      <ExplainButton explanation={node} title={title} />
    </div>
  );
}
