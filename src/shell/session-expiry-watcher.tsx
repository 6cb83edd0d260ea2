import { useQueryClient } from "@tanstack/react-query";
import { useEffect } from "react";
import { setCsrfToken, setUnauthenticatedHandler } from "../client/api/request";
import { meQuery, sessionQuery } from "../client/session/session-data";
import { markStaffSessionEnded } from "./staff-session-ended";

/** Treats the user as signed out as soon as any call says that the session is gone. */
export function SessionExpiryWatcher() {
  const cache = useQueryClient();
  useEffect(() => {
    setUnauthenticatedHandler(() => {
      const staff = cache.getQueryData(sessionQuery.queryKey)?.internalAccess;
      if (staff) markStaffSessionEnded(staff.expiresAt);
      setCsrfToken(null);
      cache.setQueryData(sessionQuery.queryKey, null);
      cache.removeQueries({ queryKey: meQuery.queryKey });
    });
    return () => setUnauthenticatedHandler(null);
  }, [cache]);
  return null;
}
