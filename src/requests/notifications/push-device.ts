import type { SubscribeToPush } from "../../contracts/notifications-bodies";
import { startWorker } from "../../workers/register";

/** The user said no, or closed the browser's question. */
export class PushDeniedError extends Error {
  override name = "PushDeniedError";
  constructor() {
    super("Push permission denied");
  }
}

export const webPushSupported = () =>
  "serviceWorker" in navigator && "PushManager" in window && "Notification" in window;

/** An iPhone gives alerts only to what was added to its home screen. */
export const needsHomeScreenApp = () =>
  /iPhone|iPad|iPod/.test(navigator.userAgent) && !matchMedia("(display-mode: standalone)").matches;

/** The browser waits for a worker for ever, also where none will come. */
async function pushManager() {
  await startWorker();
  const tooLate = new Promise<never>((_, reject) => setTimeout(reject, 10_000, new Error("No service worker")));
  const { pushManager } = await Promise.race([navigator.serviceWorker.ready, tooLate]);
  return pushManager;
}

export async function subscribeThisDevice(applicationServerKey: string): Promise<SubscribeToPush> {
  if ((await Notification.requestPermission()) !== "granted") throw new PushDeniedError();
  const manager = await pushManager();
  const subscription =
    (await manager.getSubscription()) ?? (await manager.subscribe({ userVisibleOnly: true, applicationServerKey }));
  const { endpoint, keys = {} } = subscription.toJSON();
  return { endpoint: endpoint ?? "", keys: { p256dh: keys.p256dh ?? "", auth: keys.auth ?? "" } };
}

export const unsubscribeThisDevice = async () => (await (await pushManager()).getSubscription())?.unsubscribe();

const storageKey = "zarnel.pushSubscriptionId";

/** Which of the user's subscriptions is this browser's. */
export function readDeviceId() {
  try {
    return localStorage.getItem(storageKey);
  } catch {
    return null;
  }
}

export function keepDeviceId(id: string | null) {
  try {
    if (id === null) localStorage.removeItem(storageKey);
    else localStorage.setItem(storageKey, id);
  } catch {
    // without storage the device shows as another one
  }
}
