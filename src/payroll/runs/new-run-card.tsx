/*
 * Lets the reader choose a month for a legal entity, shows how ready that month is, and then
 * either creates its run or links to the one that exists. The month in effect drives everything:
 * it is the key to the readiness query, and the answer's run decides between the two buttons.
 * Creating goes through a command whose error shows above the button and whose success leads to
 * the new run's page.
 */
import { Button, NativeSelect, Text } from "@mantine/core";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useNavigate } from "@tanstack/react-router";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { CommandError } from "../../client/kit/form";
import { ButtonLink } from "../../client/kit/link";
import { Section } from "../../client/kit/page";
import { QueryView } from "../../client/kit/query-view";
import { monthsBack, todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PayrollReadiness, PayrollRun } from "../../contracts/payroll-runs";
import { suggestRunMonth } from "../months";
import { refreshPayroll } from "../payroll-data";
import { PayrollCheckList, RunStatusBadge } from "../payroll-parts";
import { createPayrollRun, payrollReadinessQuery } from "./runs-data";

type NewRunCardProps = { legalEntityId: string; runs: PayrollRun[] };

/** Proposes the month to pay next, says what is missing for it, and opens its run. */
export function NewRunCard({ legalEntityId, runs }: NewRunCardProps) {
  const t = useT();
  const { month: monthLabel } = useFormat();
  const navigate = useNavigate();
  // Empty until the reader chooses. Keeping just the choice, not the effective month, lets the
  // suggestion follow a changed list of runs as long as nothing is picked.
  const [picked, setPicked] = useState("");
  const today = todayIsoDate();
  const suggested = suggestRunMonth(runs, today);
  const month = picked || suggested;
  // The suggestion may also be among the months from monthsBack, and the Set keeps it once. The
  // list is in descending text order, so the suggestion need not come first: with 2026-05
  // suggested and 2026-06 and 2026-05 given, it reads 2026-06, 2026-05.
  const months = [...new Set([suggested, ...monthsBack(today)])].sort().reverse();
  const readiness = useQuery(payrollReadinessQuery(legalEntityId, month));
  // Undefined while readiness loads as well as when the month has no run. The create button
  // therefore stays disabled until there is an answer, or it could be pressed for a month that
  // already has a run.
  const existing = readiness.data?.run;
  const create = useCommand({
    // Sends the same month that readiness was asked for, whether picked or suggested.
    send: () => createPayrollRun({ legalEntityId, month }),
    refresh: refreshPayroll,
    // Takes the id from the server's answer, since the run did not exist before.
    onDone: ({ id }) => void navigate({ to: "/payroll/$runId", params: { runId: id } }),
  });
  return (
    <Section
      variant="highlight"
      title={existing ? t("payroll.new.existing", { month: monthLabel(month) }) : t("payroll.new.title")}
      description={t("payroll.new.hint")}
      action={existing && <RunStatusBadge status={existing.status} />}
    >
      <NativeSelect
        label={t("payroll.month")}
        maw={360}
        data={months.map((each) => ({
          value: each,
          label: each === suggested ? t("payroll.new.suggested", { month: monthLabel(each) }) : monthLabel(each),
        }))}
        value={month}
        onChange={({ currentTarget }) => {
          setPicked(currentTarget.value);
          // The command's outcome belongs to the month it was sent for, so it is cleared before
          // another month shows.
          create.reset();
        }}
      />
      <div>
        <Text fw={600}>{t("payroll.readiness.title")}</Text>
        <Text size="sm" c="dimmed">
          {t("payroll.readiness.hint")}
        </Text>
      </div>
      <QueryView query={readiness}>{(answer) => <Readiness {...answer} />}</QueryView>
      <CommandError command={create} />
      <div>
        {existing ? (
          <ButtonLink to="/payroll/$runId" params={{ runId: existing.id }}>
            {t("payroll.new.open")}
          </ButtonLink>
        ) : (
          <Button
            leftSection={<IconPlus size={18} />}
            loading={create.pending}
            disabled={!readiness.data}
            onClick={() => create.run()}
          >
            {t("payroll.new.create")}
          </Button>
        )}
      </div>
    </Section>
  );
}

function Readiness({ items, run }: PayrollReadiness) {
  const t = useT();
  // No items means nothing is missing. Otherwise the note on blocking items shows just while the
  // month has no run; such items do not disable the create button, which waits for the answer
  // alone.
  if (items.length === 0) return <Text size="sm">{t("payroll.readiness.allGood")}</Text>;
  return (
    <>
      <PayrollCheckList kind="readiness" items={items} />
      {!run && items.some(({ severity }) => severity === "blocking") && (
        <Text size="sm" c="danger">
          {t("payroll.readiness.blockingNote")}
        </Text>
      )}
    </>
  );
}
