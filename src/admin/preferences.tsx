import { Alert, Button, SegmentedControl, Stack, Text } from "@mantine/core";
import IconBellCog from "@tabler/icons-react/icons/IconBellCog";
import IconRestore from "@tabler/icons-react/icons/IconRestore";
import IconShieldCheck from "@tabler/icons-react/icons/IconShieldCheck";
import { useId, useState } from "react";
import { FieldGrid } from "../client/kit/form";
import { ButtonLink } from "../client/kit/link";
import { useIsOpen } from "../client/kit/open-pages";
import { PageShell, Section } from "../client/kit/page";
import { colorModes, languages, numeralSystems, type Prefs, usePrefs } from "../client/prefs/prefs";
import { usePreferencesApi } from "../client/prefs/prefs-sync";
import { useBothLanguages, useT } from "../client/prefs/translate";
import { MfaChallenge } from "../client/session/mfa-challenge";
import { TotpEnrolment } from "../client/session/totp-enrolment";
import type { Session } from "../contracts/session";

type PreferencesPageProps = { session: Session /** Its menu leads there. */; hasCompanySettings: boolean };

/** Everybody's own choices: how things look, the account's safety, and notifications. */
export function PreferencesPage({ session, hasCompanySettings }: PreferencesPageProps) {
  const t = useT();
  return (
    <PageShell
      kind="form"
      title={t("shell.preferences")}
      description={t("settings.myIntro")}
      moreActions={[hasCompanySettings && { label: t("nav.items.companySettings"), to: "/settings" }]}
    >
      <DisplayPreferencesCard />
      <SecurityCard session={session} />
      <NotificationsCard />
    </PageShell>
  );
}

function DisplayPreferencesCard() {
  const t = useT();
  const { resetToCompanyDefaults } = usePreferencesApi();
  useBothLanguages();
  const reset = (
    <Button
      variant="subtle"
      size="compact-md"
      leftSection={<IconRestore size={16} />}
      onClick={() => void resetToCompanyDefaults()}
    >
      {t("settings.useCompanyDefaults")}
    </Button>
  );
  return (
    <Section variant="card" title={t("settings.title")} description={t("settings.displayIntro")} action={reset}>
      <FieldGrid columns={3}>
        <LabelledChoice name="language" choices={languages} />
        <LabelledChoice name="colorMode" choices={colorModes} />
        <LabelledChoice name="numerals" choices={numeralSystems} />
      </FieldGrid>
    </Section>
  );
}

type LabelledChoiceProps = { [Name in keyof Prefs]: { name: Name; choices: readonly Prefs[Name][] } }[keyof Prefs];

function LabelledChoice({ name, choices }: LabelledChoiceProps) {
  const t = useT();
  const id = useId();
  const { prefs, setPrefs } = usePrefs();
  return (
    <Stack gap={4} role="group" aria-labelledby={id}>
      <Text size="sm" fw={500} id={id}>
        {t(`settings.${name}.label`)}
      </Text>
      <SegmentedControl
        fullWidth
        data={choices.map((value) => ({ value, label: t.or(`settings.${name}.${value}`, value) }))}
        value={prefs[name]}
        onChange={(value) => setPrefs({ [name]: value })}
      />
    </Stack>
  );
}

function SecurityCard({ session }: { session: Session }) {
  const t = useT();
  return (
    <Section variant="card" title={t("settings.security.title")} description={t("settings.security.description")}>
      <SecondFactor session={session} />
    </Section>
  );
}

function SecondFactor({ session }: { session: Session }) {
  const t = useT();
  const [confirming, setConfirming] = useState(false);
  const { mfaMethods, mfaVerified } = session;
  if (mfaMethods.includes("totp"))
    return (
      <Alert color="success" role="status" icon={<IconShieldCheck />}>
        {t("auth.totp.enabled")}
      </Alert>
    );
  if (mfaVerified || mfaMethods.length === 0) return <TotpEnrolment />;
  if (confirming) return <MfaChallenge session={session} />;
  return (
    <Stack align="flex-start">
      <Alert color="info" role="status">
        {t("settings.security.verifyFirst")}
      </Alert>
      <Button variant="light" onClick={() => setConfirming(true)}>
        {t("auth.mfa.pendingVerify")}
      </Button>
    </Stack>
  );
}

function NotificationsCard() {
  const t = useT();
  const isOpen = useIsOpen();
  if (!isOpen("/me/notifications/preferences")) return null;
  return (
    <Section
      variant="card"
      title={t("settings.notifications.title")}
      description={t("settings.notifications.description")}
    >
      <div>
        <ButtonLink to="/me/notifications/preferences" variant="light" leftSection={<IconBellCog size={18} />}>
          {t("settings.notifications.open")}
        </ButtonLink>
      </div>
    </Section>
  );
}
