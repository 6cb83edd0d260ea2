import { Text } from "@mantine/core";
import greeting from "../client/brand/vessa-greeting.svg";
import { useT } from "../client/prefs/translate";
import classes from "./login-page.module.css";

/** Vessa at the door. Companies of a formal tone do without her. */
export function VessaGreeting() {
  const t = useT();
  return (
    <div className={classes.greeting}>
      <img src={greeting} height={96} alt="" />
      <Text size="xs" c="dimmed">
        {t("vessa.caption")}
      </Text>
    </div>
  );
}
