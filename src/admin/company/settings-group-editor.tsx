/*
 * Edits one group of the company's settings and saves only what differs from them. The form shown
 * is the given settings with the local edits laid over them, and both the errors and the body to
 * send are worked out from that mix in each render. A save sends the body with the version the
 * settings were read at, puts the answer into the settings query and then drops the edits that
 * went with it. Who may not edit gets the same fields in a disabled fieldset, with no form around
 * them.
 */
import { Stack, Text } from "@mantine/core";
import { useQueryClient } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { fieldErrorOf } from "../../client/api/errors";
import { FieldGrid, FormGrid } from "../../client/kit/form";
import { Section } from "../../client/kit/page";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { tenantQuery } from "../../client/session/company-data";
import type { TenantSettings } from "../../contracts/company-settings";
import type { ChangeTenantSettings } from "../../contracts/company-settings-bodies";
import { companySettingsQuery, readSettingsAgain, updateTenantSettings } from "./company-settings-data";
import { SettingField } from "./setting-field";
import classes from "./settings.module.css";
import {
  formOf,
  type SettingsErrors,
  type SettingsForm,
  type SettingsGroup,
  settingsDiff,
  settingsErrors,
  settingsGroups,
} from "./settings-form";

type SettingsGroupEditorProps = {
  group: SettingsGroup;
  settings: TenantSettings;
  canEdit: boolean;
  /**
   * The caller holds the "saved" mark: it is given the group after a save, and null as soon as a
   * field changes again.
   */
  isSaved: boolean;
  setSaved: (group: SettingsGroup | null) => void;
};

export function SettingsGroupEditor({ group, settings, canEdit, isSaved, setSaved }: SettingsGroupEditorProps) {
  const t = useT();
  const { number } = useFormat();
  const cache = useQueryClient();
  // Only what was changed here is kept: somebody else's save brings its values to all other fields.
  const [edits, setEdits] = useState<Partial<SettingsForm>>({});
  // Holds the errors back until the first try to save; from then on they follow the typing, until
  // a save succeeds.
  const [isTried, setTried] = useState(false);
  const save = useCommand({
    // `sent` is not part of the request. It rides along so that `onDone` can compare the edits of
    // that moment with those of now.
    send: async ({ body }: { body: ChangeTenantSettings; sent: Partial<SettingsForm> }) => {
      const answer = await updateTenantSettings(body, settings.version);
      cache.setQueryData(companySettingsQuery.queryKey, answer);
      return answer;
    },
    // The settings themselves came with the answer; what has to be fetched again is the tenant
    // query.
    refresh: (all) => all.invalidateQueries({ queryKey: tenantQuery.queryKey }),
    // If "40" was sent and the field reads "45" when the answer comes, the edit stays. A field
    // first touched during the save is missing from `sent`, so it stays too.
    onDone: (_, { sent }) => {
      // What was typed on while it was being saved is still to be saved.
      setEdits((now) =>
        Object.fromEntries(Object.entries(now).filter(([name, value]) => value !== sent[name as "tone"])),
      );
      setTried(false);
      setSaved(group);
    },
  });

  const form = { ...formOf(settings), ...edits };
  const errors = settingsErrors(form, group);
  const body = settingsDiff(settings, form, group);
  const isWrong = Object.keys(errors).length > 0;
  const errorOf = (name: keyof SettingsErrors) => {
    // With no error to show the pair is empty, `key` is undefined, and the field falls back to
    // what the failed save says about it.
    const [key, { min, max } = {}] = (isTried && errors[name]) || [];
    return key ? t(key, { min: number(Number(min)), max: number(Number(max)) }) : fieldErrorOf(save.error, name);
  };
  const submit = () => {
    setTried(true);
    if (!isWrong) save.run({ body, sent: edits });
  };

  const fields = settingsGroups[group].map((key) => (
    <SettingField
      key={key}
      name={key}
      form={form}
      errorOf={errorOf}
      onChange={(change) => {
        setEdits((before) => ({ ...before, ...change }));
        setSaved(null);
      }}
    />
  ));
  const title = t(`settings.company.groups.${group}.title`);
  return (
    <Section variant="card" title={title} description={t(`settings.company.groups.${group}.description`)}>
      {canEdit ? (
        <Stack gap="xs">
          <FormGrid
            label={title}
            columns={2}
            command={{ ...save, refresh: () => void readSettingsAgain(cache) }}
            disabled={!isWrong && Object.keys(body).length === 0}
            onSubmit={submit}
            onReload={() => {
              // Loading the latest version gives up the local edits, so the fields show the
              // settings as read; the reset also clears the failed save.
              setEdits({});
              save.reset();
            }}
          >
            {fields}
          </FormGrid>
          {isSaved && (
            <Text role="status" size="sm" c="var(--zarnel-success)" ta="end">
              {t("settings.company.saved")}
            </Text>
          )}
        </Stack>
      ) : (
        <fieldset disabled className={classes.readOnly}>
          <FieldGrid columns={2}>{fields}</FieldGrid>
        </fieldset>
      )}
    </Section>
  );
}
