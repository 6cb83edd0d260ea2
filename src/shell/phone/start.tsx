import type { ReactNode } from "react";
import { openLinkPath, setupLinkHost } from "../../client/phone/app-links";
import { checkForAppUpdateDaily } from "../../client/phone/app-update";
import { type NativePlugins, setApiBase, setNativeBridge } from "../../client/phone/bridge";
import { refreshClockSource } from "../../client/phone/clock-source";
import { companyApiBase, normalizeCompanyHost, storeCompanyHost } from "../../client/phone/company-host";
import { sessionTokenKey } from "../../client/phone/session-token";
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
  const knownHost = normalizeCompanyHost(storedHost?.value ?? "");
  const host = knownHost ?? (await setUp(plugins, launchLink ?? ""));
  const token = knownHost && (storedToken?.value ?? null); // a token goes to no company but its own

  setNativeBridge({ plugins, versionCode: Number(build) || 0, versionName: version, host, token });
  if (host) setApiBase(companyApiBase(host));
  await refreshClockSource();

  const save = (company: string) => storeCompanyHost(plugins, company).then(reload);
  const follow = (link: string) => {
    const path = openLinkPath(link);
    if (path) navigate(path);
    const linkedHost = setupLinkHost(link);
    if (linkedHost && !host) save(linkedHost).catch(ignore);
  };
  app.onUrlOpen(follow);
  app.onResume(() => {
    void refreshClockSource();
    void checkForAppUpdateDaily();
  });
  mount(<NativeOverlay host={host} onSave={save} />);

  if (!host) return;
  void checkForAppUpdateDaily();
  if (token) notifications.requestPermission().catch(ignore);
  if (launchLink) follow(launchLink);
}

/** Takes the company that the app's first link names. */
async function setUp(plugins: NativePlugins, link: string) {
  const host = setupLinkHost(link);
  return host && storeCompanyHost(plugins, host).then(() => host, nothing);
}
