import { beforeAll, expect, test } from "vitest";
import type { Notification } from "../../src/contracts/notifications";
import { openCompany } from "../visit";

const company = openCompany();
let employee: Awaited<ReturnType<typeof company.as>>;
let manager: typeof employee;
beforeAll(async () => {
  [employee, manager] = [await company.as("employee"), await company.as("manager")];
});
const unread = async () => (await employee("GET /me/notifications/unread-count")).answer;

test("notifications come newest first, page by page, and are read one by one or all at once", async () => {
  company.control({ notification: { to: "employee@acme.example", kind: "parking.assigned", category: "urgent" } });
  const { total, urgent } = await unread();
  expect(urgent).toBe(1);

  const rows: Notification[] = [];
  let cursor = "";
  do {
    const { answer } = await employee(`GET /me/notifications?limit=5${cursor}`);
    rows.push(...answer.data);
    cursor = answer.nextCursor && `&cursor=${answer.nextCursor}`;
  } while (cursor);
  const times = rows.map(({ createdAt }) => createdAt);
  expect(times).toEqual([...times].sort().reverse());
  expect(rows.filter(({ readAt }) => !readAt)).toHaveLength(total);
  expect(rows[0]).toMatchObject({ kind: "parking.assigned", readAt: null });

  expect((await manager(`POST /me/notifications/${rows[0]?.id}/read`)).answer.code).toBe("NOTIFICATION_NOT_FOUND");
  expect((await employee(`POST /me/notifications/${rows[0]?.id}/read`)).answer.readAt).toBeTruthy();
  expect((await employee("POST /me/notifications/read-all", { body: {} })).answer).toEqual({ count: total - 1 });
  expect((await employee("GET /me/notifications?state=unread")).answer.data).toEqual([]);
});

test("settings are each user's own, and saved against the version that was read", async () => {
  const { settings, version } = (await employee("GET /me/notification-preferences")).answer;
  const save = (changes: object) =>
    employee("PATCH /me/notification-preferences", {
      body: { settings: { ...settings, ...changes } },
      headers: { "If-Match": `"${version}"` },
    });
  expect((await save({ checkIns: false })).answer).toMatchObject({ version: 2, settings: { checkIns: false } });
  expect((await save({})).answer.code).toBe("VERSION_MISMATCH");
  expect((await manager("GET /me/notification-preferences")).answer.settings.checkIns).toBe(true);
});

test("a device is subscribed once, and only with a push service", async () => {
  const subscribe = (endpoint: string) =>
    employee("POST /me/push-subscriptions", { body: { endpoint, keys: { p256dh: "p", auth: "a" } } });
  expect((await subscribe("https://10.0.0.1/push")).answer.code).toBe("PUSH_ENDPOINT_NOT_ALLOWED");
  const { id } = (await subscribe("https://fcm.googleapis.com/fcm/send/1")).answer;
  expect((await subscribe("https://fcm.googleapis.com/fcm/send/1")).answer.id).toBe(id);
  expect((await employee("GET /me/notification-preferences")).answer.available.push).toBe(true);
  expect((await manager(`DELETE /me/push-subscriptions/${id}`)).answer.code).toBe("PUSH_SUBSCRIPTION_NOT_FOUND");
  expect((await employee(`DELETE /me/push-subscriptions/${id}`)).status).toBe(204);
  expect((await employee("GET /notifications/web-push-key")).answer.publicKey).toMatch(/^B[\w-]{86}$/);
});

test("a colleague on leave gets one kind line a day", async () => {
  const { people } = (await manager("GET /org-chart")).answer;
  const say = async (name: string) => {
    const { employeeId } = people.find(({ nameEn }: { nameEn: string }) => nameEn === name);
    return (await manager(`POST /team-absences/${employeeId}/check-in`, { body: { phraseCode: "miss_you" } })).answer;
  };
  expect(await say("Issam Masri")).toMatchObject({ phraseCode: "miss_you" });
  expect((await say("Issam Masri")).code).toBe("CHECK_IN_ALREADY_SENT");
  expect((await say("Hala Attar")).code).toBe("CHECK_IN_NOT_ALLOWED");
});

test("a busy week brings 120 items, 55 of them leave", async () => {
  company.control({ busy: true });
  const counts = (await manager("GET /me/work-items/counts")).answer;
  expect(counts.decide).toBeGreaterThanOrEqual(120);
  const { answer } = await manager("GET /leave-requests?awaitingMe=true&limit=100");
  expect(answer.data.length).toBeGreaterThanOrEqual(55);
});
