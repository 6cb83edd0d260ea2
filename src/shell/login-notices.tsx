import { ActionIcon, Alert, Button, Text } from "@mantine/core";
import IconCloudUpload from "@tabler/icons-react/icons/IconCloudUpload";
import IconRefresh from "@tabler/icons-react/icons/IconRefresh";
import { useQuery, useQueryClient } from "@tanstack/react-query";
import type { ReactNode } from "react";
import { hasDeviceStore } from "../attendance/outbox/punch-identity";
import { useCommand } from "../client/api/command";
import { errorMessage } from "../client/api/errors";
import { formatNumber, isolate, localizedName } from "../client/prefs/format";
import { usePrefs } from "../client/prefs/prefs";
import { loadTexts, useT } from "../client/prefs/translate";
import { readLeftSession } from "../client/session/left-session";
import { sessionQuery } from "../client/session/session-data";
import classes from "./login-page.module.css";
import { staffPanelUrl } from "./staff-panel-url";
import type { StaffSessionEnd } from "./staff-session-ended";

export function StaffSessionEndedNotice({ reason }: { reason: StaffSessionEnd }) {
  const t = useT();
  const panel = staffPanelUrl();
  const link = panel && (
    <Button component="a" href={panel} variant="default" size="compact-sm">
      {t("auth.login.internalEnded.toPanel")}
    </Button>
  );
  return <Notice action={link}>{t(`auth.login.internalEnded.${reason}`)}</Notice>;
}

/** What somebody did here without a network waits for their next sign-in. */
export function UnsentPunchNotice() {
  const t = useT();
  const { prefs } = usePrefs();
  const { language } = prefs;
  const { data } = useQuery({
    queryKey: ["login", "pending-punches", language],
    queryFn: async () => {
      const databases = hasDeviceStore() ? await indexedDB.databases?.() : [];
      if (databases?.length === 0) return null; // most people: nothing is downloaded for them
      const [{ findUnsentPunches }] = await Promise.all([import("./unsent-punches"), loadTexts(language)]);
      return findUnsentPunches();
    },
    gcTime: 0,
  });
  if (!data) return null;
  const { count } = data;
  return (
    <Alert
      color="info"
      role="status"
      icon={<IconCloudUpload />}
      title={t("attendance.loginPending.title", { count, n: formatNumber(count, prefs) })}
    >
      {t("attendance.loginPending.body", { name: isolate(localizedName(data, language)) })}
    </Alert>
  );
}

/** The last user has signed out, and the server has not heard of it. */
export function LeftSessionNotice() {
  const t = useT();
  const cache = useQueryClient();
  // Reading the session again ends it, as soon as the server can be reached.
  const retry = useCommand({
    send: () => cache.fetchQuery({ ...sessionQuery, staleTime: 0 }),
    refresh: async () => {},
  });
  if (!readLeftSession()) return null;
  const button = (
    <Button variant="default" size="compact-sm" loading={retry.pending} onClick={() => retry.run()}>
      {t("common.retry")}
    </Button>
  );
  return <Notice action={button}>{t("auth.login.notSignedOut")}</Notice>;
}

export const Notice = ({ action, children }: { action?: ReactNode; children: string }) => (
  <Alert color="warning" role="alert">
    <Text size="sm">{children}</Text>
    {action && <div className={classes.noticeAction}>{action}</div>}
  </Alert>
);

/** Small enough for the place that the record would have taken. */
export function TenantErrorNotice({ error, onRetry }: { error: unknown; onRetry: () => void }) {
  const t = useT();
  return (
    <Alert color="danger" role="alert" className={classes.tenantError}>
      <div className={classes.tenantErrorRow}>
        <Text size="xs">{errorMessage(error, t)}</Text>
        <ActionIcon color="danger" aria-label={t("common.retry")} onClick={onRetry}>
          <IconRefresh size={18} />
        </ActionIcon>
      </div>
    </Alert>
  );
}
