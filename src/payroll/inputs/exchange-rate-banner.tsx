/*
 * Shows a small form for today's exchange rate as long as the day's data says none has been
 * entered. The outer component only decides whether to ask; the inner one keeps the typed text,
 * checks it with `parseRate` and saves it. A successful save refreshes the rates, and the form
 * goes away once the data reports today's rate as entered.
 */
import { Alert, Button, Group, Text, TextInput } from "@mantine/core";
import IconCurrencyDollar from "@tabler/icons-react/icons/IconCurrencyDollar";
import { useQuery } from "@tanstack/react-query";
import { type FormEvent, useId, useState } from "react";
import { useCommand } from "../../client/api/command";
import { ErrorAlert } from "../../client/kit/error-alert";
import { AnchorLink } from "../../client/kit/link";
import { useIsOpen } from "../../client/kit/open-pages";
import { todayIsoDate } from "../../client/prefs/days";
import { useT } from "../../client/prefs/translate";
import { parseRate } from "./exchange-rate";
import { createExchangeRate, ratesOfDayQuery, refreshRates } from "./rates-data";

/** Asks whoever keeps the rates for today's, until it is there. */
export function ExchangeRateBanner() {
  const { data } = useQuery(ratesOfDayQuery(todayIsoDate()));
  // Nothing is shown until the data is there, so the form does not flash up while loading. The day
  // passed on is the one in the answer, not the browser's.
  return data && !data.todayEntered && <RateForm today={data.today} />;
}

function RateForm({ today }: { today: string }) {
  const t = useT();
  // Ties the title to the region as its accessible name.
  const id = useId();
  const isOpen = useIsOpen();
  const [typed, setTyped] = useState("");
  const [isWrong, setWrong] = useState(false);
  // Kind and reason are fixed here, so unlike the full rates form this one needs a single field
  // and no reason dialog.
  const save = useCommand({
    send: (rate: string) =>
      createExchangeRate({ rate, kind: "company_rate", validFrom: today, reasonCode: "market_update" }),
    refresh: refreshRates,
  });
  const submit = (event: FormEvent) => {
    event.preventDefault();
    const rate = parseRate(typed);
    // Set on each submit and not while typing, so the message stays until the next attempt.
    setWrong(!rate);
    if (rate) save.run(rate);
  };
  return (
    <Alert
      color="warning"
      role="region"
      aria-labelledby={id}
      icon={<IconCurrencyDollar />}
      title={<span id={id}>{t("payroll.banner.title")}</span>}
    >
      <form noValidate onSubmit={submit}>
        <Text size="sm" mb="xs">
          {t("payroll.banner.body")}
        </Text>
        <Group gap="sm" align="flex-start">
          <TextInput
            aria-label={t("payroll.rates.rate")}
            placeholder={t("payroll.banner.placeholder")}
            inputMode="decimal"
            autoComplete="off"
            dir="ltr"
            value={typed}
            onChange={({ currentTarget }) => setTyped(currentTarget.value)}
            error={isWrong && t("payroll.rates.invalid")}
          />
          <Button type="submit" loading={save.pending}>
            {t("payroll.banner.save")}
          </Button>
          {isOpen("/payroll/rates") && (
            <AnchorLink to="/payroll/rates" size="sm" lh="36px">
              {t("payroll.banner.more")}
            </AnchorLink>
          )}
        </Group>
        {save.error && <ErrorAlert error={save.error} />}
      </form>
    </Alert>
  );
}
