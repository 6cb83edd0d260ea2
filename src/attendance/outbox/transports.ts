/*
 * Carries the engine's requests to the server, for a signed-in user through the app's API client
 * and for a station by a plain `fetch` with its token. An error answer comes back as a value with
 * its status; when no answer arrives, the call rejects.
 */
import { isApiError } from "../../client/api/errors";
import type { ApiPath } from "../../client/api/path";
import { send } from "../../client/api/request";
import { apiBase, clientHeaders } from "../../client/phone/bridge";
import type { Transport } from "./engine";

/**
 * A function, because the 30 s count from the signal's creation: a shared signal would soon abort
 * every request.
 */
const timeout = () => AbortSignal.timeout(30_000);

/** Sends as the signed-in user. */
export const apiTransport: Transport = async ({ method, path, body, form, idempotencyKey }) => {
  const options = { body: form ?? body, idempotencyKey: idempotencyKey ?? undefined, signal: timeout() };
  const read = async (answer: Response) => parsed(await answer.text());
  return send(method, path as ApiPath, { accept: "application/json", ...options }, read).then(
    ({ content }) => ({ status: 200, body: content, retryAfter: null, date: null }),
    (error) => {
      // No HTTP answer has status 0, so such an error stays a failure and is not passed off as an
      // answer.
      if (!isApiError(error) || error.status === 0) throw error;
      const code = error.code === "UNEXPECTED_RESPONSE" ? undefined : error.code; // nobody's we know
      return { status: error.status, body: { code }, retryAfter: error.retryAfter, date: null };
    },
  );
};

/** Sends as a station, on which nobody is signed in. */
export const stationTransport =
  (token: string): Transport =>
  async ({ method, path, body }) => {
    const headers = { Accept: "application/json", Authorization: `Bearer ${token}`, ...clientHeaders() };
    const answer = await fetch(apiBase + path, {
      method,
      headers: body === undefined ? headers : { ...headers, "Content-Type": "application/json" },
      body: body === undefined ? undefined : JSON.stringify(body),
      credentials: "omit",
      signal: timeout(),
    });
    const text = await answer.text();
    // "120" gives 120. A missing header or one that holds a date gives NaN, and so null.
    const retryAfter = Number.parseFloat(answer.headers.get("Retry-After") ?? "");
    // A success that is not JSON rejects, while an error only loses its body: a 503 with an HTML
    // page becomes status 503 and `undefined`.
    return {
      status: answer.status,
      body: answer.ok ? parsed(text) : attempt(() => parsed(text)),
      retryAfter: Number.isNaN(retryAfter) ? null : retryAfter,
      date: answer.headers.get("Date"),
    };
  };

/** Fails on what is no answer of the company's server: another page took its place. */
const parsed = (text: string): unknown => (text ? JSON.parse(text) : undefined);

function attempt<Result>(work: () => Result) {
  try {
    return work();
  } catch {
    return undefined;
  }
}
