import { PageShell } from "../client/kit/page";
import { useLocalizedName } from "../client/prefs/format";
import { useMe } from "../client/session/session-data";

export function HomePage() {
  const nameOf = useLocalizedName();
  const me = useMe();
  return me && <PageShell title={nameOf(me.user)}>{null}</PageShell>;
}
