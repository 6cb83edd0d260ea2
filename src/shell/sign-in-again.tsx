import { SignInFrame } from "../client/brand/sign-in-frame";
import { useT } from "../client/prefs/translate";
import { MfaChallenge } from "../client/session/mfa-challenge";
import type { KnownSession } from "../client/session/session-data";
import { Cover } from "./cover";
import { LoginPage } from "./login-page";

const nothing = () => {};

/** Lies over the page of a session that has ended, until its user is back. */
export function SignInAgain({ session }: { session: KnownSession }) {
  const t = useT();
  return (
    <Cover label={t("auth.login.title")}>
      {session.waitsFor === "signIn" ? (
        <LoginPage onSignedIn={nothing} />
      ) : (
        <SignInFrame>
          <MfaChallenge session={session} />
        </SignInFrame>
      )}
    </Cover>
  );
}
