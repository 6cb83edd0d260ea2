/**
 * What the Android app does for the client. The client knows its native side by this interface alone.
 *
 * One duty has no function here: when the web view is sent to `apkUrl()`, the native side downloads the package itself
 * and installs it only if its size and SHA-256 are those of the release manifest.
 */
export type NativePlugins = {
  app: {
    /** `build` is the version code as text. */
    getInfo(): Promise<{ build: string; version: string }>;
    /** The link that started the app, if one did. */
    getLaunchUrl(): Promise<string | null>;
    onUrlOpen(handler: (url: string) => void): void;
    onResume(handler: () => void): void;
  };
  preferences: {
    get(entry: { key: string }): Promise<{ value: string | null }>;
    set(entry: { key: string; value: string }): Promise<void>;
  };
  /** Encrypted by the phone's own key store. */
  secureStore: {
    get(entry: { key: string }): Promise<{ value: string | null }>;
    set(entry: { key: string; value: string }): Promise<void>;
    remove(entry: { key: string }): Promise<void>;
  };
  notifications: { requestPermission(): Promise<unknown> };
  /** A copy of what still has to be sent, so that the phone can send it while the client is closed. */
  outbox: {
    put(operation: MirroredOperation): Promise<void>;
    /** Drops every operation but these. */
    retain(ids: { ids: string[] }): Promise<void>;
    clear(): Promise<void>;
  };
  /** Counts from the phone's start, so that nobody turns it back. */
  clock: { now(): Promise<{ bootId: string; elapsedMs: number }> };
  /** Fails with an error whose `code` is `denied`, `timeout` or `unsupported`. `mock`: an app made the place up. */
  location: {
    getCurrent(options: { timeoutMs: number; maxAgeMs: number; highAccuracy: boolean }): Promise<{
      lat: number;
      lng: number;
      accuracyM: number;
      mock: boolean;
    }>;
  };
};

export type MirroredOperation = {
  id: string;
  kind: string;
  /** JSON. */
  body: string;
  pathParams: Record<string, string>;
  dependsOn: string | null;
};

export type NativeBridgeState = {
  plugins: NativePlugins;
  versionCode: number;
  versionName: string;
  host: string | null;
  token: string | null;
};

let bridge: NativeBridgeState | null = null;
/** Null in a browser. */
export const getNativeBridge = () => bridge;
export const setNativeBridge = (state: NativeBridgeState | null) => {
  bridge = state;
};

export let apiBase = "/api/v1";
export const setApiBase = (url: string) => {
  apiBase = url;
};

/** A browser's session is a cookie, the phone's a token that each call carries. */
export const sessionTransport = () => (bridge ? "bearer" : "cookie");
export const requestCredentials = () => (bridge ? "omit" : "include");

export const clientHeaders = (): Record<string, string> =>
  bridge ? { "X-Zarnel-Client": `android/${bridge.versionCode}` } : {};
export const transportHeaders = () => ({
  ...clientHeaders(),
  ...(bridge?.token && { Authorization: `Bearer ${bridge.token}` }),
});
