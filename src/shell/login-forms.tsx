import { Alert, Button, Group, PasswordInput, Stack, Text, TextInput } from "@mantine/core";
import { type ReactNode, useState } from "react";
import { useCommand } from "../client/api/command";
import { ErrorAlert } from "../client/kit/error-alert";
import { useT } from "../client/prefs/translate";
import {
  isOneTimeCode,
  normalizeOneTimeCode,
  OneTimeCodeInput,
  useCodeHintValues,
} from "../client/session/one-time-code";
import sessionClasses from "../client/session/session.module.css";
import type { Session } from "../contracts/session";
import { login, requestLoginCode, verifyLoginCode } from "./login-data";
import classes from "./login-page.module.css";

type Who = {
  identifier: string;
  onIdentifier: (typed: string) => void;
  /** The company could not be read, so nobody can sign in to it. */
  disabled: boolean;
};
export type SignInFormProps = Who & {
  /** The session is there, and the home page on its way. */
  isIn: boolean;
  onSession: (session: Session) => void;
};
type PasswordFormProps = SignInFormProps & { password: string; onPassword: (typed: string) => void };

export function PasswordForm({ password, onPassword, isIn, onSession, ...who }: PasswordFormProps) {
  const t = useT();
  const identifier = who.identifier.trim();
  const signIn = useCommand({
    send: () =>
      login(identifier, password)
        .then(onSession)
        .finally(() => onPassword("")),
    refresh: nothingMore,
  });
  return (
    <SignInForm
      isReady={identifier !== "" && password !== "" && !who.disabled}
      pending={signIn.pending || isIn}
      error={signIn.error}
      submitLabel={t("auth.login.submit")}
      onSubmit={signIn.run}
    >
      <IdentifierField {...who} />
      <PasswordInput
        {...typing}
        name="password"
        autoComplete="current-password"
        label={t("auth.login.password")}
        visibilityToggleButtonProps={{ "aria-label": t("auth.login.showPassword") }}
        value={password}
        disabled={who.disabled}
        onChange={(event) => onPassword(event.currentTarget.value)}
      />
    </SignInForm>
  );
}

/** Signs in with a code that the server sends: asks for one, then takes it. */
export function CodeForm(props: SignInFormProps) {
  const [isSent, setSent] = useState(false);
  return isSent ? (
    <CodeEntry {...props} onChangeIdentifier={() => setSent(false)} />
  ) : (
    <CodeRequest {...props} onSent={() => setSent(true)} />
  );
}

function CodeRequest({ onSent, ...who }: Who & { onSent: () => void }) {
  const t = useT();
  const hints = useCodeHintValues();
  const identifier = who.identifier.trim();
  const request = useCommand({ send: () => requestLoginCode(identifier), refresh: nothingMore, onDone: onSent });
  return (
    <SignInForm
      isReady={identifier !== "" && !who.disabled}
      pending={request.pending}
      error={request.error}
      submitLabel={t("auth.login.sendCode")}
      onSubmit={request.run}
    >
      <IdentifierField {...who} />
      <Text size="sm" c="dimmed">
        {t("auth.login.codeHelp", hints)}
      </Text>
    </SignInForm>
  );
}

type CodeEntryProps = SignInFormProps & { onChangeIdentifier: () => void };

function CodeEntry({ isIn, onSession, onChangeIdentifier, ...who }: CodeEntryProps) {
  const t = useT();
  const hints = useCodeHintValues();
  const [typed, setTyped] = useState("");
  const code = normalizeOneTimeCode(typed);
  const identifier = who.identifier.trim();
  const verify = useCommand({
    send: () =>
      verifyLoginCode(identifier, code)
        .then(onSession)
        .finally(() => setTyped("")),
    refresh: nothingMore,
  });
  const resend = useCommand({ send: () => requestLoginCode(identifier), refresh: nothingMore });
  return (
    <SignInForm
      isReady={isOneTimeCode(code)}
      pending={verify.pending || isIn}
      error={verify.error ?? resend.error}
      submitLabel={t("auth.login.submit")}
      onSubmit={verify.run}
      below={
        <Group justify="space-between" gap="xs">
          <Button variant="subtle" size="compact-sm" loading={resend.pending} onClick={() => resend.run()}>
            {t("auth.login.resend")}
          </Button>
          <Button variant="subtle" size="compact-sm" onClick={onChangeIdentifier}>
            {t("auth.login.changeIdentifier")}
          </Button>
        </Group>
      }
    >
      <IdentifierField {...who} disabled />
      <Alert color="info" role="status">
        <Text size="sm">{t("auth.login.codeSent", hints)}</Text>
      </Alert>
      <OneTimeCodeInput label={t("auth.login.code")} value={typed} onChange={setTyped} autoFocus />
    </SignInForm>
  );
}

type SignInFormLooks = {
  isReady: boolean;
  pending: boolean;
  error: unknown;
  submitLabel: string;
  onSubmit: () => void;
  below?: ReactNode;
  children: ReactNode;
};

export function SignInForm({ isReady, pending, error, submitLabel, onSubmit, below, children }: SignInFormLooks) {
  return (
    <form
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        if (isReady && !pending) onSubmit();
      }}
    >
      <Stack>
        {children}
        {error ? <ErrorAlert error={error} /> : null}
        <Button
          type="submit"
          size="md"
          fullWidth
          className={classes.submit}
          disabled={!isReady && !pending}
          loading={pending}
        >
          {submitLabel}
        </Button>
        {below}
      </Stack>
    </form>
  );
}

function IdentifierField({ identifier, onIdentifier, disabled }: Who) {
  const t = useT();
  return (
    <TextInput
      {...typing}
      name="login"
      autoComplete="username"
      inputMode="email"
      label={t("auth.login.identifier")}
      description={t("auth.login.identifierHint")}
      value={identifier}
      disabled={disabled}
      onChange={(event) => onIdentifier(event.currentTarget.value)}
    />
  );
}

const typing = {
  size: "md",
  autoCapitalize: "none",
  autoCorrect: "off",
  spellCheck: false,
  classNames: { input: sessionClasses.ltr },
} as const;

const nothingMore = () => Promise.resolve();
