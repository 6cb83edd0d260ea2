import { getNativeBridge } from "./bridge";

export const sessionTokenKey = "sessionToken";
const ignore = () => {};

export async function storeSessionToken(token: string | null) {
  const bridge = getNativeBridge();
  if (!bridge || !token) return;
  const { outbox, secureStore, notifications } = bridge.plugins;
  bridge.token = token;
  await outbox.clear().catch(ignore); // what the last user left is not sent as this one
  await secureStore.set({ key: sessionTokenKey, value: token });
  notifications.requestPermission().catch(ignore);
}

export async function clearSessionToken() {
  const bridge = getNativeBridge();
  if (!bridge) return;
  bridge.token = null;
  await Promise.allSettled([
    bridge.plugins.secureStore.remove({ key: sessionTokenKey }),
    bridge.plugins.outbox.clear(),
  ]);
}
