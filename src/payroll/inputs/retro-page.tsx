/*
 * Shows which employees and months can be recalculated, and the retro items that exist so far. The
 * page picks the legal entity and owns the calculate command; a candidate row hands its candidate
 * up, and the page runs the command and passes back which one is running. Both the calculation and
 * the cancelling of an item refresh the two lists through refreshRetro. The chosen entity narrows
 * the candidates only, as the items are loaded without it.
 */
import { Alert, NativeSelect } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { RowActions } from "../../client/kit/actions-menu";
import { ErrorAlert } from "../../client/kit/error-alert";
import { useKept } from "../../client/kit/kept";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { RetroCandidate, RetroItem } from "../../contracts/retro-items";
import { useKnownOrgNames, useOrgNames } from "../../employees/org-data";
import { usePayrollAccess } from "../access";
import { explainedCurrenciesToShow, explanationMoney } from "../explanation";
import { ExplainButton } from "../explanation-parts";
import classes from "../payroll.module.css";
import { PayrollFrame } from "../payroll-frame";
import { PayrollMoney } from "../payroll-parts";
import { ReasonStep } from "../reason-step";
import { calculateRetroItem, cancelRetroItem, refreshRetro, retroCandidatesQuery, retroItemsQuery } from "./retro-data";

/** What changed in months that are locked, and what the next run adds or takes for it. */
export function RetroPage() {
  const t = useT();
  const { me, prepare } = usePayrollAccess();
  const entities = useOrgNames(me).options.legalEntities;
  const [chosen, setChosen] = useKept("entity", "");
  // Until a choice is made the first entity counts; the kept value starts as an empty string, so
  // this needs || and not ??. With no entities the result is undefined, and the candidates are not
  // rendered.
  const entity = chosen || entities[0]?.value;
  // True after a calculation that found no difference. Without the notice such a run would leave
  // no trace, since it yields no item to list.
  const [isSame, setSame] = useState(false);
  const calculate = useCommand({
    // A candidate also carries an employee code for display; the request takes just the employee
    // and the month.
    send: ({ employeeId, month }: RetroCandidate) => calculateRetroItem({ employeeId, month }),
    refresh: refreshRetro,
    // The comparison with null is strict, which works because calculateRetroItem turns an absent
    // reply into null. A returned item sets this to false.
    onDone: (item) => setSame(item === null),
  });
  return (
    <PayrollFrame description={t("payroll.retro.description")}>
      {entities.length > 1 && (
        <NativeSelect
          label={t("payroll.entity")}
          maw={360}
          data={entities}
          value={entity}
          onChange={({ currentTarget }) => setChosen(currentTarget.value)}
        />
      )}
      {isSame && (
        <Alert color="info" role="status">
          {t("payroll.retro.noDifference")}
        </Alert>
      )}
      {calculate.error && <ErrorAlert error={calculate.error} />}
      {prepare && entity && (
        <Candidates
          legalEntityId={entity}
          running={calculate.pending ? calculate.input : undefined}
          onCalculate={(candidate) => {
            // Cleared before the run, so that the notice about the former candidate does not stand
            // while the next is worked out, or remain if that one fails.
            setSame(false);
            calculate.run(candidate);
          }}
        />
      )}
      <Items />
    </PayrollFrame>
  );
}

type CandidatesProps = {
  legalEntityId: string;
  /**
   * The candidate being calculated now, or undefined when none is. The page derives it from the
   * command's pending state and input.
   */
  running?: RetroCandidate;
  onCalculate: (candidate: RetroCandidate) => void;
};

/**
 * Lists the months that can be recalculated for one legal entity. It sends nothing itself: a click
 * goes up through onCalculate, and the progress comes back as running.
 */
function Candidates({ legalEntityId, running, onCalculate }: CandidatesProps) {
  const t = useT();
  const { month: monthLabel } = useFormat();
  const names = useKnownOrgNames();
  const candidates = useQuery(retroCandidatesQuery(legalEntityId));
  const calculate = t("payroll.retro.calculate");
  return (
    <Section title={t("payroll.retro.candidates")} description={t("payroll.retro.candidatesHint")}>
      <QueryView
        query={candidates}
        isEmpty={(rows) => rows.length === 0}
        empty={
          <EmptyState
            compact
            card
            title={t("payroll.retro.noCandidates")}
            description={t("payroll.retro.noCandidatesHint")}
          />
        }
      >
        {(rows) => (
          <RowList label={t("payroll.retro.candidates")}>
            {rows.map((candidate) => {
              // One employee can appear with several months, so neither field alone would do as
              // the row's key. The person's name is used when it is known, and the employee code
              // otherwise.
              const { employeeId, employeeCode, month } = candidate;
              return (
                <RowListItem
                  key={employeeId + month}
                  title={names.person(employeeId) ?? employeeCode}
                  meta={monthLabel(month)}
                  actions={
                    <RowActions
                      actions={[
                        {
                          label: calculate,
                          buttonName: `${calculate}: ${monthLabel(month)}`,
                          variant: "light",
                          pending: running?.employeeId === employeeId && running.month === month,
                          // Passes the whole candidate, which the page keeps as the command's
                          // input. The pending mark above compares employee and month and not the
                          // object, so it still finds the row after the list has been fetched
                          // again.
                          onClick: () => onCalculate(candidate),
                        },
                      ]}
                    />
                  }
                />
              );
            })}
          </RowList>
        )}
      </QueryView>
    </Section>
  );
}

/**
 * Typed as a record over the item's statuses, so a status added to the contract fails to compile
 * until it has a tone.
 */
const tones: Record<RetroItem["status"], Tone> = {
  pending: "warning",
  included: "info",
  settled: "success",
  cancelled: "danger",
};

/**
 * Lists the retro items with their status and the difference for each currency. Cancelling is
 * offered only to users who may prepare payroll, and only while an item is pending; included,
 * settled and cancelled items can just be read.
 */
function Items() {
  const t = useT();
  const { month: monthLabel } = useFormat();
  const { prepare } = usePayrollAccess();
  const names = useKnownOrgNames();
  const items = useQuery(retroItemsQuery);
  // The item whose cancelling was asked for, not one that is cancelled already. The whole item is
  // kept, since cancelRetroItem needs its version besides its id.
  const [cancelled, setCancelled] = useState<RetroItem | null>(null);
  const cancel = t("payroll.retro.cancel");
  return (
    <Section title={t("payroll.retro.items")} description={t("payroll.retro.itemsHint")}>
      <QueryView
        query={items}
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState compact card title={t("payroll.retro.noItems")} />}
      >
        {(rows) => (
          <RowList label={t("payroll.retro.items")}>
            {rows.map((item) => (
              <RowListItem
                key={item.id}
                title={names.person(item.employeeId) ?? item.employeeCode}
                badges={
                  <StatusBadge tone={tones[item.status]}>{t(`payroll.retro.statuses.${item.status}`)}</StatusBadge>
                }
                meta={monthLabel(item.originalMonth)}
                actions={
                  prepare &&
                  item.status === "pending" && (
                    <RowActions
                      actions={[
                        {
                          label: cancel,
                          buttonName: cancel,
                          variant: "light",
                          danger: true,
                          // Only opens the reason step. The request goes out from there, once a
                          // reason is given.
                          onClick: () => setCancelled(item),
                        },
                      ]}
                    />
                  )
                }
              >
                <div className={classes.differences}>
                  {explainedCurrenciesToShow(item.preview.net).map(({ currency, node }) => {
                    // May come out empty. The amount is then left out, but the button that
                    // explains the figure stays, so each currency chosen for display keeps its
                    // place.
                    const difference = explanationMoney(node);
                    return (
                      <span key={currency}>
                        {difference && (
                          <strong>
                            <PayrollMoney value={difference} />
                          </strong>
                        )}{" "}
                        <ExplainButton explanation={node} title={t(`currency.${currency}`)} />
                      </span>
                    );
                  })}
                </div>
              </RowListItem>
            ))}
          </RowList>
        )}
      </QueryView>
      {cancelled && (
        <ReasonStep
          action="payroll.retroItem.cancelled"
          title={cancel}
          intro={t("payroll.retro.cancelIntro")}
          danger
          send={(reason) => cancelRetroItem(cancelled, reason)}
          refresh={refreshRetro}
          onClose={() => setCancelled(null)}
        />
      )}
    </Section>
  );
}
