/*
 * Decides what a shared tablet shows. On mount it looks for a stored pairing; without one it
 * offers the pairing form, with one it opens the kiosk or the QR screen, and after a revocation it
 * shows a notice that leads back to pairing. Station owns the open database of the paired device
 * and closes it when that device is replaced or the page goes away.
 */
import { Alert, Button, Stack } from "@mantine/core";
import { useEffect, useState } from "react";
import { PublicFrame } from "../../client/brand/public-frame";
import { Loading } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import { openOffline } from "../../workers/register";
import { KioskScreen } from "./kiosk-screen";
import { loadPairing, type StationOnDevice, unpairStation } from "./pairing";
import { PairingForm } from "./pairing-form";
import { QrDisplay } from "./qr-display";

/**
 * The strings are the steps without a device; an object means paired, which is how the code below
 * tells them apart.
 */
type State = "loading" | "unpaired" | "revoked" | StationOnDevice;

/** A shared tablet at a company's site: a kiosk, or a screen with a code. Nobody is signed in on it. */
export const StationPage = () => (
  <PublicFrame size="sm">
    <Station />
  </PublicFrame>
);

function Station() {
  const [state, setState] = useState<State>("loading");
  useEffect(() => {
    let isOver = false;
    // If the page has gone before the answer comes, no state takes over the database, so it is
    // closed at once.
    void loadPairing().then((found) => (isOver ? found?.db.close() : setState(found ?? "unpaired")));
    return () => {
      isOver = true;
    };
  }, []);
  useEffect(() => openOffline("station"), []);
  const paired = typeof state === "object" ? state : null;
  // The cleanup runs with the earlier device, so changing to "revoked" closes the database that
  // the state held.
  useEffect(() => () => paired?.db.close(), [paired]);

  if (state === "loading") return <Loading variant="page" />;
  if (state === "unpaired") return <PairingForm onPaired={setState} />;
  if (state === "revoked") return <RevokedNotice onPairAgain={() => setState("unpaired")} />;
  // Every kind other than "kiosk" gets the QR screen.
  const Screen = state.station.kind === "kiosk" ? KioskScreen : QrDisplay;
  // unpairStation catches its own failures, so the notice follows even when the deletion didn't
  // fully work.
  return <Screen device={state} onRevoked={() => void unpairStation(state).then(() => setState("revoked"))} />;
}

function RevokedNotice({ onPairAgain }: { onPairAgain: () => void }) {
  const t = useT();
  return (
    <Stack>
      <Alert color="danger" role="alert">
        {t("kiosk.revoked")}
      </Alert>
      <Button size="lg" onClick={onPairAgain}>
        {t("kiosk.pairAgain")}
      </Button>
    </Stack>
  );
}
