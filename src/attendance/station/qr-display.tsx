/*
 * Shows a QR code that changes with the server's time, even while the line is down.
 * useStationClock estimates the offset between the device's clock and the server's, a timer ticks
 * every second, and both together give the slot for which useToken signs a code on the device. The
 * offset is stored in the station's database, so a restart without a connection begins with the
 * last known one. If the server says that the station is revoked, onRevoked takes over.
 */
import { Alert, Text } from "@mantine/core";
import { useEffect, useEffectEvent, useState } from "react";
import { clockSource } from "../../client/phone/clock-source";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { QrCode } from "../../client/session/qr-code";
import { readMeta, writeMeta } from "../outbox/sealing";
import { stationTransport } from "../outbox/transports";
import type { StationOnDevice } from "./pairing";
import classes from "./station.module.css";
import { qrSecondsLeft, qrSlot, stationQrToken } from "./station-code";
import { StationFrame } from "./station-frame";

/**
 * offsetMs is added to the device's time to get the server's. contactAt is in the device's own
 * time, so that it can be compared with Date.now().
 */
type StationClock = { offsetMs: number; contactAt: string };

const checkEvery = 60 * 60_000;
/**
 * The offset assumes that the server answered halfway through, which can be wrong by half the
 * round trip. Refusing five seconds or more keeps that error below 2.5 seconds.
 */
const longestRoundTrip = 5000;
const oneDay = 24 * 60 * 60_000;
const ignore = () => {};

/** The screen whose code people scan with their own phones. */
export function QrDisplay({ device, onRevoked }: { device: StationOnDevice; onRevoked: () => void }) {
  const t = useT();
  const { number } = useFormat();
  const clock = useStationClock(device, onRevoked);
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, []);

  // Until an offset is known, the device's clock is taken as right.
  const offsetMs = clock?.offsetMs ?? 0;
  // The screen renders every second, but the slot number changes only every 15 seconds, so signing
  // runs once per slot.
  const token = useToken(device, qrSlot(now, offsetMs));
  const seconds = qrSecondsLeft(now, offsetMs);
  // True without any known contact, or when the last one is more than a day old. The alert below
  // also waits until clock is no longer undefined, so it doesn't flash while the first check runs.
  const isAlone = !clock || now - Date.parse(clock.contactAt) > oneDay;
  return (
    <StationFrame station={device.station}>
      {token && (
        <div className={classes.qr}>
          <QrCode value={token} label={t("kiosk.qrLabel")} size={360} />
        </div>
      )}
      <Text size="lg" ta="center" aria-live="off">
        {t("kiosk.nextCode", { count: seconds, seconds: number(seconds) })}
      </Text>
      {clock !== undefined && isAlone && (
        <Alert color="warning" role="alert">
          {t("kiosk.noContact")}
        </Alert>
      )}
    </StationFrame>
  );
}

/** How far the device's clock is from the server's: undefined until the first answer or failure. */
function useStationClock({ db, station }: StationOnDevice, onRevoked: () => void) {
  const [clock, setClock] = useState<StationClock | null>();
  // Lets the effect call the latest onRevoked without restarting whenever the parent passes a new
  // function.
  const revoked = useEffectEvent(onRevoked);
  useEffect(() => {
    let isOver = false;
    const ask = stationTransport(station.token);
    async function check() {
      const before = clockSource.elapsed();
      const { status, body } = await ask({ method: "GET", path: "/station/time", idempotencyKey: null });
      const roundTrip = clockSource.elapsed() - before;
      if (isOver) return;
      // Object() turns a null or missing body into an empty object, so taking fields from it can't
      // throw.
      const { code, serverTime } = Object(body);
      if (status === 401 && code === "STATION_REVOKED") return revoked();
      const time = Date.parse(serverTime);
      // A missing or unreadable serverTime parses to NaN. In all these cases the earlier offset
      // stays in use.
      if (status !== 200 || Number.isNaN(time) || roundTrip >= longestRoundTrip) return;
      const now = Date.now();
      // With a server time of 100,000, a round trip of 200 and a device time of 98,000, the offset
      // is 100,000 + 100 - 98,000 = 2,100 ms.
      const next = { offsetMs: Math.round(time + roundTrip / 2 - now), contactAt: new Date(now).toISOString() };
      setClock(next);
      // Comes after setClock, so a failed write costs only the memory of the offset, not its use
      // now.
      await writeMeta(db, "clock", next);
    }
    // Turns undefined into null when neither the storage nor the server gave a clock, and leaves a
    // known one alone.
    const settle = () => isOver || setClock((known) => known ?? null);
    // The order matters: the stored offset is set first, so the server's fresh answer replaces it
    // and not the other way round. The first catch lets the check run even when reading fails.
    void readMeta(db, "clock")
      .then((stored) => isOver || !stored || setClock(stored as StationClock))
      .catch(ignore)
      .then(check)
      .catch(ignore)
      .then(settle);
    const timer = setInterval(() => check().catch(ignore), checkEvery);
    return () => {
      isOver = true;
      clearInterval(timer);
    };
  }, [db, station]);
  return clock;
}

/** The last code stays until the next one is ready. */
function useToken({ station: { qrSecret, stationId } }: StationOnDevice, slot: number) {
  const [token, setToken] = useState<string | null>(null);
  useEffect(() => {
    // Without a secret the token stays null and no code is drawn.
    if (!qrSecret) return;
    let isOver = false;
    // A slow signature for an earlier slot is dropped through isOver, so it can't replace a newer
    // code.
    stationQrToken(qrSecret, stationId, slot).then((made) => isOver || setToken(made), ignore);
    return () => {
      isOver = true;
    };
  }, [qrSecret, stationId, slot]);
  return token;
}
