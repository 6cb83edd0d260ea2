import { useLocation } from "@tanstack/react-router";
import { Loading } from "../client/kit/query-view";
import { useSession } from "../client/session/session-data";
import type { Me } from "../contracts/me";
import type { Session } from "../contracts/session";
import { SettingsHub } from "./company/settings-hub";
import { useSettingsSections } from "./company/settings-sections";
import { PreferencesPage } from "./preferences";

/** The company's settings; behind `#me`, and for everybody who has none to see, the user's own. */
export function SettingsPage() {
  const state = useSession();
  if (state.status !== "authenticated") return null;
  return state.me ? <Settings me={state.me} session={state.session} /> : <Loading variant="page" />;
}

function Settings({ me, session }: { me: Me; session: Session }) {
  const hash = useLocation({ select: (location) => location.hash });
  const sections = useSettingsSections(me, session);
  if (hash === "me" || !sections.length)
    return <PreferencesPage session={session} hasCompanySettings={sections.length > 0} />;
  return <SettingsHub sections={sections} hash={hash} />;
}
