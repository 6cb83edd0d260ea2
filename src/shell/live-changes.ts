import { type QueryClient, type QueryKey, useQueryClient } from "@tanstack/react-query";
import { useEffect } from "react";
import { refreshDecidedAttendance } from "../attendance/attendance-data";
import { refreshDecidedLeave } from "../attendance/leave-changes-data";
import { changeType, subscribeEvents } from "../client/api/events";
import { inboxQueryKey, notificationsQueryKey, requestsQueryKey } from "../requests/counts-data";

/** Changes come in bursts: one decision on fifty requests is reported a hundred times, and read again once. */
const burstMs = 300;

/** Keeps the inbox, requests, the notifications and the user's leave current while somebody works here. */
export function useEventStreamInvalidation(enabled: boolean) {
  const cache = useQueryClient();
  useEffect(() => {
    if (!enabled || typeof EventSource === "undefined") return;
    let areas = new Set<string>();
    let wait: ReturnType<typeof setTimeout> | undefined;
    const flush = () => {
      refreshAfter(cache, areas);
      areas = new Set();
      wait = undefined;
    };
    const tell = (...changed: string[]) => {
      for (const area of changed) areas.add(area);
      wait ??= setTimeout(flush, burstMs);
    };
    const close = subscribeEvents(
      (event) => tell(changeType(event)?.split(".")[0] ?? ""),
      () => tell("notifications", "requests"),
    );
    return () => {
      close();
      clearTimeout(wait);
    };
  }, [cache, enabled]);
}

/** What the user's own requests become. */
const ownRecords = [
  ["letters", "mine"],
  ["letters", "myRequests"],
  ["missions", "mine"],
  ["tickets", "mine"],
];

function refreshAfter(cache: QueryClient, areas: Set<string>) {
  const keys: (QueryKey | false)[] = [
    areas.has("notifications") && notificationsQueryKey,
    areas.has("requests") && requestsQueryKey,
    (areas.has("notifications") || areas.has("requests")) && inboxQueryKey,
  ];
  if (areas.has("requests")) keys.push(...ownRecords);
  for (const queryKey of keys) if (queryKey) void cache.invalidateQueries({ queryKey });
  if (!areas.has("requests")) return;
  refreshDecidedLeave(cache);
  refreshDecidedAttendance(cache);
}
