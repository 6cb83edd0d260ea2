import { Button, Text, Title } from "@mantine/core";
import IconDownload from "@tabler/icons-react/icons/IconDownload";
import { useState, useSyncExternalStore } from "react";
import { apkUrl, appUpdateStore } from "../../client/phone/app-update";
import { useT } from "../../client/prefs/translate";
import { NativeCover } from "./native-cover";
import classes from "./phone.module.css";

/** The phone takes the package from there. */
function startAppUpdate() {
  const url = apkUrl();
  if (url) location.assign(url);
}

/** Offers a new version of the phone app, or asks for it when this one is refused. */
export function UpdatePrompt() {
  const t = useT();
  const update = useSyncExternalStore(appUpdateStore.subscribe, appUpdateStore.get);
  const [isPutOff, setPutOff] = useState(false);

  if (update.kind === "required")
    return (
      <NativeCover role="alertdialog" labelledBy="native-update-title">
        <header className={classes.head}>
          <span className={classes.badge}>
            <IconDownload aria-hidden />
          </span>
          <Title order={1} size="h2" id="native-update-title">
            {t("nativeApp.update.requiredTitle")}
          </Title>
          <Text c="dimmed">{t("nativeApp.update.requiredBody")}</Text>
        </header>
        <Button fullWidth size="md" onClick={startAppUpdate}>
          {t("nativeApp.update.action")}
        </Button>
      </NativeCover>
    );
  if (update.kind === "none" || isPutOff) return null;
  return (
    <div role="status" className={classes.strip}>
      <IconDownload size={20} className={classes.icon} aria-hidden />
      <Text size="sm" flex={1}>
        {t("nativeApp.update.available", { version: update.release.versionName })}
      </Text>
      <Button size="compact-sm" variant="subtle" onClick={() => setPutOff(true)}>
        {t("nativeApp.update.later")}
      </Button>
      <Button size="compact-sm" onClick={startAppUpdate}>
        {t("nativeApp.update.action")}
      </Button>
    </div>
  );
}
