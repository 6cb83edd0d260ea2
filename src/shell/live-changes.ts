import { type QueryClient, useQueryClient } from "@tanstack/react-query";
import { useEffect } from "react";
import { changeType, subscribeEvents } from "../client/api/events";
import { inboxQueryKey, notificationsQueryKey } from "../requests/counts-data";

/** Keeps the inbox and the notifications current while somebody works here. */
export function useEventStreamInvalidation(enabled: boolean) {
  const cache = useQueryClient();
  useEffect(() => {
    if (!enabled || typeof EventSource === "undefined") return;
    return subscribeEvents((event) => refreshAfter(cache, changeType(event) ?? ""));
  }, [cache, enabled]);
}

function refreshAfter(cache: QueryClient, type: string) {
  const isNotification = type.startsWith("notifications.");
  if (isNotification) void cache.invalidateQueries({ queryKey: notificationsQueryKey });
  if (isNotification || type.startsWith("requests.")) void cache.invalidateQueries({ queryKey: inboxQueryKey });
}
