import { getNativeBridge } from "../client/phone/bridge";
import { loadPrefs } from "../client/prefs/prefs";

/** From now on this page opens here without a network, too. The phone app has its files with it. */
export function openOffline(page: "punch" | "station") {
  if (!import.meta.env.PROD || getNativeBridge() || !navigator.serviceWorker) return;
  const register = async () => {
    const known = await navigator.serviceWorker.getRegistration();
    const isStation = page === "station" || known?.active?.scriptURL.includes("station");
    const parts = [loadPrefs().language, "punch", isStation && "station"].filter(Boolean);
    await navigator.serviceWorker.register(`/service-worker.js?${parts.join("&")}`);
  };
  // After everything that somebody waits for. Safari has no requestIdleCallback.
  const start = () => (globalThis.requestIdleCallback ?? setTimeout)(() => register().catch(() => {}));
  if (document.readyState === "complete") start();
  else addEventListener("load", start, { once: true });
}

/** Alerts need the worker too, where no page has asked for it yet. */
export async function startWorker() {
  if (import.meta.env.PROD && !(await navigator.serviceWorker.getRegistration()))
    await navigator.serviceWorker.register(`/service-worker.js?${loadPrefs().language}`);
}
