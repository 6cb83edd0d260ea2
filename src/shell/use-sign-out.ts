import { useQueryClient } from "@tanstack/react-query";
import { useNavigate } from "@tanstack/react-router";
import { useState } from "react";
import { hasDeviceStore } from "../attendance/outbox/punch-identity";
import { path } from "../client/api/path";
import { apiRequest } from "../client/api/request";
import { clearSessionToken } from "../client/phone/session-token";
import { leaveSession } from "../client/session/left-session";
import { forgetSession } from "../client/session/session-data";
import { tellWindows } from "../client/session/windows";
import type { Session } from "../contracts/session";

/** Leaves a staff session or, when that fails, stays in it. */
export const internalLogout = () => apiRequest("POST", path`/auth/internal/logout`);

const onDevice = () => import("../attendance/outbox/sign-out");

const afterMs = (wait: number) => new Promise<0>((resolve) => setTimeout(resolve, wait, 0));

/** Always ends on the sign-in page, with nothing of this user left on the screen. */
export function useSignOut(session: Session) {
  const cache = useQueryClient();
  const navigate = useNavigate();
  const [pending, setPending] = useState(false);
  /** How much would wait on this device for their next sign-in: the user is asked first. */
  const [unsent, setUnsent] = useState(0);
  const userId = hasDeviceStore() && session.userId;

  async function start() {
    if (pending) return;
    setPending(true);
    // Another window may hold the device's store: who cannot learn of it still leaves, and what waits there is kept.
    const waiting = async (id: string) => (await onDevice()).unsentCount(id);
    const count = userId ? await Promise.race([waiting(userId), afterMs(2000)]).catch(() => 0) : 0;
    if (count === 0) return finish(true); // by now something may have to be kept after all
    setUnsent(count);
    setPending(false);
  }

  async function finish(keep: boolean) {
    setUnsent(0);
    setPending(true);
    // Not awaited: it may have to wait for what is being sent.
    if (userId)
      onDevice()
        .then(({ cleanUpOnSignOut }) => cleanUpOnSignOut(userId, keep))
        .catch(() => {});
    // On a line that is up and carries nothing, nobody waits for long. The sign-in page tells of a failure.
    await leaveSession(session, AbortSignal.timeout(8000)).catch(() => {});
    if (!session.internalAccess) await clearSessionToken();
    forgetSession(cache);
    tellWindows("left");
    void navigate({ to: "/login" });
  }

  return { start, finish, cancel: () => setUnsent(0), pending, unsent };
}
