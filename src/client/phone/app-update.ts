import * as v from "valibot";
import { record } from "../../contracts/values";
import { getNativeBridge } from "./bridge";
import { companyOrigin } from "./company-host";

const count = v.pipe(v.number(), v.integer(), v.minValue(0));
const note = v.fallback(v.string(), "");
const AppRelease = record({
  versionCode: count,
  versionName: v.string(),
  minVersionCode: count,
  sha256: v.string(),
  size: count,
  notes: v.fallback(record({ ar: note, en: note }), { ar: "", en: "" }),
});
export type AppRelease = v.InferOutput<typeof AppRelease>;

export type AppUpdateState =
  { kind: "none" } | { kind: "available"; release: AppRelease } | { kind: "required"; release: AppRelease | null };

export function parseReleaseManifest(manifest: unknown) {
  const { success, output } = v.safeParse(AppRelease, manifest);
  return success ? output : null;
}

export function updateStateFor(installed: number, release: AppRelease | null): AppUpdateState {
  if (!release) return { kind: "none" };
  if (installed < release.minVersionCode) return { kind: "required", release };
  if (installed < release.versionCode) return { kind: "available", release };
  return { kind: "none" };
}

let state: AppUpdateState = { kind: "none" };
const listeners = new Set<() => void>();

export const appUpdateStore = {
  get: () => state,
  subscribe: (listener: () => void) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};

function setAppUpdateState(next: AppUpdateState) {
  if (state.kind === "required" && next.kind !== "required") return; // the server has refused this build
  state = next;
  for (const listener of listeners) listener();
}

export function markAppUpdateRequired() {
  if (getNativeBridge()) setAppUpdateState({ kind: "required", release: "release" in state ? state.release : null });
}

const oneDay = 86_400_000;
let lastCheck = 0;

export async function checkForAppUpdateDaily() {
  const bridge = getNativeBridge();
  if (!bridge?.host || Date.now() - lastCheck < oneDay) return;
  lastCheck = Date.now(); // before the call: a failed check counts too
  try {
    const answer = await fetch(`${companyOrigin(bridge.host)}/app/android.json`, {
      credentials: "omit",
      cache: "no-store",
    });
    if (answer.ok) setAppUpdateState(updateStateFor(bridge.versionCode, parseReleaseManifest(await answer.json())));
  } catch {} // no network, or no JSON: tomorrow again
}

export function apkUrl() {
  const host = getNativeBridge()?.host;
  return host ? `${companyOrigin(host)}/app/zarnel-android.apk` : null;
}
