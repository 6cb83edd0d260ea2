import { apiBase, getNativeBridge } from "../phone/bridge";
import { path } from "./path";
import { requestTicket } from "./tickets";

const retryDelays = [3_000, 6_000, 12_000, 30_000, 60_000];

type Listener = (event: MessageEvent<string>) => void;

/**
 * Tells of each change that the server reports, until the returned function is called. No change is reported twice:
 * `onReturn` hears that the line is back after a break, in which some may have been missed.
 */
export function subscribeEvents(onChange: Listener, onReturn: () => void = () => {}) {
  let isBroken = false;
  const listen = (source: EventSource) => {
    source.addEventListener("change", onChange);
    source.addEventListener("error", () => {
      isBroken = true;
    });
    source.addEventListener("open", () => {
      if (isBroken) onReturn();
      isBroken = false;
    });
  };
  if (getNativeBridge()) return subscribeWithTickets(listen);
  const source = new EventSource(`${apiBase}/events/stream`, { withCredentials: true });
  listen(source);
  return () => source.close();
}

/** A stream cannot carry the phone's token, so each connection takes a ticket first. */
function subscribeWithTickets(listen: (source: EventSource) => void) {
  let isClosed = false;
  let source: EventSource | undefined;
  let wait: ReturnType<typeof setTimeout> | undefined;
  let retries = 0;

  const retry = () => {
    if (isClosed) return;
    wait = setTimeout(connect, retryDelays[Math.min(retries++, retryDelays.length - 1)]);
  };
  async function connect() {
    const ticket = await requestTicket(path`/events/ticket`).catch(() => null);
    if (isClosed) return;
    if (!ticket) return retry();
    const opened = new EventSource(`${apiBase}/events/stream?ticket=${encodeURIComponent(ticket)}`);
    source = opened;
    listen(opened);
    opened.addEventListener("open", () => {
      retries = 0;
    });
    opened.addEventListener("error", () => {
      if (opened.readyState === EventSource.CLOSED) retry(); // otherwise it reconnects by itself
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
