/*
 * Takes a pairing code and hands it to pairStation through useCommand. On success the new device
 * goes to onPaired, whose owner then replaces this form; on failure the error appears above the
 * button and the typed code stays for another try.
 */
import { Button, Stack, Text, TextInput, Title } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { ErrorAlert } from "../../client/kit/error-alert";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { pairStation, type StationOnDevice } from "./pairing";
import classes from "./station.module.css";

/**
 * Limits the field and enables the button. The button counts trimmed characters: seven letters and
 * a space fill the field but can't be sent.
 */
const codeLength = 8;
/**
 * Only fills in the hint; changing it doesn't change how long a code is valid.
 */
const codeMinutes = 10;

export function PairingForm({ onPaired }: { onPaired: (device: StationOnDevice) => void }) {
  const t = useT();
  const { number } = useFormat();
  const [code, setCode] = useState("");
  // Nothing is refreshed, because the result travels through onDone alone.
  const pair = useCommand({ send: pairStation, refresh: async () => {}, onDone: onPaired });
  return (
    <Stack
      component="form"
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and reload the page.
        event.preventDefault();
        pair.run(code);
      }}
    >
      <Title order={1} size="h2">
        {t("kiosk.pairTitle")}
      </Title>
      <Text c="dimmed">{t("kiosk.pairHint", { minutes: number(codeMinutes) })}</Text>
      <TextInput
        size="lg"
        label={t("kiosk.pairingCode")}
        value={code}
        onChange={({ currentTarget }) => setCode(currentTarget.value)}
        maxLength={codeLength}
        dir="ltr"
        autoCapitalize="characters"
        autoComplete="off"
        autoCorrect="off"
        spellCheck={false}
        classNames={{ input: classes.code }}
      />
      {pair.error && <ErrorAlert error={pair.error} />}
      <Button type="submit" size="lg" disabled={code.trim().length < codeLength} loading={pair.pending}>
        {t("kiosk.pair")}
      </Button>
    </Stack>
  );
}
