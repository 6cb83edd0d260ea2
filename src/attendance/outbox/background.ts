export const syncTag = "zarnel-outbox";
export const flushMessage = "zarnel:outbox-flush";

/** Has the browser wake this page when the network is back, where it can. */
export async function registerOutboxSync() {
  try {
    const registration = await navigator.serviceWorker.ready;
    await (registration as unknown as { sync: { register(tag: string): Promise<void> } }).sync.register(syncTag);
  } catch {} // the page tries by itself as long as it is open
}

const resendEvery = 30_000;

/** Calls as soon as there is hope that what waits can be sent. Gives the end of it. */
export function whenSendable(send: () => void, isWaiting: () => boolean) {
  const stop = new AbortController();
  const { signal } = stop;
  const sendIfShown = () => document.hidden || send();
  const onMessage = ({ data }: MessageEvent) => data === flushMessage && send();
  addEventListener("online", send, { signal });
  document.addEventListener("visibilitychange", sendIfShown, { signal });
  navigator.serviceWorker?.addEventListener("message", onMessage, { signal });
  const timer = setInterval(() => isWaiting() && send(), resendEvery);
  signal.addEventListener("abort", () => clearInterval(timer));
  return () => stop.abort();
}

/** A wish that comes while the work is being done has it done once more. The work asks for that by `true`. */
export function oneAtATime(work: () => Promise<boolean>) {
  let running: Promise<void> = Promise.resolve();
  let isRunning = false;
  let again = false;
  async function run() {
    isRunning = true;
    try {
      do {
        again = false;
        again = (await work()) || again;
      } while (again);
    } catch {} // the next occasion tries anew
    isRunning = false;
  }
  return {
    start() {
      again = true;
      if (!isRunning) running = run();
      return running;
    },
    /** When nothing is being done any more. */
    ended: () => running,
  };
}
