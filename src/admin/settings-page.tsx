import { useSession } from "../client/session/session-data";
import { PreferencesPage } from "./preferences";

export function SettingsPage() {
  const state = useSession();
  return state.status === "authenticated" && <PreferencesPage session={state.session} />;
}
