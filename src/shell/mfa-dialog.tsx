import { Alert, Button, Container, Text, VisuallyHidden } from "@mantine/core";
import { useQueryClient } from "@tanstack/react-query";
import { useNavigate } from "@tanstack/react-router";
import { useEffect, useState } from "react";
import { ButtonLink, type To } from "../client/kit/link";
import { useT } from "../client/prefs/translate";
import { MfaChallenge } from "../client/session/mfa-challenge";
import { meQuery } from "../client/session/session-data";
import type { Session } from "../contracts/session";
import frameClasses from "./frame.module.css";
import { Dialog } from "./lazy-dialogs";
import classes from "./mfa-dialog.module.css";

/** Tells that data is hidden, and leads to the second step or, without a method for it, to its set-up. */
export function MfaPendingBanner({ session }: { session: Session }) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  return (
    <Container size="71.25rem" px="var(--zarnel-page-inset)" pt="md">
      <Alert color="warning" role="status">
        <div className={frameClasses.strip}>
          <Text size="sm">{t("auth.mfa.pending")}</Text>
          {session.mfaMethods.length > 0 ? (
            <Button size="compact-md" onClick={() => setOpen(true)}>
              {t("auth.mfa.pendingVerify")}
            </Button>
          ) : (
            <ButtonLink size="compact-md" to="/settings" hash="me">
              {t("auth.mfa.pendingSetup")}
            </ButtonLink>
          )}
        </div>
      </Alert>
      {isOpen && <MfaDialog session={session} onClose={() => setOpen(false)} />}
    </Container>
  );
}

/** Opens pages that wait for the second step: it first, then the page. */
export function useStepUp(session: Session) {
  const cache = useQueryClient();
  const navigate = useNavigate();
  const [target, setTarget] = useState<To | "here" | null>(null);
  const { mfaVerified, mfaMethods } = session;
  useEffect(() => {
    if (!target || !mfaVerified) return;
    setTarget(null);
    if (target === "here") return;
    // The page will ask what the user may do, which has just changed.
    void cache.fetchQuery(meQuery).finally(() => navigate({ to: target }));
  }, [target, mfaVerified, cache, navigate]);
  return {
    open: ({ to }: { to: To }) => {
      if (mfaMethods.length > 0) setTarget(to);
      else void navigate({ to: "/settings", hash: "me" });
    },
    /** For an alert: what waits for the second step stays as it is. */
    openHere: mfaMethods.length > 0 ? () => setTarget("here") : null,
    dialog: target && !mfaVerified && <MfaDialog session={session} onClose={() => setTarget(null)} />,
  };
}

function MfaDialog({ session, onClose }: { session: Session; onClose: () => void }) {
  const t = useT();
  return (
    <Dialog
      title={<VisuallyHidden>{t("auth.mfa.title")}</VisuallyHidden>}
      classNames={{ header: classes.dialogHeader, body: classes.dialogBody }}
      onClose={onClose}
    >
      <MfaChallenge session={session} />
    </Dialog>
  );
}
