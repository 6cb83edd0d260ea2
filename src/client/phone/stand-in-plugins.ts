import type { NativePlugins } from "./bridge";

/** A store in the browser's own; nothing here is secret, because the companies of a developer are none. */
const storeNamed = (name: string) => ({
  get: async ({ key }: { key: string }) => ({ value: localStorage.getItem(`${name}.${key}`) }),
  set: async ({ key, value }: { key: string; value: string }) => localStorage.setItem(`${name}.${key}`, value),
  remove: async ({ key }: { key: string }) => localStorage.removeItem(`${name}.${key}`),
});

const appLink = () => location.hash.slice(1);

/** What the Android app does, as far as a browser can. An app link is opened by writing it behind the address and a #. */
export const plugins: NativePlugins = {
  app: {
    getInfo: async () => ({ build: "1", version: "1.0" }),
    getLaunchUrl: async () => appLink(),
    onUrlOpen: (handler) => addEventListener("hashchange", () => handler(appLink())),
    onResume: (handler) => addEventListener("visibilitychange", () => document.hidden || handler()),
  },
  preferences: storeNamed("preferences"),
  secureStore: storeNamed("secureStore"),
  notifications: { requestPermission: () => Notification.requestPermission() },
  // A browser sends nothing while the client is closed.
  outbox: { put: async () => {}, retain: async () => {}, clear: async () => {} },
  clock: { now: async () => ({ bootId: String(performance.timeOrigin), elapsedMs: performance.now() }) },
  location: {
    getCurrent: ({ timeoutMs: timeout, maxAgeMs: maximumAge, highAccuracy: enableHighAccuracy }) =>
      new Promise((resolve, reject) =>
        navigator.geolocation.getCurrentPosition(
          ({ coords }) =>
            resolve({ lat: coords.latitude, lng: coords.longitude, accuracyM: coords.accuracy, mock: false }),
          ({ code, message }) =>
            reject(Object.assign(new Error(message), { code: ["", "denied", "unsupported", "timeout"][code] })),
          { timeout, maximumAge, enableHighAccuracy },
        ),
      ),
  },
};
