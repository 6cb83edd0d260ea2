import { expect, test } from "vitest";
import { failures } from "./failures";
import { type NotificationKind, NotificationParams, notificationKinds } from "./notification-kinds";
import { notificationTexts } from "./notification-texts";
import { SaveNotificationPreferences, SubscribeToPush } from "./notifications-bodies";
import { isNotificationKind, renderNotification } from "./render-notification";

const channels = { push: true, email: false, whatsapp: false };
const settings = {
  channels: { info: channels, action: channels, urgent: channels },
  quietHours: { from: "23:00", to: "06:00" },
  morningSummary: { enabled: true, ...channels },
  mutedKinds: ["leave.decided"],
  checkIns: true,
};
const muting = (...mutedKinds: string[]) => ({ settings: { ...settings, mutedKinds } });
const subscription = { endpoint: "https://push.example/a", keys: { p256dh: "key", auth: "secret" } };
const line = { code: "awaiting", count: 2, link: "/inbox" };

test.each([
  [SaveNotificationPreferences, { settings }, []],
  [SaveNotificationPreferences, { settings: { ...settings, quietHours: null } }, []],
  [
    SaveNotificationPreferences,
    { settings: { ...settings, quietHours: { from: "23:00", to: "24:00" } } },
    ["settings.quietHours.to INVALID_FORMAT"],
  ],
  [SaveNotificationPreferences, muting("leave.decided", "workItem.awaiting"), ["settings.mutedKinds INVALID_VALUE"]],
  [SaveNotificationPreferences, muting("toString"), ["settings.mutedKinds INVALID_VALUE"]],
  [SaveNotificationPreferences, muting(...Array(101).fill("leave.decided")), ["settings.mutedKinds TOO_BIG"]],
  [SubscribeToPush, subscription, []],
  [SubscribeToPush, { ...subscription, endpoint: "http://push.example/a" }, ["endpoint INVALID_FORMAT"]],
  [NotificationParams, { summaryLines: Array(5).fill(line) }, []],
  [NotificationParams, { summaryLines: Array(6).fill(line) }, ["summaryLines TOO_BIG"]],
  [NotificationParams, { summaryLines: [{ ...line, link: "inbox" }] }, ["summaryLines.0.link INVALID_FORMAT"]],
])("%#: a body is refused at the right field", (schema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

test("the texts of a kind name its parameters and no others", () => {
  for (const [kind, { params }] of Object.entries(notificationKinds))
    for (const { title, body } of Object.values(notificationTexts[kind as NotificationKind]))
      expect(new Set(`${title} ${body}`.match(/(?<=\{)\w+(?=\})/g)), kind).toEqual(new Set(params));
});

test("a kind is one of the catalogue's own", () => {
  expect(["leave.decided", "leave.vanished", "constructor"].map(isNotificationKind)).toEqual([true, false, false]);
});

const ar = { locale: "ar" } as const;
const en = { locale: "en" } as const;

test.each([
  ["checkIn.received", { phraseCode: "get_well" }, en, ": Hope you are well"],
  ["checkIn.received", { actorName: { ar: "", en: "Sara" }, phraseCode: "miss_you" }, ar, "Sara: اشتقنالك بالشغل"],
  ["checkIn.received", { actorName: { ar: "", en: "" }, phraseCode: "hug" }, ar, ": hug"],
  ["checkIn.received", { actorName: { amount: "1.0000" }, phraseCode: "toString" }, en, ": toString"],
  ["request.decided", { requestTypeCode: "leave", status: "approved" }, ar, "طلب إجازة: انوافق"],
  ["request.decided", { requestTypeCode: "leave", status: "on_hold" }, en, "leave request: on_hold"],
  // What is put in is no template, and no replacement pattern either.
  [
    "device.offline",
    { deviceName: { en: "{deviceName} $& A4" } },
    en,
    "Fingerprint device {deviceName} $& A4 is offline",
  ],
  ["device.offline", { deviceName: { ar: "A4" } }, { ...ar, numerals: "arab" }, "جهاز البصمة A٤ مقطوع"],
  ["device.offline", { deviceName: ["A", 4, true] }, en, "Fingerprint device A,4,true is offline"],
] as const)("%#: %s says who and what", (kind, params, options, title) => {
  expect(renderNotification(kind, params, options).title).toBe(title);
});

test("a morning summary has a line for each thing, and a short text of its own", () => {
  const summaryLines = [
    { code: "overdue", count: 3 },
    { code: "moonrise", count: 1 },
    { code: "changes", count: 12 },
  ];
  expect(renderNotification("summary.morning", { date: "1 March", count: 16, summaryLines }, en)).toEqual({
    title: "Morning summary 1 March: 16 items",
    body: "3 overdue items wait for you\n12 changes yesterday",
    short: "You have 16 things today on Zarnel",
  });
  expect(renderNotification("summary.morning", { summaryLines: "none" }, en).body).toBe("none");
  expect(renderNotification("notification.test", {}, en).short).toBe("Test message from Zarnel");
});
