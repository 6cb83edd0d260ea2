/** The worker itself. The compiler takes the rest of the client for pages, where `self` is a window. */
export const worker = self as unknown as {
  registration: { navigationPreload?: { enable(): Promise<void> } };
  clients: {
    claim(): Promise<void>;
    matchAll(which: object): Promise<{ postMessage(message: unknown): void }[]>;
  };
  skipWaiting(): Promise<void>;
  addEventListener<Name extends keyof Events>(name: Name, handle: (event: Events[Name]) => void): void;
};
type Lasting = { waitUntil(work: Promise<unknown>): void };
type Events = {
  install: Lasting;
  activate: Lasting;
  sync: Lasting & { tag: string };
  fetch: {
    request: Request;
    preloadResponse?: Promise<Response | undefined>;
    respondWith(answer: Promise<Response>): void;
  };
};
