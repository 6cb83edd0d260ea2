/** An `EventSource` that reads its stream through the given `fetch`: the browser's own goes past a replaced one. */
export const streamsOf = (fetch: (request: Request) => Promise<Response>) =>
  class extends EventTarget {
    static CONNECTING = 0;
    static OPEN = 1;
    static CLOSED = 2;
    readyState = 0;
    #reader: ReadableStreamDefaultReader<string> | undefined;

    constructor(readonly url: string) {
      super();
      this.#read().catch(() => this.#end());
    }
    close() {
      this.readyState = 2;
      void this.#reader?.cancel();
    }
    #end() {
      if (this.readyState === 2) return;
      this.readyState = 2;
      this.dispatchEvent(new Event("error"));
    }
    async #read() {
      const { body, ok } = await fetch(new Request(new URL(this.url, location.href)));
      if (!body || !ok) return this.#end();
      this.#reader = body.pipeThrough(new TextDecoderStream() as never).getReader() as never;
      if (this.readyState === 2) return this.close();
      this.readyState = 1;
      this.dispatchEvent(new Event("open"));
      for (let text = ""; ; ) {
        const { value, done } = await (this.#reader as ReadableStreamDefaultReader<string>).read();
        if (done) return this.#end();
        const blocks = (text + value).split("\n\n");
        text = blocks.pop() ?? "";
        for (const block of blocks) {
          const [, type] = /^event: (.*)$/m.exec(block) ?? [];
          const [, data] = /^data: (.*)$/m.exec(block) ?? [];
          if (type) this.dispatchEvent(new MessageEvent(type, { data }));
        }
      }
    }
  } as unknown as typeof EventSource;
