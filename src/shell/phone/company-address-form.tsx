import { Text, TextInput, Title } from "@mantine/core";
import IconBuilding from "@tabler/icons-react/icons/IconBuilding";
import IconQrcode from "@tabler/icons-react/icons/IconQrcode";
import { useEffect, useEffectEvent, useState } from "react";
import { useCommand } from "../../client/api/command";
import { checkCompanyHost, normalizeCompanyHost } from "../../client/phone/company-host";
import { useT } from "../../client/prefs/translate";
import sessionClasses from "../../client/session/session.module.css";
import { SignInForm } from "../login-forms";
import { NativeCover } from "./native-cover";
import classes from "./phone.module.css";

type Problem = "empty" | "invalid" | "notFound" | "unreachable" | "offline";

/** Tells the company of a setup link, be it the one that started the app or one that is opened later. */
export type HearSetupLinks = (listener: (host: string) => void) => void;
type CompanyAddressFormProps = { hearSetupLinks: HearSetupLinks; onSave: (host: string) => Promise<void> };

/** Asks whose client this is, the first time the phone app starts. A link fills it in; its company is checked all the same. */
export function CompanyAddressForm({ hearSetupLinks, onSave }: CompanyAddressFormProps) {
  const t = useT();
  const [typed, setTyped] = useState("");
  const [problem, setProblem] = useState<Problem | null>(null);
  const connect = useCommand({
    send: async (host: string) => {
      const result = await checkCompanyHost(host);
      if (result === "ok") await onSave(host);
      else setProblem(result === "missing" ? "notFound" : result);
    },
    refresh: () => Promise.resolve(),
  });
  const takeLink = useEffectEvent((host: string) => {
    setTyped(host);
    setProblem(null);
    connect.run(host);
  });
  useEffect(() => hearSetupLinks((host) => takeLink(host)), [hearSetupLinks]);
  const submit = () => {
    const host = normalizeCompanyHost(typed);
    setProblem(host ? null : typed.trim() ? "invalid" : "empty");
    if (host) connect.run(host);
  };
  return (
    <NativeCover labelledBy="native-company-title">
      <header className={classes.head}>
        <Title order={1} size="h2" id="native-company-title">
          {t("nativeApp.company.title")}
        </Title>
        <Text c="dimmed">{t("nativeApp.company.intro")}</Text>
      </header>
      <SignInForm
        isReady
        pending={connect.pending}
        error={connect.error}
        submitLabel={t("nativeApp.company.submit")}
        onSubmit={submit}
      >
        <TextInput
          size="lg"
          required
          withAsterisk={false}
          name="company"
          label={t("nativeApp.company.label")}
          description={t("nativeApp.company.hint")}
          placeholder="acme"
          leftSection={<IconBuilding size={20} aria-hidden />}
          inputMode="url"
          enterKeyHint="go"
          autoComplete="url"
          autoCapitalize="none"
          autoCorrect="off"
          spellCheck={false}
          classNames={{ input: `${sessionClasses.ltr} ${classes.address}`, error: classes.problem }}
          value={typed}
          error={problem && <span role="alert">{t(`nativeApp.company.${problem}`)}</span>}
          onChange={(event) => {
            setTyped(event.currentTarget.value);
            setProblem(null);
          }}
        />
      </SignInForm>
      <Text component="div" size="sm" c="dimmed" className={classes.help}>
        <IconQrcode size={20} className={classes.icon} aria-hidden />
        {t("nativeApp.company.help")}
      </Text>
    </NativeCover>
  );
}
