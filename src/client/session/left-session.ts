import type { Session } from "../../contracts/session";
import { isApiError } from "../api/errors";
import { path } from "../api/path";
import { apiRequest } from "../api/request";
import { sessionTransport } from "../phone/bridge";

// A sign-out that the server did not get leaves the browser's cookie alive, and the next reading of the session would let
// the user in again without a password. So the browser remembers what it has left until the server knows it too.
const storageKey = "zarnel.left-session";

export const readLeftSession = () => attempt(() => localStorage.getItem(storageKey));
export const forgetLeftSession = () => attempt(() => localStorage.removeItem(storageKey));

/** Ends a session. When this fails, the session is ended as soon as the server answers it again. */
export async function leaveSession({ sessionId, internalAccess }: Session, signal?: AbortSignal) {
  // On the phone the token is gone, and nothing can bring the session back.
  if (sessionTransport() === "cookie") attempt(() => localStorage.setItem(storageKey, sessionId));
  const call = internalAccess ? path`/auth/internal/logout` : path`/auth/logout`;
  await apiRequest("POST", call, { signal }).catch((error) => {
    if (!isApiError(error, "UNAUTHENTICATED")) throw error; // it had ended before
  });
  forgetLeftSession();
}

function attempt<Result>(work: () => Result) {
  try {
    return work();
  } catch {
    return null; // storage blocked
  }
}
