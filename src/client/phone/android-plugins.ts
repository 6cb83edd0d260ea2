import { SecureStorage } from "@aparajita/capacitor-secure-storage";
import { App } from "@capacitor/app";
import { registerPlugin } from "@capacitor/core";
import { LocalNotifications } from "@capacitor/local-notifications";
import { Preferences } from "@capacitor/preferences";
import type { NativePlugins } from "./bridge";

/** The bridge inside the Android app. */
export const plugins: NativePlugins = {
  app: {
    getInfo: () => App.getInfo(),
    getLaunchUrl: async () => (await App.getLaunchUrl())?.url ?? null,
    onUrlOpen: (handler) => void App.addListener("appUrlOpen", ({ url }) => handler(url)),
    onResume: (handler) => void App.addListener("resume", handler),
  },
  preferences: Preferences,
  secureStore: {
    get: async ({ key }) => ({ value: await SecureStorage.getItem(key) }),
    set: ({ key, value }) => SecureStorage.setItem(key, value),
    remove: ({ key }) => SecureStorage.removeItem(key),
  },
  notifications: { requestPermission: () => LocalNotifications.requestPermissions() },
  // No well-kept plugin gives these three, so the Android project brings them, under these names.
  outbox: registerPlugin("Outbox"),
  clock: registerPlugin("Clock"),
  location: registerPlugin("Location"),
};
