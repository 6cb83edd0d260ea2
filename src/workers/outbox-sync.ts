import { worker } from "./scope";

/** The network is back: the pages that are open send what waits. They hold the session, this worker does not. */
export function wakePages() {
  worker.addEventListener("sync", (event) => {
    if (event.tag !== "zarnel-outbox") return;
    const wake = async () => {
      for (const page of await worker.clients.matchAll({ type: "window", includeUncontrolled: true }))
        page.postMessage("zarnel:outbox-flush");
    };
    event.waitUntil(wake());
  });
}
