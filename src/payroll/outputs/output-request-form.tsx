/*
 * Lets a user ask for one more file of a run, offering just the kinds that their permissions
 * allow. The chosen kind drives the rest of the form: it decides which formats are listed and
 * whether a language or a currency applies. Submitting posts the choices and then refreshes the
 * run's list of outputs, where the new file shows up; the form itself does not follow the job.
 */
import { NativeSelect } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { FormGrid } from "../../client/kit/form";
import { Section } from "../../client/kit/page";
import { type Language, languages } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import { type OutputFormat, type PayrollOutputKind, payrollOutputFormats } from "../../contracts/payroll-outputs";
import { type Currency, currencyCodes } from "../../contracts/values";
import { outputKindsFor } from "./output-kinds";
import { createPayrollOutput, refreshOutputs } from "./outputs-data";

const isPaymentFile = (kind: PayrollOutputKind) => kind === "bank_file" || kind === "sham_cash_file";

/** Asks for a file beside those that every run has. */
export function OutputRequestForm({ runId }: { runId: string }) {
  const t = useT();
  const kinds = outputKindsFor(useMe());
  // The cash sheet is preselected where it is allowed, otherwise the first allowed kind. The last
  // fallback keeps the state a valid kind when the list is empty. This is worked out on the first
  // render alone, so a later change of permissions does not move the selection.
  const [kind, setKind] = useState(kinds.includes("cash_sheet") ? "cash_sheet" : (kinds[0] ?? "cash_sheet"));
  const [format, setFormat] = useState<OutputFormat>("pdf");
  const [locale, setLocale] = useState<Language>("ar");
  const [currency, setCurrency] = useState<Currency>("SYP");
  const hasLocale = !isPaymentFile(kind);
  const hasCurrency = isPaymentFile(kind) || kind === "cash_sheet";
  const command = useCommand({
    // Spreading `false` adds no key, so a field that does not apply is absent from the body. A tax
    // sheet sends kind, format and locale; a bank file sends kind, format and currency; a cash
    // sheet sends all four.
    send: () =>
      createPayrollOutput(runId, { kind, format, ...(hasLocale && { locale }), ...(hasCurrency && { currency }) }),
    refresh: refreshOutputs(runId),
  });
  const choose = (next: PayrollOutputKind) => {
    setKind(next);
    // The formats differ by kind, so the one chosen for the previous kind may not be in the new
    // list. Both states are set together, which keeps the format valid for the kind that is sent.
    setFormat(payrollOutputFormats[next][0]);
  };
  return (
    <Section variant="card" title={t("payrollOutputs.requestTitle")}>
      <FormGrid
        columns={4}
        command={command}
        variant="light"
        submitLabel={t("payrollOutputs.request")}
        onSubmit={() => command.run()}
      >
        <NativeSelect
          label={t("payrollOutputs.kind")}
          data={kinds.map((value) => ({ value, label: t(`payrollOutputs.kinds.${value}`) }))}
          value={kind}
          onChange={({ currentTarget }) => choose(currentTarget.value as PayrollOutputKind)}
        />
        <NativeSelect
          label={t("payrollOutputs.format")}
          data={payrollOutputFormats[kind].map((value) => ({ value, label: value.toUpperCase() }))}
          value={format}
          onChange={({ currentTarget }) => setFormat(currentTarget.value as OutputFormat)}
        />
        {hasLocale && (
          <NativeSelect
            label={t("payrollOutputs.locale")}
            data={languages.map((value) => ({ value, label: t(`settings.language.${value}`) }))}
            value={locale}
            onChange={({ currentTarget }) => setLocale(currentTarget.value as Language)}
          />
        )}
        {hasCurrency && (
          <NativeSelect
            label={t("payroll.currency")}
            data={currencyCodes.map((value) => ({ value, label: t(`currency.${value}`) }))}
            value={currency}
            onChange={({ currentTarget }) => setCurrency(currentTarget.value as Currency)}
          />
        )}
      </FormGrid>
    </Section>
  );
}
