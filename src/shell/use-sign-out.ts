import { useQueryClient } from "@tanstack/react-query";
import { useNavigate } from "@tanstack/react-router";
import { useState } from "react";
import { path } from "../client/api/path";
import { apiRequest } from "../client/api/request";
import { clearSessionToken } from "../client/phone/session-token";
import { leaveSession } from "../client/session/left-session";
import { forgetSession } from "../client/session/session-data";
import { tellWindows } from "../client/session/windows";
import type { Session } from "../contracts/session";

/** Leaves a staff session or, when that fails, stays in it. */
export const internalLogout = () => apiRequest("POST", path`/auth/internal/logout`);

/** Always ends on the sign-in page, with nothing of this user left on the screen. */
export function useSignOut(session: Session) {
  const cache = useQueryClient();
  const navigate = useNavigate();
  const [pending, setPending] = useState(false);
  const run = async () => {
    setPending(true);
    // On a line that is up and carries nothing, nobody waits for long. The sign-in page tells of a failure.
    await leaveSession(session, AbortSignal.timeout(8000)).catch(() => {});
    if (!session.internalAccess) await clearSessionToken();
    forgetSession(cache);
    tellWindows("left");
    void navigate({ to: "/login" });
  };
  return { run, pending };
}
