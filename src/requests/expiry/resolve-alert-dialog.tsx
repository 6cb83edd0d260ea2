import { useCommand } from "../../client/api/command";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import type { ExpiryAlert } from "../../contracts/expiry-alerts";
import { refreshExpiryAlerts, resolveExpiryAlert } from "../expiry-alerts-data";

/** Closes an alert about something that needs no renewal. */
export function ResolveExpiryAlertDialog({ alert, onClose }: { alert: ExpiryAlert; onClose: () => void }) {
  const t = useT();
  const resolve = useCommand({
    send: (reason: ReasonInput) => resolveExpiryAlert(alert, reason),
    refresh: refreshExpiryAlerts,
    onDone: onClose,
  });
  return (
    <ReasonDialog
      action="documents.expiryAlert.resolved"
      title={t("expiryAlerts.resolveTitle")}
      intro={t("expiryAlerts.resolveIntro")}
      labels={["requests"]}
      submitLabel={t("expiryAlerts.resolve")}
      command={resolve}
      onSubmit={resolve.run}
      onClose={onClose}
    />
  );
}
