import { apiBase, getNativeBridge } from "../phone/bridge";
import { path } from "./path";
import { requestTicket } from "./tickets";

const retryDelays = [3_000, 6_000, 12_000, 30_000, 60_000];

/** Tells of each change that the server reports, until the returned function is called. */
export function subscribeEvents(onChange: (event: MessageEvent<string>) => void) {
  if (getNativeBridge()) return subscribeWithTickets(onChange);
  const source = new EventSource(`${apiBase}/events/stream`, { withCredentials: true });
  source.addEventListener("change", onChange);
  return () => source.close();
}

/** A stream cannot carry the phone's token, so each connection takes a ticket first. */
function subscribeWithTickets(onChange: (event: MessageEvent<string>) => void) {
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
    opened.addEventListener("open", () => {
      retries = 0;
    });
    opened.addEventListener("change", onChange);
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
