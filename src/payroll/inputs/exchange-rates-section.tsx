/*
 * Lists the exchange rates, adds new ones and voids those not in use. Adding takes two steps that
 * share one command: the form checks the fields, then a dialog asks for the reason and sends
 * everything together. After a save the form is replaced by a fresh one that keeps only the day
 * and the kind. Voiding goes from the row's action to a reason dialog of its own, and both ways
 * end in `refreshPayroll`.
 */
import { NativeSelect, TextInput } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormGrid } from "../../client/kit/form";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { type Column, DataTable } from "../../client/kit/table";
import { useForm } from "../../client/kit/use-form";
import { todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ExchangeRate } from "../../contracts/exchange-rates";
import type { CreateExchangeRate } from "../../contracts/exchange-rates-bodies";
import { exchangeRateKinds } from "../../contracts/shared-lists";
import { refreshPayroll } from "../payroll-data";
import { ReasonStep } from "../reason-step";
import { parseRate, rateText } from "./exchange-rate";
import { createExchangeRate, exchangeRatesQuery, voidExchangeRate } from "./rates-data";

/** What a dollar is worth, from a day on. */
export function ExchangeRatesSection() {
  const t = useT();
  const rates = useQuery(exchangeRatesQuery);
  // The rate whose voiding is being confirmed; null means no dialog.
  const [voided, setVoided] = useState<ExchangeRate | null>(null);
  // `rateText` needs the translation and the number format together, and the row labels are made
  // outside the table's cells, which get theirs from the table.
  const language = { t, ...useFormat() };
  // The rows are sorted on a copy, since `sort` works in place and would reorder the cached data.
  // Comparing the days as text puts the latest first, because year, month and day stand in that
  // order: "2024-03-01" comes before "2024-02-15". A rate in use gets `false` in place of the void
  // action.
  return (
    <Section variant="card" title={t("payroll.rates.title")} description={t("payroll.rates.hint")}>
      <NewRate />
      <QueryView
        query={rates}
        isEmpty={({ data }) => data.length === 0}
        empty={<EmptyState compact title={t("payroll.rates.empty")} />}
      >
        {({ data }) => (
          <DataTable
            label={t("payroll.rates.title")}
            rows={[...data].sort((one, other) => other.validFrom.localeCompare(one.validFrom))}
            columns={columns}
            rowKey={({ id }) => id}
            rowLabel={({ rate }) => rateText(rate, language)}
            actions={(rate) => [
              !rate.inUse && { label: t("payroll.rates.void"), danger: true, onClick: () => setVoided(rate) },
            ]}
          />
        )}
      </QueryView>
      {voided && (
        <ReasonStep
          action="payroll.exchangeRate.voided"
          title={t("payroll.rates.voidRate")}
          send={(reason) => voidExchangeRate(voided.id, reason)}
          refresh={refreshPayroll}
          onClose={() => setVoided(null)}
        />
      )}
    </Section>
  );
}

/**
 * What carries over from one saved rate to the next; rate and note start blank each time.
 */
type Kept = Pick<CreateExchangeRate, "kind" | "validFrom">;

/** After a save the next rate begins with the same day and source. */
function NewRate() {
  // `round` serves only as the key of the form. Raising it makes React mount a new `RateForm`,
  // which clears the typed rate and note, drops the finished command and closes the reason dialog
  // in one go. Round and kept values change together, so the new form starts with the right ones.
  const [{ round, kept }, begin] = useState({
    round: 0,
    kept: { kind: "company_rate", validFrom: todayIsoDate() } as Kept,
  });
  return <RateForm key={round} kept={kept} onSaved={(next) => begin({ round: round + 1, kept: next })} />;
}

function RateForm({ kept, onSaved }: { kept: Kept; onSaved: (kept: Kept) => void }) {
  const t = useT();
  const { number } = useFormat();
  const [isAsking, ask] = useState(false);
  const save = useCommand({
    send: createExchangeRate,
    refresh: refreshPayroll,
    // Takes kind and day from the body that was sent, not from the form's present values.
    onDone: (_, { kind, validFrom }) => onSaved({ kind, validFrom }),
  });
  // The kept values are only starting values: changing `kept` without a new key would not be a way
  // to reset the form.
  const { values, field, submit } = useForm(
    { rate: "", note: "", ...kept },
    ({ rate }) => ({ rate: !parseRate(rate) && "payroll.rates.invalid" }),
    save.error,
  );
  // The note is trimmed when it is sent, and one of blanks only becomes undefined, so it is left
  // out and not stored as empty text.
  const { kind, validFrom, note } = values;
  // Worked out on each render. It gives the normalized text to send, and null for anything that is
  // no rate, in which case the reason dialog is not shown even if it was asked for.
  const rate = parseRate(values.rate);
  return (
    <>
      <FormGrid
        label={t("payroll.rates.formLabel")}
        columns={2}
        submitLabel={t("payroll.rates.save")}
        command={save}
        onSubmit={submit(() => {
          // Form and dialog share this command, so what is left of an earlier failed attempt is
          // cleared before the dialog opens again.
          save.reset();
          ask(true);
        })}
      >
        <TextInput
          withAsterisk
          label={t("payroll.rates.rate")}
          description={t("payroll.rates.rateHint", { count: number(6) })}
          inputMode="decimal"
          autoComplete="off"
          dir="ltr"
          {...field("rate")}
        />
        <DateField withAsterisk label={t("payroll.rates.validFrom")} {...field("validFrom")} />
        <NativeSelect
          label={t("payroll.rates.kind")}
          data={exchangeRateKinds.map((value) => ({ value, label: t(`payroll.rates.kinds.${value}`) }))}
          {...field("kind")}
        />
        <TextInput label={t("payroll.rates.note")} maxLength={200} {...field("note")} />
      </FormGrid>
      {isAsking && rate && (
        <ReasonDialog
          action="payroll.exchangeRate.changed"
          labels={["payroll"]}
          title={t("payroll.rates.save")}
          submitLabel={t("payroll.rates.save")}
          command={save}
          onSubmit={(reason) => save.run({ rate, kind, validFrom, note: note.trim() || undefined, ...reason })}
          onClose={() => ask(false)}
        />
      )}
    </>
  );
}

/**
 * Kept outside the component, so the cells take translation and formats from their second
 * argument.
 */
const columns: Column<ExchangeRate>[] = [
  {
    key: "rate",
    header: "payroll.rates.rate",
    // That argument carries both `t` and `number`, so it can be handed to `rateText` as it is.
    cell: ({ rate }, language) => rateText(rate, language),
    phone: "title",
  },
  { key: "kind", header: "payroll.rates.kind", cell: ({ kind }, { t }) => t(`payroll.rates.kinds.${kind}`) },
  { key: "from", header: "payroll.rates.validFrom", cell: ({ validFrom }, { date }) => date(validFrom) },
  { key: "note", header: "payroll.rates.note", cell: ({ note }) => note || "—", phone: "hidden" },
];
