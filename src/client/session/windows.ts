type Change = "begun" | "left";

// One for both directions: it does not hear itself. Without it, a window learns of a change when it is looked at.
let channel: BroadcastChannel | undefined;
function open() {
  if (typeof BroadcastChannel !== "undefined") channel ??= new BroadcastChannel("session");
  return channel;
}

/** The windows of one browser share its session: the others learn at once that it has begun, or that its user has left. */
export const tellWindows = (change: Change) => open()?.postMessage(change);

export function hearWindows(onChange: (change: Change) => void) {
  const listener = ({ data }: MessageEvent<Change>) => onChange(data);
  open()?.addEventListener("message", listener);
  return () => channel?.removeEventListener("message", listener);
}
