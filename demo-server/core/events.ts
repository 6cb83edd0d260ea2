/** The stream that tells open clients what kind of thing has changed. */
export function makeEvents() {
  const streams = new Set<{ isOpen: () => boolean; send: (text: string) => void; end: () => void }>();
  const encoder = new TextEncoder();

  /** `data` is what an event carries: `{ type: "requests.changed" }`. */
  const push = (data: unknown) => {
    for (const stream of streams)
      if (stream.isOpen()) stream.send(`event: change\ndata: ${JSON.stringify(data)}\n\n`);
      else stream.end();
  };

  /** A stream that ends with its session. */
  const open = (isOpen: () => boolean) => {
    let close = () => {};
    const body = new ReadableStream<Uint8Array>({
      start: (controller) => {
        const stream = {
          isOpen,
          send: (text: string) => controller.enqueue(encoder.encode(text)),
          end: () => {
            close();
            controller.close();
          },
        };
        close = () => streams.delete(stream);
        streams.add(stream);
        stream.send(": hello\n\n"); // opens the client's side at once
      },
      cancel: () => close(),
    });
    return new Response(body, { headers: { "Content-Type": "text/event-stream", "Cache-Control": "no-store" } });
  };
  return { push, open, publish: (type: string) => push({ type }) };
}
export type Events = ReturnType<typeof makeEvents>;
