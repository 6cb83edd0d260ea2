import { Alert, Button, Group, Stack, Text } from "@mantine/core";
import { useClipboard } from "@mantine/hooks";
import { type ComponentType, lazy, Suspense, useState } from "react";
import type { MfaTotpSetup } from "../../contracts/session";
import { useCommand } from "../api/command";
import { ErrorAlert } from "../kit/error-alert";
import { useT } from "../prefs/translate";
import { confirmTotp, setupTotp } from "./mfa-data";
import { isOneTimeCode, normalizeOneTimeCode, OneTimeCodeInput } from "./one-time-code";
import classes from "./session.module.css";

/** Puts an authenticator app on the user's account. */
export function TotpEnrolment() {
  const t = useT();
  const [key, setKey] = useState<MfaTotpSetup | null>(null);
  const [isOn, setOn] = useState(false);
  const start = useCommand({ send: setupTotp, refresh: () => Promise.resolve(), onDone: setKey });
  if (isOn)
    return (
      <Alert color="success" role="status">
        <Text size="sm">{t("auth.totp.enabled")}</Text>
      </Alert>
    );
  if (key) return <Confirmation {...key} onDone={() => setOn(true)} />;
  return (
    <Stack align="flex-start">
      <Text size="sm" c="dimmed">
        {t("auth.totp.intro")}
      </Text>
      {start.error && <ErrorAlert error={start.error} />}
      <Button loading={start.pending} onClick={() => start.run()}>
        {t("auth.totp.start")}
      </Button>
    </Stack>
  );
}

// Without the picture there is still the key to type.
const QrCode = lazy<ComponentType<{ value: string; label: string }>>(() =>
  import("./qr-code").then(
    ({ QrCode }) => ({ default: QrCode }),
    () => ({ default: () => null }),
  ),
);

function Confirmation({ secret, otpauthUri, onDone }: MfaTotpSetup & { onDone: () => void }) {
  const t = useT();
  const clipboard = useClipboard();
  const [typed, setTyped] = useState("");
  const code = normalizeOneTimeCode(typed);
  const isReady = isOneTimeCode(code);
  const confirm = useCommand({
    send: () => confirmTotp(code),
    refresh: async (cache) => void cache.invalidateQueries(),
    onDone,
  });
  return (
    <form
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        if (isReady) confirm.run();
      }}
    >
      <Stack>
        <Text size="sm">{t("auth.totp.scan")}</Text>
        <div className={classes.qr}>
          <Suspense>
            <QrCode value={otpauthUri} label={t("auth.totp.qrLabel")} />
          </Suspense>
        </div>
        <Text size="sm" c="dimmed">
          {t("auth.totp.manual")}
        </Text>
        <Group wrap="nowrap" gap="sm">
          <bdi dir="ltr" className={classes.secret}>
            {secret}
          </bdi>
          <Button variant="default" size="compact-sm" className={classes.copy} onClick={() => clipboard.copy(secret)}>
            {t(clipboard.copied ? "auth.totp.copied" : "auth.totp.copy")}
          </Button>
        </Group>
        <OneTimeCodeInput label={t("auth.totp.firstCode")} value={typed} onChange={setTyped} />
        {confirm.error && <ErrorAlert error={confirm.error} />}
        <Button type="submit" disabled={!isReady && !confirm.pending} loading={confirm.pending}>
          {t("auth.totp.confirm")}
        </Button>
      </Stack>
    </form>
  );
}
