/*
 * Runs a kiosk's background work for as long as it is mounted: it pulls the roster, sends the
 * outbox and counts what is still waiting. One effect per device owns all of it, and the isOver
 * flag stops late answers from touching the state after cleanup. Pulling and sending are linked,
 * because a successful pull resumes paused punches and starts a send. Both can find out that the
 * station is revoked.
 */
import { useEffect, useEffectEvent, useState } from "react";
import type { StationEmployee } from "../../contracts/stations";
import { oneAtATime, whenSendable } from "../outbox/background";
import { countOps, pruneSentOps, requeueSending, resumePausedOps } from "../outbox/outbox";
import { PullError, pullChanges, readRoster } from "../outbox/pull";
import { stationLockName } from "../outbox/send-lock";
import { sendOutbox } from "../outbox/send-outbox";
import { stationTransport } from "../outbox/transports";
import type { StationOnDevice } from "./pairing";

const pullEvery = 10 * 60_000;
const ignore = () => {};

/** Keeps a kiosk's people up to date and sends its punches, whatever the line does. */
export function useStationLoop({ db, station }: StationOnDevice, onRevoked: () => void) {
  const [roster, setRoster] = useState<StationEmployee[]>([]);
  const [waiting, setWaiting] = useState(0);
  // React calls a function given to a state setter, so the function to be stored is wrapped in
  // another one, here and at setSendNow below.
  const [sendNow, setSendNow] = useState<() => void>(() => ignore);
  const revoked = useEffectEvent(onRevoked);

  useEffect(() => {
    const transport = stationTransport(station.token);
    const lockName = stationLockName(station.stationId);
    let isOver = false;
    const count = () => countOps(db, ["queued", "sending"]).then((counted) => isOver || setWaiting(counted), ignore);

    // Counts before and after sending, so that a new punch shows as waiting at once, even offline,
    // where the run ends after the first count.
    const sending = oneAtATime(async () => {
      await count();
      if (!navigator.onLine) return false;
      // After cleanup isOwner answers false, which tells the sender that this page no longer owns
      // the outbox.
      const summary = await sendOutbox(db, transport, { lockName, isOwner: () => !isOver });
      if (summary?.stationRevoked && !isOver) revoked();
      else if (summary) await pruneSentOps(db);
      await count();
      return false;
    });
    const send = () => void sending.start();

    async function pull() {
      try {
        await pullChanges(db, transport, { path: "/station/roster" });
        await resumePausedOps(db); // the server knows this station
        send();
      } catch (error) {
        if (error instanceof PullError && error.code === "STATION_REVOKED" && !isOver) return revoked();
      }
      // Also reached after a failed pull, so without a connection the kiosk still knows the people
      // stored earlier.
      const people = await readRoster<StationEmployee>(db).catch(() => []);
      if (!isOver) setRoster(people);
    }

    setSendNow(() => send);
    // Operations left as "sending" by an earlier page are put back before the first send, or they
    // might be passed over. A failure here doesn't hold up that send.
    void requeueSending(db)
      .then(() => resumePausedOps(db))
      .catch(ignore)
      .then(send);
    void pull();
    const stopWatching = whenSendable(send, () => true);
    addEventListener("online", pull);
    const timer = setInterval(pull, pullEvery);
    return () => {
      isOver = true;
      stopWatching();
      removeEventListener("online", pull);
      clearInterval(timer);
    };
  }, [db, station]);

  return { roster, waiting, sendNow };
}
