import { apiBase, getNativeBridge } from "../phone/bridge";
import { path } from "./path";
import { requestTicket } from "./tickets";

const retryDelays = [3_000, 6_000, 12_000, 30_000, 60_000];

type Listener = (event: MessageEvent<string>) => void;

/** A stream cannot carry the phone's token, so there each connection takes a ticket first. */
async function streamAddress() {
  const stream = `${apiBase}/events/stream`;
  return getNativeBridge()
    ? `${stream}?ticket=${encodeURIComponent(await requestTicket(path`/events/ticket`))}`
    : stream;
}

/**
 * Tells of each change that the server reports, until the returned function is called. No change is reported twice:
 * `onReturn` hears that the line is back after a break, in which some may have been missed.
 */
export function subscribeEvents(onChange: Listener, onReturn: () => void = () => {}) {
  let isClosed = false;
  let isBroken = false;
  let source: EventSource | undefined;
  let wait: ReturnType<typeof setTimeout> | undefined;
  let retries = 0;

  const retry = () => {
    isBroken = true;
    wait = setTimeout(connect, retryDelays[Math.min(retries++, retryDelays.length - 1)]);
  };
  async function connect() {
    const address = await streamAddress().catch(() => null);
    if (isClosed) return;
    if (!address) return retry();
    const opened = new EventSource(address, { withCredentials: !getNativeBridge() });
    source = opened;
    opened.addEventListener("change", onChange);
    opened.addEventListener("open", () => {
      if (isBroken) onReturn();
      isBroken = false;
      retries = 0;
    });
    opened.addEventListener("error", () => {
      isBroken = true;
      // A line that breaks off is opened again by the browser itself; after a refusal, a gateway's too, it gives up.
      if (opened.readyState === EventSource.CLOSED && !isClosed) retry();
    });
  }
  void connect();
  return () => {
    isClosed = true;
    clearTimeout(wait);
    source?.close();
  };
}

/** The kind of change, such as `requests.decided`; null when the event cannot be read. */
export function changeType({ data }: MessageEvent<string>) {
  try {
    const { type } = JSON.parse(data);
    return typeof type === "string" ? type : null;
  } catch {
    return null;
  }
}
