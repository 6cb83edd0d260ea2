import { type QueryClient, queryOptions, useQuery, useQueryClient } from "@tanstack/react-query";
import { useCallback } from "react";
import { Me, type PermissionGrant } from "../../contracts/me";
import type { Permission } from "../../contracts/permissions";
import { Session } from "../../contracts/session";
import { isApiError } from "../api/errors";
import { path } from "../api/path";
import { api, setCsrfToken } from "../api/request";
import { forgetLeftSession, leaveSession, readLeftSession } from "./left-session";
import { tellWindows } from "./windows";

/**
 * A session that ended while its user worked here is kept, and their page with it, until somebody signs in. Who had taken
 * the second step before takes it again first: without it, the page would hide what it holds.
 */
export type KnownSession = Session & { waitsFor?: "signIn" | "secondStep" };

/** Null when nobody is signed in. */
export async function fetchSession(signal?: AbortSignal): Promise<Session | null> {
  const session = await api.get(path`/auth/session`, Session, { signal }).catch((error) => {
    if (isApiError(error, "UNAUTHENTICATED")) return null;
    throw error;
  });
  setCsrfToken(session?.csrfToken ?? null);
  if (session && session.sessionId === readLeftSession()) {
    const leaving = leaveSession(session, signal);
    setCsrfToken(null); // it has been sent; the next one may come from a sign-in meanwhile
    await leaving.catch(() => signal?.throwIfAborted());
    return null;
  }
  forgetLeftSession();
  return session;
}
export const fetchMe = () => api.get(path`/me`, Me);

export const sessionQuery = queryOptions({
  queryKey: ["session"],
  queryFn: async ({ client, signal }): Promise<KnownSession | null> => {
    const session = await fetchSession(signal);
    const known = knownSession(client);
    if (!session) return known?.waitsFor ? known : null;
    if (known !== undefined) dropWhatOthersRead(client, session);
    return goOn(known, session);
  },
  staleTime: 60_000,
  refetchOnWindowFocus: "always", // somebody else may have signed in beside this page
});
export const meQuery = queryOptions({ queryKey: ["me"], queryFn: fetchMe, staleTime: 60_000 });

export type SessionStatus =
  | { status: "loading" }
  | { status: "error"; error: unknown; retry: () => void }
  | { status: "anonymous" }
  /** `me` is null while it is on its way, or could not be read. */
  | { status: "authenticated"; session: KnownSession; me: Me | null };

/** A passive reader sees what others have read and asks for no session itself. */
export function useSession({ passive = false } = {}): SessionStatus {
  const { data: session, error, refetch } = useQuery({ ...sessionQuery, enabled: !passive });
  const { data: me = null } = useQuery({ ...meQuery, enabled: Boolean(session) });
  // A session that is known outlives a failed second look: the line comes and goes.
  if (session) return { status: "authenticated", session, me };
  if (session === null) return { status: "anonymous" };
  return error ? { status: "error", error, retry: () => void refetch() } : { status: "loading" };
}

export const knownSession = (cache: QueryClient) => cache.getQueryData<KnownSession | null>(["session"]);

function goOn(known: KnownSession | null | undefined, session: Session): KnownSession {
  const hadStep = known?.waitsFor === "secondStep" || (known?.waitsFor === "signIn" && known.mfaVerified);
  const owesStep = hadStep && known.userId === session.userId && !session.mfaVerified && session.mfaMethods.length > 0;
  return owesStep ? { ...session, waitsFor: "secondStep" } : session;
}

/** Nobody sees what the last user of this page has read. */
function dropWhatOthersRead(cache: QueryClient, { userId }: Session) {
  if (knownSession(cache)?.userId !== userId)
    cache.removeQueries({ predicate: ({ queryKey: [name] }) => name !== "session" && name !== "tenant" });
}

/** Nothing of the last user stays. */
export function forgetSession(cache: QueryClient) {
  setCsrfToken(null);
  cache.setQueryData(sessionQuery.queryKey, null); // first: readers that are still there let go of the old session
  cache.removeQueries({ predicate: ({ queryKey: [name] }) => name !== "session" });
}

/** Signs in with a session that the server has just given. */
export function useApplySession() {
  const cache = useQueryClient();
  return useCallback(
    (session: Session) => {
      const known = knownSession(cache);
      dropWhatOthersRead(cache, session);
      void cache.cancelQueries(sessionQuery); // asked before the sign-in, its late answer would end the session
      forgetLeftSession();
      setCsrfToken(session.csrfToken);
      cache.setQueryData(sessionQuery.queryKey, goOn(known, session));
      if (known?.waitsFor) void cache.invalidateQueries(meQuery);
      tellWindows("begun");
    },
    [cache],
  );
}

/** The signed-in user, or nothing while the answer is on its way. */
export function useMe() {
  const session = useSession();
  return session.status === "authenticated" ? session.me : null;
}

const holds = (me: Me | null, permission: Permission, inScope: (grant: PermissionGrant) => boolean) =>
  me?.permissions.some((grant) => grant.permission === permission && inScope(grant)) ?? false;

export const hasPermission = (me: Me | null, permission: Permission) => holds(me, permission, () => true);

/** For more people than the user alone. */
export const hasPermissionBeyondSelf = (me: Me | null, permission: Permission) =>
  holds(me, permission, ({ scopes }) => scopes.some((scope) => scope !== "self"));

/** For a department, a branch or the whole company: more than one's own team. */
export const hasWidePermission = (me: Me | null, permission: Permission) =>
  holds(me, permission, ({ scopes }) => scopes.some((scope) => scope !== "self" && scope !== "team"));
