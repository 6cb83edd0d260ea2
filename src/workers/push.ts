import { ownPath } from "./own-path";
import { worker } from "./scope";

/** What a message may say: it comes from outside, so each part counts only when it is a text. */
type Message = { notificationId?: unknown; short?: unknown; link?: unknown };

const textOf = (value: unknown) => (typeof value === "string" ? value : undefined);

/** Shows what the company's server tells while no page is open, and opens what it is about. */
export function showPushes() {
  worker.addEventListener("push", (event) => {
    const { notificationId, short, link } = read(event.data);
    const notification = {
      body: textOf(short) ?? "",
      tag: textOf(notificationId), // told again, it takes the place of the first
      icon: "/icon-192.png",
      dir: "auto",
      data: { link: ownPath(link) },
    } as const;
    event.waitUntil(worker.registration.showNotification("زرنال", notification));
  });
  worker.addEventListener("notificationclick", (event) => {
    event.notification.close();
    event.waitUntil(open(ownPath(event.notification.data?.link)));
  });
}

function read(data: { json(): unknown } | null): Message {
  try {
    return Object(data?.json());
  } catch {
    return {};
  }
}

/** In a window that is open already or, when that cannot be led there, in a new one. */
async function open(link: string) {
  const [page] = await worker.clients.matchAll({ type: "window", includeUncontrolled: true });
  try {
    if (!page) throw new Error("No window is open");
    await ((await page.navigate(link)) ?? page).focus();
  } catch {
    await worker.clients.openWindow(link);
  }
}
