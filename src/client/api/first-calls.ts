import { apiBase, requestCredentials, transportHeaders } from "../phone/bridge";

// On a slow line the home page's calls would wait for its code and for each other. So what it asked for the last time is
// asked for at once: after a sign-in, and by early/ask-at-once.js where somebody comes back.

declare global {
  /** By path, without the base; null when there was no network. */
  var earlyAnswers: Map<string, Promise<Response | null>> | undefined;
}

const storageKey = "zarnel.home-calls";
/** An employee's, for a device that nobody has signed in on. */
const usual = ["/me/leave-balances", "/leave-types", "/me/requests?limit=50", "/me/work-items/counts"];

function storedCalls(): string[] {
  try {
    return JSON.parse(localStorage.getItem(storageKey) ?? "null") ?? usual;
  } catch {
    return usual; // storage blocked
  }
}

export function askForHome() {
  const init = { headers: transportHeaders(), credentials: requestCredentials() } as const;
  const ask = (call: string) => fetch(apiBase + call, init).catch(() => null);
  globalThis.earlyAnswers = new Map(["/me", ...storedCalls()].map((call) => [call, ask(call)]));
  noted = new Set();
}

/** Each answer is taken once; a failed one is asked for again. */
export function takeEarlyAnswer(call: string) {
  const answer = globalThis.earlyAnswers?.get(call);
  globalThis.earlyAnswers?.delete(call);
  return answer?.then((early) => (early?.ok ? early : null));
}

/** After a change, what was asked for before it no longer counts. */
export const dropEarlyAnswers = () => globalThis.earlyAnswers?.clear();

const quietMs = 15_000; // a cheap phone needs seconds between two of them
let noted: Set<string> | null = new Set();
let wait: ReturnType<typeof setTimeout> | undefined;

/** Remembers what the home page asks for by itself, until it has been quiet for a while. */
export function noteCall(call: string) {
  const isHomes = location.pathname === "/" && !window.event && !/^\/(auth\/|me$)|[\da-f]{8}-/.test(call);
  if (!noted || !isHomes) return;
  noted.add(call);
  clearTimeout(wait);
  wait = setTimeout(() => {
    const calls = JSON.stringify([...(noted ?? [])]);
    noted = null;
    dropEarlyAnswers();
    try {
      localStorage.setItem(storageKey, calls);
    } catch {} // storage blocked
  }, quietMs);
}
