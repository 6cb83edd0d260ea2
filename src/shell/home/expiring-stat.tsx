import { useQuery } from "@tanstack/react-query";
import { Stat } from "../../client/kit/details";
import { useIsOpen } from "../../client/kit/open-pages";
import { Loading } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import { expiryAlertsQueryKey, listExpiryAlerts } from "../../requests/expiry-alerts-data";

/** How many papers, contracts and probations wait for a decision. */
export function ExpiringStat() {
  const t = useT();
  const isOpen = useIsOpen();
  const { data: open, isLoading } = useQuery({
    queryKey: [...expiryAlertsQueryKey, "list", "home"],
    queryFn: () => listExpiryAlerts(),
    enabled: hasPermission(useMe(), "expiryAlert.read"),
    select: ({ data }) => data.filter(({ status }) => status === "near" || status === "expired").length,
  });
  return (
    <Stat
      label={t("homes.stats.expiring")}
      hint={t("homes.stats.expiringHint")}
      value={open ?? (isLoading ? <Loading variant="inline" /> : "—")}
      link={isOpen("/expiry-alerts") ? { to: "/expiry-alerts" } : undefined}
    />
  );
}
