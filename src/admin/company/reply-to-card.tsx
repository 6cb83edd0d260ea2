import { Text, TextInput } from "@mantine/core";
import { useQuery, useQueryClient } from "@tanstack/react-query";
import { useState } from "react";
import * as v from "valibot";
import { useCommand } from "../../client/api/command";
import { FormGrid } from "../../client/kit/form";
import { Section } from "../../client/kit/page";
import { useT } from "../../client/prefs/translate";
import { editableSettings, type TenantSettings } from "../../contracts/company-settings";
import type { Session } from "../../contracts/session";
import { companySettingsQuery, readSettingsAgain, updateTenantSettings } from "./company-settings-data";

type ReplyToCardProps = { session: Session; canEdit: boolean };

/** Where answers to the system's e-mails go. While the settings cannot be read, the groups beside it say so. */
export function ReplyToCard({ session, canEdit }: ReplyToCardProps) {
  const t = useT();
  const isOwed = !session.mfaVerified && session.mfaMethods.length > 0;
  const { data: settings } = useQuery({ ...companySettingsQuery, enabled: !isOwed });
  if (isOwed || !settings) return null;
  return (
    <Section variant="card" title={t("settings.replyTo.title")} description={t("settings.replyTo.description")}>
      <ReplyToForm settings={settings} canEdit={canEdit} />
    </Section>
  );
}

function ReplyToForm({ settings, canEdit }: { settings: TenantSettings; canEdit: boolean }) {
  const t = useT();
  const cache = useQueryClient();
  const [typed, setTyped] = useState<string | null>(null); // nothing was typed: the company's own shows
  const [isTried, setTried] = useState(false);
  const [isSaved, setSaved] = useState(false);
  const value = typed === null ? settings.replyToEmail : typed.trim() || null;
  const save = useCommand({
    send: async (replyToEmail: string | null) =>
      cache.setQueryData(companySettingsQuery.queryKey, await updateTenantSettings({ replyToEmail }, settings.version)),
    refresh: async () => {},
    onDone: () => {
      setTyped(null);
      setTried(false);
      setSaved(true);
    },
  });
  const isWrong = !v.is(editableSettings.replyToEmail.schema, value);
  const field = (
    <TextInput
      label={t("settings.replyTo.label")}
      description={t("settings.replyTo.hint")}
      placeholder="hr@company.example"
      type="email"
      autoComplete="email"
      maxLength={254}
      dir="ltr"
      disabled={!canEdit}
      value={typed ?? settings.replyToEmail ?? ""}
      onChange={(event) => {
        setTyped(event.currentTarget.value);
        setSaved(false);
      }}
      error={isTried && isWrong && t("settings.replyTo.invalid")}
    />
  );
  if (!canEdit) return field;
  return (
    <>
      <FormGrid
        label={t("settings.replyTo.title")}
        command={{ ...save, refresh: () => void readSettingsAgain(cache) }}
        submitLabel={t("settings.replyTo.save")}
        disabled={value === settings.replyToEmail}
        onSubmit={() => {
          setTried(true);
          if (!isWrong) save.run(value);
        }}
        onReload={() => {
          setTyped(null);
          save.reset();
        }}
      >
        {field}
      </FormGrid>
      {isSaved && (
        <Text role="status" size="sm" c="var(--zarnel-success)" ta="end">
          {t("settings.replyTo.saved")}
        </Text>
      )}
    </>
  );
}
