import {
  type NotificationPreferences,
  NotificationSettings,
  PushPublicKey,
  PushSubscription,
  PushSubscriptionList,
} from "../../src/contracts/notifications";
import { SaveNotificationPreferences, SubscribeToPush } from "../../src/contracts/notifications-bodies";
import type { Company } from "../company";
import type { User } from "../core/access";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import type { MakeTable, Stored } from "../core/table";

type PreferencesRow = Stored & { userId: string; settings: NotificationPreferences };
type DeviceRow = Stored & PushSubscription & { userId: string; endpoint: string };

export const seedNotificationSettings = (table: MakeTable) => ({
  notificationPreferences: table<PreferencesRow>("notification-preferences", "NOT_FOUND"),
  pushSubscriptions: table<DeviceRow>("push-subscriptions", "PUSH_SUBSCRIPTION_NOT_FOUND"),
});

/** A server only calls push services that it knows: an address from outside could lead anywhere. */
const pushServices =
  /^https:\/\/(fcm\.googleapis\.com|([\w-]+\.)+(push\.services\.mozilla\.com|push\.apple\.com|notify\.windows\.com))\//;

export function notificationSettingsRoutes(route: Route, company: Company) {
  const { notificationPreferences, pushSubscriptions, setting, tenant, users } = company;
  const devicesOf = (userId: string) => pushSubscriptions.where((device) => device.userId === userId);

  const preferencesOf = ({ id: userId }: User) =>
    notificationPreferences.find((row) => row.userId === userId) ??
    notificationPreferences.add({
      userId,
      settings: {
        channels: {
          info: { push: false, email: false, whatsapp: false },
          action: { push: true, email: true, whatsapp: false },
          urgent: { push: true, email: true, whatsapp: true },
        },
        quietHours: setting("notificationQuietHours"),
        morningSummary: { enabled: true, push: false, email: true, whatsapp: false },
        mutedKinds: [],
        checkIns: true,
      },
    });

  const shown = (user: User): NotificationSettings => {
    const { settings, version } = preferencesOf(user);
    const { email, phone } = users.get(user.id);
    const available = {
      push: devicesOf(user.id).length > 0,
      email: email !== null,
      whatsapp: phone !== null && tenant.mode === "cloud",
    };
    return { settings, version, available };
  };

  route("GET /me/notification-preferences", {
    answer: NotificationSettings,
    handle: ({ asker }) => shown(asker.user),
  });

  route("PATCH /me/notification-preferences", {
    body: SaveNotificationPreferences,
    answer: NotificationSettings,
    handle: ({ asker, ifMatch, body }) => {
      notificationPreferences.change(preferencesOf(asker.user).id, ifMatch, body);
      return shown(asker.user);
    },
  });

  const key = { text: "" };
  route("GET /notifications/web-push-key", {
    answer: PushPublicKey,
    handle: async () => {
      if (tenant.mode === "onprem") throw new Refusal("NOTIFICATION_CHANNEL_UNAVAILABLE");
      key.text ||= await makePushKey();
      return { publicKey: key.text };
    },
  });

  route("GET /me/push-subscriptions", {
    answer: PushSubscriptionList,
    handle: ({ asker }) => ({ data: devicesOf(asker.user.id) }),
  });

  route("POST /me/push-subscriptions", {
    body: SubscribeToPush,
    answer: PushSubscription,
    handle: ({ asker, body: { endpoint } }) => {
      if (!pushServices.test(endpoint)) throw new Refusal("PUSH_ENDPOINT_NOT_ALLOWED");
      const userId = asker.user.id;
      const known = pushSubscriptions.find((device) => device.endpoint === endpoint);
      if (known?.userId === userId) return known;
      if (known) pushSubscriptions.remove(known.id); // the browser has another user now, who alone should be told
      return pushSubscriptions.add({ userId, endpoint, label: null, lastSuccessAt: null });
    },
  });

  route("DELETE /me/push-subscriptions/:id", {
    handle: ({ asker, params }) => {
      if (pushSubscriptions.get(params.id).userId !== asker.user.id) throw new Refusal("PUSH_SUBSCRIPTION_NOT_FOUND");
      pushSubscriptions.remove(params.id);
    },
  });
}

/** Browsers take no other key than a real one. */
async function makePushKey() {
  const { publicKey } = await crypto.subtle.generateKey({ name: "ECDSA", namedCurve: "P-256" }, true, ["sign"]);
  const bytes = new Uint8Array(await crypto.subtle.exportKey("raw", publicKey));
  return btoa(String.fromCharCode(...bytes))
    .replaceAll("+", "-")
    .replaceAll("/", "_")
    .replaceAll("=", "");
}
