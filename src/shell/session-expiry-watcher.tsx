import { type QueryClient, useQueryClient } from "@tanstack/react-query";
import { useEffect } from "react";
import { setCsrfToken, setUnauthenticatedHandler } from "../client/api/request";
import { forgetSession, knownSession, meQuery, sessionQuery } from "../client/session/session-data";
import { hearWindows } from "../client/session/windows";
import { markStaffSessionEnded } from "./staff-session-ended";

let isPageOpen = false;

/** For the signed-in frame: when the session ends, its page is not taken away. */
export function usePageStays() {
  const cache = useQueryClient();
  useEffect(() => {
    isPageOpen = true;
    return () => {
      isPageOpen = false;
      if (knownSession(cache)?.waitsFor) forgetSession(cache);
    };
  }, [cache]);
}

/** Notices that the session is gone or another one, from any call and from the windows beside this one. */
export function SessionExpiryWatcher() {
  const cache = useQueryClient();
  useEffect(() => {
    setUnauthenticatedHandler((trouble) => {
      const session = knownSession(cache);
      const readAgain = () => cache.fetchQuery({ ...sessionQuery, staleTime: 0 }).catch(() => {});
      if (trouble === "CSRF_FAILED") return readAgain().then(() => isBack(cache, session?.userId));
      setCsrfToken(null);
      if (session && !session.internalAccess && isPageOpen) {
        if (session.waitsFor !== "signIn")
          cache.setQueryData(sessionQuery.queryKey, { ...session, waitsFor: "signIn" });
        return isBack(cache, session.userId);
      }
      if (session?.internalAccess) markStaffSessionEnded(session.internalAccess.expiresAt);
      cache.setQueryData(sessionQuery.queryKey, null);
      cache.removeQueries({ queryKey: meQuery.queryKey });
      return undefined;
    });
    return () => setUnauthenticatedHandler(null);
  }, [cache]);
  useEffect(
    () =>
      hearWindows((change) => (change === "left" ? forgetSession(cache) : void cache.invalidateQueries(sessionQuery))),
    [cache],
  );
  return null;
}

/** Waits until somebody is signed in, and tells whether it is this user. */
const isBack = (cache: QueryClient, userId?: string | null) =>
  new Promise<boolean>((resolve) => {
    const look = () => {
      const session = knownSession(cache);
      if (session?.waitsFor) return;
      stop();
      resolve(session != null && session.userId === userId);
    };
    const stop = cache.getQueryCache().subscribe(look);
    look();
  });
