/*
 * Decides what a visitor to the punch page gets, from what usePunchIdentity knows about them. A
 * known identity opens PunchScreen, with or without a session; its key is the user id, so another
 * person starts with fresh state. Without an identity the page waits while loading, sends
 * anonymous visitors to the login page, and otherwise asks for a first sign-in.
 */
import { Alert } from "@mantine/core";
import { Link, Navigate } from "@tanstack/react-router";
import { type ReactNode, useEffect } from "react";
import { BrandLockup } from "../../client/brand/brand";
import { PublicFrame } from "../../client/brand/public-frame";
import { BackLink } from "../../client/kit/page";
import { Loading } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import { openOffline } from "../../workers/register";
import classes from "./punch.module.css";
import { usePunchIdentity } from "./punch-data";
import { PunchScreen } from "./punch-screen";

/** Where people clock in and out, also without a session and without a network. */
export function PunchPage() {
  const t = useT();
  const { identity, signedIn, loading, anonymous } = usePunchIdentity();
  useEffect(() => openOffline("punch"), []);
  // Waiting for loading to end avoids sending away somebody whose identity is just being read.
  // With replace, the Back button does not lead here and straight to the login page again.
  if (!identity && !loading && anonymous) return <Navigate to="/login" replace />;
  return (
    <PunchFrame signedIn={signedIn}>
      {identity ? (
        <PunchScreen key={identity.userId} identity={identity} signedIn={signedIn} anonymous={anonymous} />
      ) : loading ? (
        <Loading variant="page" />
      ) : (
        <Alert color="warning" role="alert">
          {t("punch.needsFirstSignIn")}
        </Alert>
      )}
    </PunchFrame>
  );
}

/**
 * Both ways home appear only with a session.
 */
function PunchFrame({ signedIn, children }: { signedIn: boolean; children: ReactNode }) {
  return (
    <PublicFrame start={signedIn ? <HomeLink /> : undefined}>
      {signedIn && <WayBack />}
      {children}
    </PublicFrame>
  );
}

const WayBack = () => <BackLink to="/" label={useT()("punch.home")} />;
const HomeLink = () => (
  <Link to="/" aria-label={useT()("app.name")} className={classes.home}>
    <BrandLockup />
  </Link>
);
