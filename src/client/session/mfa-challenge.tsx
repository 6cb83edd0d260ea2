import { Button, SegmentedControl, Stack, Text } from "@mantine/core";
import { useState } from "react";
import type { MfaMethod, Session } from "../../contracts/session";
import { useCommand } from "../api/command";
import { ErrorAlert } from "../kit/error-alert";
import { useT } from "../prefs/translate";
import { sendMfaEmail, sendMfaWhatsApp, verifyMfa } from "./mfa-data";
import { isOneTimeCode, normalizeOneTimeCode, OneTimeCodeInput, useCodeHintValues } from "./one-time-code";
import { useApplySession } from "./session-data";

/** The second step of signing in, for a session that has not taken it and has a method to take it by. */
export function MfaChallenge({ session: { mfaMethods } }: { session: Session }) {
  const t = useT();
  const applySession = useApplySession();
  const [method, setMethod] = useState<MfaMethod>(mfaMethods[0] ?? "totp");
  const [sentFor, setSentFor] = useState<MfaMethod | null>(null);
  const [typed, setTyped] = useState("");
  const code = normalizeOneTimeCode(typed);
  const isReady = isOneTimeCode(code);

  const send = useCommand({
    send: async () => {
      await (method === "whatsapp" ? sendMfaWhatsApp() : sendMfaEmail());
      setSentFor(method);
    },
    refresh: () => Promise.resolve(),
  });
  const verify = useCommand({
    send: () =>
      verifyMfa(method, code)
        .then(applySession)
        .finally(() => setTyped("")),
    // What was hidden may be read now.
    refresh: async (cache) => void cache.invalidateQueries({ predicate: ({ queryKey: [name] }) => name !== "session" }),
  });
  const choose = (next: MfaMethod) => {
    setMethod(next);
    setTyped("");
    send.reset();
    verify.reset();
  };

  return (
    <form
      noValidate
      aria-label={t("auth.mfa.title")}
      onSubmit={(event) => {
        event.preventDefault();
        if (isReady) verify.run();
      }}
    >
      <Stack>
        <div>
          <Text fw={600}>{t("auth.mfa.title")}</Text>
          <Text size="sm" c="dimmed">
            {t("auth.mfa.intro")}
          </Text>
        </div>
        {mfaMethods.length > 1 && (
          <SegmentedControl
            fullWidth
            aria-label={t("auth.mfa.method")}
            data={mfaMethods.map((value) => ({ value, label: t(`auth.mfa.methods.${value}`) }))}
            value={method}
            onChange={(next) => choose(next as MfaMethod)}
          />
        )}
        <MethodHelp method={method} isSent={sentFor === method} />
        {method !== "totp" && (
          <>
            {send.error && <ErrorAlert error={send.error} />}
            <Button
              variant={sentFor === method ? "default" : "filled"}
              loading={send.pending}
              onClick={() => send.run()}
            >
              {t(sentFor === method ? "auth.mfa.resend" : "auth.mfa.sendEmail")}
            </Button>
          </>
        )}
        {(method === "totp" || sentFor === method) && (
          <>
            <OneTimeCodeInput
              label={t("auth.mfa.code")}
              value={typed}
              onChange={setTyped}
              autoFocus={method !== "totp"} // it comes after the press that sends the code
            />
            {verify.error && <ErrorAlert error={verify.error} />}
            <Button type="submit" disabled={!isReady && !verify.pending} loading={verify.pending}>
              {t("auth.mfa.verify")}
            </Button>
          </>
        )}
      </Stack>
    </form>
  );
}

const helpKeys = {
  totp: ["auth.mfa.totpHelp", "auth.mfa.totpHelp"],
  email: ["auth.mfa.emailHelp", "auth.mfa.emailSent"],
  whatsapp: ["mfaWhatsApp.help", "mfaWhatsApp.sent"],
} as const;

function MethodHelp({ method, isSent }: { method: MfaMethod; isSent: boolean }) {
  const t = useT();
  const hints = useCodeHintValues();
  return (
    <Text size="sm" role="status">
      {t(helpKeys[method][isSent ? 1 : 0], hints)}
    </Text>
  );
}
