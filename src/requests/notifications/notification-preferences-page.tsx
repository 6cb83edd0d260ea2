import { Alert, Checkbox, Group, Switch, Text } from "@mantine/core";
import { useQuery, useQueryClient } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { FieldGrid, FormGrid } from "../../client/kit/form";
import { PageShell, Section } from "../../client/kit/page";
import { QueryView } from "../../client/kit/query-view";
import { TimeField } from "../../client/kit/time-field";
import { useT } from "../../client/prefs/translate";
import {
  defaultQuietHours,
  type NotificationPreferences,
  type NotificationSettings,
} from "../../contracts/notifications";
import { notificationCategories } from "../../contracts/shared-lists";
import { notificationPreferencesQuery, saveNotificationPreferences } from "../notifications-data";
import { type Edits, withEdits } from "./edited-settings";
import classes from "./notifications.module.css";
import { PushDeviceCard } from "./push-device-card";

const channels = ["push", "email", "whatsapp"] as const;

/** What reaches the user where, and when it waits. */
export function NotificationPreferencesPage() {
  const t = useT();
  const settings = useQuery(notificationPreferencesQuery);
  return (
    <PageShell
      kind="form"
      title={t("notifications.preferences.title")}
      description={t("notifications.preferences.intro")}
      back={{ to: "/me/notifications", label: t("notifications.title") }}
    >
      <PushDeviceCard />
      <QueryView query={settings} isKept>
        {(latest) => <NotificationSettingsForm latest={latest} />}
      </QueryView>
    </PageShell>
  );
}

type SettingsEdits = Edits<NotificationPreferences>;
const nothing: SettingsEdits = {};

/** It keeps what the user changes; all else follows the server. */
function NotificationSettingsForm({ latest }: { latest: NotificationSettings }) {
  const t = useT();
  const cache = useQueryClient();
  const [edits, setEdits] = useState(nothing);
  const [isSaved, setSaved] = useState(false);
  const { available, version } = latest;
  const settings = withEdits(latest.settings, edits);
  const edit = (change: SettingsEdits) => setEdits((current) => withEdits(current, change as object));
  const save = useCommand({
    send: async (sent: SettingsEdits) => {
      const saved = await saveNotificationPreferences(version, withEdits(latest.settings, sent));
      cache.setQueryData(notificationPreferencesQuery.queryKey, saved);
      setSaved(true);
      setEdits((current) => (current === sent ? nothing : current)); // what was changed meanwhile is still to be saved
    },
    refresh: (client) => client.invalidateQueries(notificationPreferencesQuery),
  });
  const { quietHours, morningSummary, checkIns } = settings;
  return (
    <FormGrid label={t("notifications.preferences.title")} command={save} onSubmit={() => save.run(edits)}>
      <Section variant="card" title={t("notifications.preferences.channels")}>
        <ChannelTable settings={settings} available={available} onEdit={edit} />
        {channels.map(
          (channel) =>
            !available[channel] && (
              <Text key={channel} size="sm" c="dimmed">
                {t(`notifications.preferences.unavailable.${channel}`)}
              </Text>
            ),
        )}
      </Section>
      <Section
        variant="card"
        title={t("notifications.preferences.quiet")}
        description={t("notifications.preferences.quietHint")}
      >
        <Switch
          label={t("notifications.preferences.quietOn")}
          checked={quietHours !== null}
          onChange={({ currentTarget }) => edit({ quietHours: currentTarget.checked ? defaultQuietHours : null })}
        />
        {quietHours && (
          <FieldGrid columns={2}>
            {(["from", "to"] as const).map((end) => (
              <TimeField
                key={end}
                label={t(`notifications.preferences.${end}`)}
                withAsterisk
                value={quietHours[end]}
                onChange={(time) => time && edit({ quietHours: { ...quietHours, [end]: time } })}
              />
            ))}
          </FieldGrid>
        )}
      </Section>
      <Section variant="card" title={t("notifications.preferences.summary")}>
        <Switch
          label={t("notifications.preferences.summaryOn")}
          checked={morningSummary.enabled}
          onChange={({ currentTarget }) => edit({ morningSummary: { enabled: currentTarget.checked } })}
        />
        {morningSummary.enabled && (
          <Group>
            {channels.map((channel) => (
              <Checkbox
                key={channel}
                label={t(`notifications.channels.${channel}`)}
                disabled={!available[channel]}
                checked={morningSummary[channel]}
                onChange={({ currentTarget }) => edit({ morningSummary: { [channel]: currentTarget.checked } })}
              />
            ))}
          </Group>
        )}
      </Section>
      <Section variant="card" title={t("notifications.preferences.checkIns")}>
        <Switch
          label={t("notifications.preferences.checkIns")}
          description={t("notifications.preferences.checkInsHint")}
          checked={checkIns}
          onChange={({ currentTarget }) => edit({ checkIns: currentTarget.checked })}
        />
      </Section>
      {isSaved && edits === nothing && (
        <Alert color="success" role="status">
          {t("notifications.preferences.saved")}
        </Alert>
      )}
    </FormGrid>
  );
}

type ChannelTableProps = Pick<NotificationSettings, "settings" | "available"> & {
  onEdit: (change: SettingsEdits) => void;
};

/** The list in the app always has everything. */
function ChannelTable({ settings, available, onEdit }: ChannelTableProps) {
  const t = useT();
  return (
    <table className={classes.channels} aria-label={t("notifications.preferences.channels")}>
      <thead>
        <tr>
          <th scope="col">{t("notifications.preferences.category")}</th>
          {(["in_app", ...channels] as const).map((channel) => (
            <th key={channel} scope="col">
              {t(`notifications.channels.${channel}`)}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {notificationCategories.map((category) => {
          const name = t(`inbox.category.${category}`);
          const labelOf = (channel: "in_app" | (typeof channels)[number]) =>
            `${name} · ${t(`notifications.channels.${channel}`)}`;
          return (
            <tr key={category}>
              <th scope="row">
                {name}
                <span>{t(`notifications.preferences.categoryHint.${category}`)}</span>
              </th>
              <td>
                <Checkbox aria-label={labelOf("in_app")} checked disabled readOnly />
              </td>
              {channels.map((channel) => (
                <td key={channel}>
                  <Checkbox
                    aria-label={labelOf(channel)}
                    disabled={!available[channel]}
                    checked={settings.channels[category][channel]}
                    onChange={({ currentTarget }) =>
                      onEdit({ channels: { [category]: { [channel]: currentTarget.checked } } })
                    }
                  />
                </td>
              ))}
            </tr>
          );
        })}
      </tbody>
    </table>
  );
}
