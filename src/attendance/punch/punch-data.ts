/*
 * Supplies the day's attendance, the person who punches here and their consent to giving the
 * location. Identity and consent are kept on the device as well, so both can be had without a
 * network. After a signed-in user's identity is stored, the query for the last one is invalidated,
 * so that `usePunchIdentity` falls back on the new person.
 */
import { queryOptions, useQuery, useQueryClient } from "@tanstack/react-query";
import { useCallback, useEffect, useMemo, useState } from "react";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { useSession } from "../../client/session/session-data";
import { MyDayAttendance } from "../../contracts/my-day";
import { PunchConsents } from "../../contracts/punches";
import type { PunchConsentBody } from "../../contracts/punches-bodies";
import type { DeviceDb } from "../outbox/device-db";
import { lastIdentity, rememberIdentity } from "../outbox/identity";
import { identityOf, type PunchIdentity } from "../outbox/punch-identity";
import { readMeta, writeMeta } from "../outbox/sealing";

const ignore = () => {};

/**
 * The path says only `me`, so the user's id must be in the key, or a second user could be shown
 * the first one's day from the cache.
 */
export const todayPunchesQuery = (userId: string) =>
  queryOptions({
    queryKey: ["punch", "today", userId],
    queryFn: () => api.get(path`/me/attendance/today`, MyDayAttendance),
  });

const lastIdentityQuery = queryOptions({
  queryKey: ["punch", "last-identity"],
  queryFn: lastIdentity,
  staleTime: Number.POSITIVE_INFINITY,
});

/** Whoever is signed in punches here also when the session ends. */
export function useRememberedIdentity(db: DeviceDb | undefined, identity: PunchIdentity, signedIn: boolean) {
  const cache = useQueryClient();
  useEffect(() => {
    if (db && signedIn)
      rememberIdentity(db, identity)
        .then(() => cache.invalidateQueries(lastIdentityQuery))
        .catch(ignore);
  }, [db, identity, signedIn, cache]);
}

/** Who punches here: the signed-in user, or without a session or a network whoever was here last. */
export function usePunchIdentity() {
  const session = useSession();
  const last = useQuery(lastIdentityQuery);
  const me = session.status === "authenticated" ? session.me : null;
  // Stays the same object while `me` does. As a new one on each render it would make the effect in
  // `useRememberedIdentity` write every time.
  const own = useMemo(() => me && identityOf(me), [me]);
  // `loading` is also true when the session is authenticated but `me` is not there yet; until then
  // `identity` is whoever was here last.
  return {
    identity: own ?? last.data ?? null,
    signedIn: me !== null,
    loading: last.isPending || session.status === "loading" || (session.status === "authenticated" && !me),
    anonymous: session.status === "anonymous",
  };
}

const textVersion = "1";
export const savePunchConsent = (accepted: boolean) =>
  api.post(path`/me/punch-consent`, PunchConsents, {
    body: { kind: "location", accepted, textVersion } satisfies PunchConsentBody,
  });

const key = "locationConsent";

/** Whether punches may say where they were made: undefined while that is being read, null while the user has not said. */
export function useLocationConsent(db: DeviceDb | undefined, signedIn: boolean) {
  const [consent, setConsent] = useState<boolean | null>();
  useEffect(() => {
    if (!db) return;
    let isOver = false;
    const tell = (accepted: boolean | null) => isOver || setConsent(accepted);
    async function read(db: DeviceDb) {
      const stored = await readMeta(db, key).catch(ignore);
      // `false` is an answer too, so the type is tested and not the truth; a missing entry becomes
      // `null`.
      const local = typeof stored === "boolean" ? stored : null;
      tell(local);
      if (!signedIn) return;
      const { location } = await api.get(path`/me/punch-consent`, PunchConsents);
      // The device's answer wins: a local `false` is sent up if the server has none, and is kept
      // if the server says `true`. The server's is taken over only when the device has none.
      if (!location && local !== null) await savePunchConsent(local);
      if (!location || local !== null) return;
      tell(location.accepted);
      await writeMeta(db, key, location.accepted);
    }
    read(db).catch(ignore); // the device's own answer stands
    return () => {
      isOver = true;
    };
  }, [db, signedIn]);

  const choose = useCallback(
    (accepted: boolean) => {
      // Shown at once, whatever becomes of the two writes. If the post fails, `read` sends the
      // stored choice when it next runs signed in, provided the server still has no answer.
      setConsent(accepted);
      if (db) writeMeta(db, key, accepted).catch(ignore);
      savePunchConsent(accepted).catch(ignore);
    },
    [db],
  );
  return [consent, choose] as const;
}
