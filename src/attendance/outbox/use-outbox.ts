/*
 * Runs one user's outbox for as long as a component holds the hook, and gives it the operations
 * and the summary of the last run. A start opens the user's database, queues interrupted
 * operations again, reads the list and, for a signed-in user, sends; `whenSendable` can call for
 * more later. Another user, sign-in state or query client stops the run and starts a new one. The
 * flags in `startOutbox` belong to a single run, so a stopped one shows nothing more.
 */
import { type QueryClient, useQueryClient } from "@tanstack/react-query";
import { useEffect, useState } from "react";
import { getNativeBridge } from "../../client/phone/bridge";
import { knownSession, meQuery, sessionQuery } from "../../client/session/session-data";
import { oneAtATime, whenSendable } from "./background";
import { type DeviceDb, openUserDb } from "./device-db";
import type { SendSummary } from "./engine";
import {
  listOps,
  listRows,
  type OutboxOp,
  openReadableOps,
  pruneSentOps,
  requeueSending,
  resumePausedOps,
  retainMirror,
} from "./outbox";
import { pullChanges } from "./pull";
import { outboxLockName } from "./send-lock";
import { sendOutbox } from "./send-outbox";
import { isLeaving } from "./sign-out";
import { apiTransport } from "./transports";

type Shown = { ops: OutboxOp[]; last: SendSummary | null };
const nothing: Shown = { ops: [], last: null };
const ignore = () => {};

/** The user's operations on this device. While it is held and they are signed in, they are being sent. */
export function useOutbox(userId: string | null, signedIn: boolean) {
  const cache = useQueryClient();
  const [shown, show] = useState(nothing);
  const [outbox, setOutbox] = useState<ReturnType<typeof startOutbox> | null>(null);
  useEffect(() => {
    if (!userId) return;
    // The news holds either `ops` or `last`, and the other has to stay as it was.
    const started = startOutbox(userId, signedIn, cache, (news) => show((before) => ({ ...before, ...news })));
    setOutbox(started);
    return () => {
      started.stop();
      setOutbox(null);
    };
  }, [userId, signedIn, cache]);
  return { ...shown, outbox };
}

function startOutbox(userId: string, signedIn: boolean, cache: QueryClient, show: (news: Partial<Shown>) => void) {
  const db = openUserDb(userId);
  const lockName = outboxLockName(userId);
  let isOver = false;
  let isWaiting = false;
  let reading = 0;

  async function refresh() {
    // Once read 2 has begun, read 1 finds 1 against 2 and is dropped, whichever ends first, so an
    // old list cannot replace a newer one.
    const mine = ++reading;
    const ops = await readOps(db).catch(() => null);
    if (!ops || isOver || mine !== reading) return;
    isWaiting = ops.some(({ status }) => status === "queued" || status === "sending");
    show({ ops });
  }

  // Looks at the session afresh on each call, so a run under way can learn that the user has
  // changed or is leaving.
  const isOwner = () => {
    const session = knownSession(cache);
    return !isOver && !isLeaving(userId) && session?.userId === userId && session.waitsFor !== "signIn";
  };
  const owesSecondFactor = () =>
    Boolean(cache.getQueryData(meQuery.queryKey)?.mfaRequired && !knownSession(cache)?.mfaVerified);

  let isOpening = true;
  const sending = oneAtATime(async () => {
    // Paused operations are resumed once, in the first round, which `sendNow` starts only for
    // somebody signed in.
    if (isOpening) await resumePausedOps(db).catch(ignore);
    isOpening = false;
    // Tries that cannot succeed would only make the punches wait longer once the network is back.
    if (!navigator.onLine) return false;
    const last = await sendOutbox(db, apiTransport, { lockName, isOwner, owesSecondFactor });
    if (last && !isOver) show({ last });
    if (last?.sessionInDoubt) void cache.refetchQueries(sessionQuery);
    if (last) await pruneSentOps(db);
    await refresh();
    if (getNativeBridge()) await listOps(db).then(retainMirror).catch(ignore);
    // Another page is sending: what it has not seen goes after it.
    return !last && !isOver && ((await navigator.locks?.request(lockName, { mode: "shared" }, () => true)) ?? false);
  });
  const sendNow = async () => {
    if (signedIn && !isOver) await sending.start();
  };

  // The order matters: what was left as `sending` is queued before the first list is shown and the
  // first round begins. A failure to do so does not keep the rest from running.
  void requeueSending(db).catch(ignore).then(refresh).then(sendNow);
  if (signedIn) pullChanges(db, apiTransport, { path: "/me/sync" }).catch(ignore);
  const stopWatching = whenSendable(sendNow, () => isWaiting);
  return {
    db,
    refresh,
    sendNow,
    // `isOver` comes first, so that `isOwner` turns false for a round under way. The database is
    // closed only after that round, which still needs it.
    stop: () => {
      isOver = true;
      stopWatching();
      void sending.ended().then(db.close);
    },
  };
}

const readOps = async (db: DeviceDb) => openReadableOps(db, await listRows(db));
