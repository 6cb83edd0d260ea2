import { useQueryClient } from "@tanstack/react-query";
import { useNavigate } from "@tanstack/react-router";
import { useState } from "react";
import { path } from "../client/api/path";
import { apiRequest, setCsrfToken } from "../client/api/request";
import { clearSessionToken } from "../client/phone/session-token";
import { sessionQuery } from "../client/session/session-data";
import type { Session } from "../contracts/session";

const logout = () => apiRequest("POST", path`/auth/logout`).finally(clearSessionToken);
export const internalLogout = () => apiRequest("POST", path`/auth/internal/logout`);

/** Always ends on the sign-in page, with nothing of this user left on the screen. */
export function useSignOut({ internalAccess }: Session) {
  const cache = useQueryClient();
  const navigate = useNavigate();
  const [pending, setPending] = useState(false);
  const run = async () => {
    setPending(true);
    await (internalAccess ? internalLogout() : logout()).catch(() => {});
    setCsrfToken(null);
    cache.setQueryData(sessionQuery.queryKey, null); // first: readers that are still there let go of the old session
    cache.removeQueries({ predicate: ({ queryKey: [name] }) => name !== "session" });
    void navigate({ to: "/login" });
  };
  return { run, pending };
}
