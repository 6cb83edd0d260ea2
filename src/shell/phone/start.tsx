import type { ReactNode } from "react";
import { openLinkPath, setupLinkHost } from "../../client/phone/app-links";
import { checkForAppUpdateDaily } from "../../client/phone/app-update";
import { type NativePlugins, setApiBase, setNativeBridge } from "../../client/phone/bridge";
import { refreshClockSource } from "../../client/phone/clock-source";
import { companyApiBase, normalizeCompanyHost, storeCompanyHost } from "../../client/phone/company-host";
import { sessionTokenKey } from "../../client/phone/session-token";
import type { HearSetupLinks } from "./company-address-form";
import { NativeOverlay } from "./overlay";

type StartOptions = {
  plugins: NativePlugins;
  /** Draws the client, with something over it. */
  mount: (overlay: ReactNode) => void;
  /** Opens a path of the client. */
  navigate: (path: string) => void;
  reload?: () => void;
};

const nothing = () => null;
const ignore = () => {};

/** Brings the client up inside the phone app, for one company. */
export async function startNative({ plugins, mount, navigate, reload = () => location.reload() }: StartOptions) {
  const { app, preferences, secureStore, notifications } = plugins;
  const [{ build, version }, storedHost, storedToken, launchLink] = await Promise.all([
    app.getInfo(),
    preferences.get({ key: "companyHost" }).catch(nothing),
    secureStore.get({ key: sessionTokenKey }).catch(nothing),
    app.getLaunchUrl().catch(nothing),
  ]);
  const host = normalizeCompanyHost(storedHost?.value ?? "");
  const token = host && (storedToken?.value ?? null); // a token goes to no company but its own

  setNativeBridge({ plugins, versionCode: Number(build) || 0, versionName: version, host, token });
  if (host) setApiBase(companyApiBase(host));
  await refreshClockSource();

  const save = (company: string) => storeCompanyHost(plugins, company).then(reload);
  let onSetupLink = (_host: string) => {};
  const setUp = (link: string) => {
    const linkedHost = setupLinkHost(link);
    if (linkedHost) onSetupLink(linkedHost);
  };
  const hearSetupLinks: HearSetupLinks = (listener) => {
    onSetupLink = listener;
    setUp(launchLink ?? "");
  };
  const follow = (link: string) => {
    const path = openLinkPath(link);
    if (path) navigate(path);
    if (!host) setUp(link);
  };
  app.onUrlOpen(follow);
  app.onResume(() => {
    void refreshClockSource();
    void checkForAppUpdateDaily();
  });
  mount(<NativeOverlay host={host} hearSetupLinks={hearSetupLinks} onSave={save} />);

  if (!host) return;
  void checkForAppUpdateDaily();
  if (token) notifications.requestPermission().catch(ignore);
  if (launchLink) follow(launchLink);
}
