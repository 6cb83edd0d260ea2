import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";

export function useGreeting(now = new Date()) {
  const t = useT();
  const nameOf = useLocalizedName();
  const me = useMe();
  if (!me) return t("today.hello");
  return t(now.getHours() < 12 ? "today.morning" : "today.evening", { name: nameOf(me.user) });
}
