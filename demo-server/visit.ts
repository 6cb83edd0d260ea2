import { createDemoServer, type ServerOptions } from "./server";

type Options = { body?: unknown; headers?: Record<string, string> };

/** A company under test. People come to it each with a browser of their own. */
export function openCompany(options: ServerOptions = {}) {
  const server = createDemoServer({ password: "secret", ...options });

  /** A browser as far as the server can tell: it keeps the cookie and echoes the CSRF token. */
  function visitor() {
    const kept = { Cookie: "", "X-CSRF-Token": "", "Accept-Language": "en" };
    async function call(name: string, { body, headers }: Options = {}) {
      const [method = "", path] = name.split(" ");
      const isWritten = typeof body === "string" || body instanceof FormData || body === undefined;
      const init = {
        method,
        headers: { ...kept, "Idempotency-Key": crypto.randomUUID(), ...headers },
        body: isWritten ? body : JSON.stringify(body),
      };
      const response = await server.fetch(new Request(`http://demo/api/v1${path}`, init as RequestInit));
      kept.Cookie = response.headers.get("Set-Cookie")?.split(";")[0] ?? kept.Cookie;
      const isJson = response.headers.get("Content-Type")?.startsWith("application/json");
      const bytes = new Uint8Array(await response.arrayBuffer());
      const text = new TextDecoder().decode(bytes);
      const answer = isJson ? JSON.parse(text) : text || null;
      if (answer?.csrfToken) kept["X-CSRF-Token"] = answer.csrfToken;
      return { status: response.status, answer, bytes, headers: response.headers, etag: response.headers.get("ETag") };
    }
    const signIn = (name: string, password = "secret") =>
      call("POST /auth/login", { body: { login: `${name}@acme.example`, password } });
    return { call, signIn };
  }

  return {
    visitor,
    control: server.control,
    /** The calls of somebody who has signed in. */
    as: async (name: string) => {
      const { call, signIn } = visitor();
      await signIn(name);
      return call;
    },
  };
}

/** A company with one visitor. */
export function visit(options?: ServerOptions) {
  const { visitor, control } = openCompany(options);
  return { ...visitor(), control };
}
