/** The worker itself. The compiler takes the rest of the client for pages, where `self` is a window. */
export const worker = self as unknown as {
  registration: {
    navigationPreload?: { enable(): Promise<void> };
    showNotification(title: string, options: NotificationOptions): Promise<void>;
  };
  clients: {
    claim(): Promise<void>;
    matchAll(which: object): Promise<Page[]>;
    openWindow(path: string): Promise<unknown>;
  };
  skipWaiting(): Promise<void>;
  addEventListener<Name extends keyof Events>(name: Name, handle: (event: Events[Name]) => void): void;
};
type Page = {
  postMessage(message: unknown): void;
  navigate(path: string): Promise<Page | null>;
  focus(): Promise<unknown>;
};
type Lasting = { waitUntil(work: Promise<unknown>): void };
type Events = {
  install: Lasting;
  activate: Lasting;
  push: Lasting & { data: { json(): unknown } | null };
  notificationclick: Lasting & { notification: Notification };
  sync: Lasting & { tag: string };
  fetch: {
    request: Request;
    preloadResponse?: Promise<Response | undefined>;
    respondWith(answer: Promise<Response>): void;
  };
};
