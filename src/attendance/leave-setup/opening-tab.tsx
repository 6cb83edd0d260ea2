/*
 * Shows the start of leave tracking and, once that is set, a grid for the balances held before it.
 * The outer component loads the settings, employees and types; the inner one narrows them, loads
 * the saved balances and collects what is typed. Saving passes the differences through a dialog
 * that asks for a reason, and both are sent in one request.
 */
import { Alert, Button, Stack, Text } from "@mantine/core";
import IconDeviceFloppy from "@tabler/icons-react/icons/IconDeviceFloppy";
import { useQuery } from "@tanstack/react-query";
import { useCallback, useMemo, useState } from "react";
import { useCommand } from "../../client/api/command";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { Section } from "../../client/kit/page";
import { EmptyState, ErrorRetry, Loading, QueryView } from "../../client/kit/query-view";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import type { Employee } from "../../contracts/employees";
import { isAccruingEntitlement, type LeaveType } from "../../contracts/leave-types";
import { refreshLeave, useLeaveTypes } from "../leave-data";
import { leaveTrackingQuery, setOpeningBalances } from "../leave-setup-data";
import classes from "./opening.module.css";
import { activeEmployeesQuery, changesIn, isDayCount, openingBalancesQuery } from "./opening-data";
import { OpeningGrid } from "./opening-grid";
import { LeaveTrackingCard } from "./tracking-card";

const ReasonDialog = lazyDialog(() => import("../../client/kit/reason-fields"), "ReasonDialog");

/** From when balances are counted, and what each employee had then. */
export function OpeningBalancesTab() {
  const t = useT();
  const tracking = useQuery(leaveTrackingQuery);
  const employees = useQuery(activeEmployeesQuery);
  const types = useLeaveTypes();
  // Null as long as no start is known, and a note then takes the place of the grid.
  const startsOn = tracking.data?.leaveTrackingStartsOn ?? null;
  return (
    <Stack gap="lg">
      <QueryView query={tracking}>{(settings) => <LeaveTrackingCard tracking={settings} />}</QueryView>
      <Section title={t("leave.opening.title")} description={t("leave.opening.intro")}>
        <QueryView query={employees} isKept>
          {(people) => (
            <QueryView query={types} isKept>
              {(known) =>
                startsOn ? (
                  <OpeningBalances startsOn={startsOn} people={people} types={known} />
                ) : (
                  <EmptyState
                    compact
                    card
                    title={t("leave.opening.needsStart")}
                    description={t("leave.opening.needsStartHint")}
                  />
                )
              }
            </QueryView>
          )}
        </QueryView>
      </Section>
    </Stack>
  );
}

type OpeningBalancesProps = { startsOn: string; people: Employee[]; types: LeaveType[] };
/**
 * One shared empty map, so that its identity stays the same between renders and the grid's memo
 * holds. It serves as both saved and typed, so it must not be changed in place.
 */
const nothing = new Map<string, string>();

function OpeningBalances({ startsOn, people, types }: OpeningBalancesProps) {
  const t = useT();
  const { number } = useFormat();
  // Memoized because the grid builds its columns from this array and would otherwise rebuild them
  // at each key press.
  const accruing = useMemo(
    () => types.filter(({ archivedAt, entitlement }) => !archivedAt && isAccruingEntitlement(entitlement)),
    [types],
  );
  // The comparison is strict, so someone hired on the start day itself is left out, like those
  // hired later.
  const eligible = useMemo(() => people.filter(({ hireDate }) => hireDate < startsOn), [people, startsOn]);
  const balances = useQuery(
    openingBalancesQuery(
      startsOn,
      accruing.map(({ id }) => id),
    ),
  );
  const saved = balances.data ?? nothing;
  const [typed, setTyped] = useState(nothing);
  // Serves as the grid's key, so raising it mounts the grid anew and drops the text that the
  // inputs hold themselves. Above zero it also allows the success message.
  const [saves, setSaves] = useState(0);
  const [isAsking, setAsking] = useState(false);
  // Copies the map because React sees a change only in a new object. Working from the previous
  // state leaves the callback without dependencies, so the grid gets the same function each time.
  const type = useCallback((cell: string, text: string) => setTyped((before) => new Map(before).set(cell, text)), []);

  // Worked out anew on each render, so typing the saved text back takes a cell out again: 12 over
  // a saved 12 is no change.
  const changes = changesIn(typed, saved);
  const isWrong = changes.some(([, text]) => !isDayCount(text));
  const save = useCommand({
    send: (reason: ReasonInput) => {
      const rows = changes.map(([cell, days]) => {
        // Takes apart what cellOf joined, which works as long as neither id contains a colon.
        const [employeeId = "", leaveTypeId = ""] = cell.split(":");
        return { employeeId, leaveTypeId, days };
      });
      return setOpeningBalances({ rows, ...reason });
    },
    refresh: refreshLeave,
    // Emptying the typed map does not reach the inputs, so the count is raised along with it. The
    // success message shows while that map is empty and goes at the next key press.
    onDone: () => {
      setAsking(false);
      setTyped(nothing);
      setSaves((count) => count + 1);
    },
  });

  // Has to come before the pending test: without accruing types the query is disabled and stays
  // pending, so the loading sign would never go away.
  if (!eligible.length || !accruing.length)
    return <EmptyState compact card title={t("leave.opening.none")} description={t("leave.opening.noneHint")} />;
  if (balances.isPending) return <Loading />;
  return (
    <>
      {saves > 0 && typed.size === 0 && (
        <Alert color="success" role="status">
          {t("leave.opening.saved")}
        </Alert>
      )}
      {balances.isError && <ErrorRetry error={balances.error} onRetry={() => void balances.refetch()} />}
      <OpeningGrid key={saves} employees={eligible} types={accruing} saved={saved} onType={type} />
      <div className={classes.save}>
        {isWrong && (
          <Text size="sm" c="danger" role="alert">
            {t("leave.opening.invalid")}
          </Text>
        )}
        <Button
          leftSection={<IconDeviceFloppy size={18} />}
          disabled={changes.length === 0 || isWrong}
          onClick={() => setAsking(true)}
        >
          {t("leave.opening.save", { n: number(changes.length) })}
        </Button>
      </div>
      {isAsking && (
        <ReasonDialog
          action="leave.leaveBalance.openingSet"
          title={t("leave.opening.confirmTitle")}
          intro={t("leave.opening.confirm", { count: changes.length, n: number(changes.length) })}
          labels={["leave"]}
          submitLabel={t("leave.opening.confirmYes")}
          command={save}
          onSubmit={save.run}
          onClose={() => setAsking(false)}
        />
      )}
    </>
  );
}
