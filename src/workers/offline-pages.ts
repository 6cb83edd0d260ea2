import { worker } from "./scope";

/** By the build: the files of the client's start, of its texts in each language, and of the pages that open offline. */
declare const BUILT: { entry: string; files: Record<string, string[]> };

const { entry, files } = BUILT;
const prefix = "files-";
const slowPageMs = 3000;

/** Keeps the built files of a few pages, so that they open without a network. What the company's server says is never kept. */
export function answerOffline() {
  // What this device needs stands in the worker's address: `/service-worker.js?ar&punch`.
  const wanted = ["start", ...location.search.slice(1).split("&")];
  const name = prefix + entry + location.search;

  worker.addEventListener("install", (event) => {
    event.waitUntil(keepFiles(name, [...new Set(wanted.flatMap((part) => files[part] ?? []))]));
  });
  worker.addEventListener("activate", (event) => {
    event.waitUntil(takeOver(name));
  });
  worker.addEventListener("fetch", (event) => {
    const { request } = event;
    const { origin, pathname } = new URL(request.url);
    if (origin !== location.origin || request.method !== "GET") return;
    if (pathname.startsWith("/assets/"))
      event.respondWith(caches.match(request, { ignoreVary: true }).then((kept) => kept ?? fetch(request)));
    else if (request.mode === "navigate" && !/^\/(api|app)\/|\.\w+$/.test(pathname))
      event.respondWith(
        openPage(
          name,
          Promise.resolve(event.preloadResponse).then((page) => page ?? fetch(request)),
        ),
      );
  });
}

/** All or nothing: without each of them, the build before goes on serving. */
async function keepFiles(name: string, wanted: string[]) {
  const page = await fetch("/", { cache: "no-cache" });
  if (!(await page.clone().text()).includes(entry)) throw new Error("Another build is being served");
  const cache = await caches.open(name);
  await cache.addAll(wanted);
  await cache.put("/", page);
  await worker.skipWaiting();
}

async function takeOver(name: string) {
  // The build before may still be open somewhere, and load parts of itself.
  const old = (await caches.keys()).filter((key) => key.startsWith(prefix) && key !== name).slice(0, -1);
  await Promise.all(old.map((key) => caches.delete(key)));
  await worker.registration.navigationPreload?.enable(); // the page is asked for while this worker starts
  await worker.clients.claim();
}

/** The server's page, or the kept one when it does not come. */
async function openPage(name: string, coming: Promise<Response>): Promise<Response> {
  const kept = await (await caches.open(name)).match("/");
  if (!kept) return coming;
  const late = new Promise<Response>((resolve) => setTimeout(resolve, slowPageMs, kept.clone()));
  const good = coming.then((page) => (page.status < 500 ? page : kept.clone())); // a gateway's error is no page
  return Promise.race([good, late]).catch(() => kept);
}
