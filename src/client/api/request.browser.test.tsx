import * as v from "valibot";
import { beforeEach, expect, test, vi } from "vitest";
import { record } from "../../contracts/values";
import { setNativeBridge } from "../phone/bridge";
import { path } from "./path";
import { api, apiRequest, setCsrfToken, setUnauthenticatedHandler } from "./request";

const Thing = record({ name: v.string() });

type Sent = { url: string; init: RequestInit & { headers: Headers } };
let sent: Sent[] = [];
let answers: (Response | Error)[] = [];
const thing = (headers?: HeadersInit) => Response.json({ name: "Laptop" }, { headers });
const refusal = (body: unknown, status = 400, headers?: HeadersInit) => Response.json(body, { status, headers });

beforeEach(() => {
  sent = [];
  answers = [];
  setCsrfToken(null);
  setNativeBridge(null);
  globalThis.fetch = async (url, init) => {
    sent.push({ url: String(url), init: init as Sent["init"] });
    const answer = answers.shift() ?? thing();
    if (answer instanceof Error) throw answer;
    return answer;
  };
});
const header = (name: string, call = sent.length - 1) => sent[call]?.init.headers.get(name);

test.each([
  { method: "GET", at: path`/things`, csrf: false, key: false },
  { method: "POST", at: path`/things`, csrf: true, key: true },
  { method: "PATCH", at: path`/things`, csrf: true, key: true },
  { method: "PUT", at: path`/things`, csrf: true, key: false },
  { method: "DELETE", at: path`/things`, csrf: true, key: true },
  { method: "POST", at: path`/auth/logout`, csrf: true, key: false },
] as const)("$method $at says who asks and which command it is", async ({ method, at, csrf, key }) => {
  document.documentElement.lang = "en";
  setCsrfToken("secret");
  await apiRequest(method, at, { idempotencyKey: "mine" });
  expect(header("X-CSRF-Token")).toBe(csrf ? "secret" : null);
  expect(header("Idempotency-Key")).toBe(key ? "mine" : null);
  expect(header("Accept-Language")).toBe("en");
  expect(sent[0]?.init.credentials).toBe("include");
});

test("a change carries its body and the version that it is based on", async () => {
  answers = [thing({ ETag: 'W/"13"' })];
  const answer = await apiRequest("PATCH", path`/things/${"a/../b"}`, {
    parse: Thing,
    body: { name: "x" },
    ifMatch: 12,
  });
  expect(answer).toEqual({ data: { name: "Laptop" }, version: 13 });
  expect(sent[0]?.url).toBe("/api/v1/things/a%2F..%2Fb");
  expect(sent[0]?.init.body).toBe('{"name":"x"}');
  expect([header("If-Match"), header("Content-Type")]).toEqual(['"12"', "application/json"]);
});

test("a form goes as it is, and the browser names its type", async () => {
  const body = new FormData();
  await apiRequest("POST", path`/files`, { body });
  expect(sent[0]?.init.body).toBe(body);
  expect(header("Content-Type")).toBe(null);
});

test("a phone sends its token and build to the company's host, and no cookies", async () => {
  setNativeBridge({ plugins: {} as never, versionCode: 40, versionName: "4.0", host: "hr.acme.example", token: "abc" });
  await api.get(path`/things`, Thing);
  expect([header("Authorization"), header("X-Zarnel-Client")]).toEqual(["Bearer abc", "android/40"]);
  expect(sent[0]?.init.credentials).toBe("omit");
});

test("a command whose answer was lost keeps its key until there is an answer", async () => {
  const give = (amount: number) => apiRequest("POST", path`/bonuses`, { body: { amount } }).catch(() => {});
  const brokenOff = new Response(new ReadableStream({ start: (line) => line.error(new Error("line lost")) }));
  answers = [new TypeError("no network"), brokenOff, thing(), refusal({ code: "FORBIDDEN" }, 403)];
  await give(100);
  await give(100);
  await give(200);
  await give(100);
  await give(100);
  const [first, again, other, last, next] = sent.map((_, call) => header("Idempotency-Key", call));
  expect(first).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/);
  expect([again, last]).toEqual([first, first]);
  expect(new Set([first, other, next]).size).toBe(3);
});

test.each([
  ["a gateway's page", () => new Response("<h1>Gateway Time-out</h1>", { status: 504 })],
  ["a gateway's refusal", () => new Response("<h1>Request Time-out</h1>", { status: 408 })],
  ["an error of the server", () => refusal({ code: "INTERNAL_ERROR" }, 500)],
  ["a page in place of the record", () => new Response("<h1>Welcome to the airport</h1>")],
  ["too many requests", () => refusal({ code: "RATE_LIMITED" }, 429)],
  ["the first one still under way", () => refusal({ code: "IDEMPOTENCY_IN_PROGRESS" }, 409)],
  ["a session that has ended", () => refusal({ code: "UNAUTHENTICATED" }, 401)],
])("after %s a command sent again is the same one", async (name, answer) => {
  const pay = (parse?: typeof Thing) => apiRequest("POST", path`/payments`, { body: { name }, parse });
  answers = [answer(), answer(), thing(), thing()];
  await expect(pay(Thing)).rejects.toThrow();
  await expect(pay()).rejects.toThrow();
  await pay();
  await pay();
  const [first, second, third, next] = sent.map((_, call) => header("Idempotency-Key", call));
  expect([second, third]).toEqual([first, first]);
  expect(next).not.toBe(first);
});

test("a command pressed again while its answer is out is the same one", async () => {
  const pay = () => apiRequest("POST", path`/payments`, { body: { amount: 5 } });
  await Promise.all([pay(), pay()]);
  expect(header("Idempotency-Key", 0)).toBe(header("Idempotency-Key", 1));
});

test.each([
  {
    name: "an error envelope",
    answer: refusal({ code: "RATE_LIMITED", message: "Wait", details: "none", requestId: "r1" }, 429, {
      "Retry-After": "30",
    }),
    error: { status: 429, code: "RATE_LIMITED", message: "Wait", details: [], requestId: "r1", retryAfter: 30 },
  },
  {
    name: "a time to retry that is a date",
    answer: refusal({ code: "RATE_LIMITED" }, 429, { "Retry-After": "Wed, 21 Oct 2026 07:28:00 GMT" }),
    error: { code: "RATE_LIMITED", message: "", requestId: null, retryAfter: null },
  },
  {
    name: "a gateway's own page",
    answer: new Response("<h1>Bad gateway</h1>", { status: 502, headers: { "Retry-After": "5" } }),
    error: { status: 502, code: "UNEXPECTED_RESPONSE", message: "", retryAfter: null },
  },
  {
    name: "a code that is no text",
    answer: refusal({ code: 17 }),
    error: { status: 400, code: "UNEXPECTED_RESPONSE" },
  },
  {
    name: "a record that breaks its contract",
    answer: Response.json({}),
    error: { status: 200, code: "UNEXPECTED_RESPONSE" },
  },
  { name: "an empty answer", answer: new Response(), error: { status: 200, code: "UNEXPECTED_RESPONSE" } },
  {
    name: "no answer",
    answer: new TypeError("Failed to fetch"),
    error: { status: 0, code: "NETWORK_ERROR", message: "" },
  },
])("$name fails with its own words", async ({ answer, error }) => {
  answers = [answer];
  await expect(api.get(path`/things`, Thing)).rejects.toMatchObject({ name: "ApiRequestError", ...error });
});

test.each([
  [path`/auth/login/code/verify`, 0],
  [path`/auth/session`, 1],
  [path`/things`, 1],
])("a lost session met at %s is reported %i times", async (at, times) => {
  const handler = vi.fn();
  setUnauthenticatedHandler(handler);
  answers = [refusal({ code: "UNAUTHENTICATED" }, 401)];
  await expect(api.post(at, Thing)).rejects.toMatchObject({ code: "UNAUTHENTICATED" });
  expect(handler).toHaveBeenCalledTimes(times);
});

test("only the caller's own abort stays an abort", async () => {
  globalThis.fetch = (_, init) =>
    new Promise((_, reject) => init?.signal?.addEventListener("abort", () => reject(init.signal?.reason)));
  const caller = new AbortController();
  const aborted = api.get(path`/things`, Thing, { signal: caller.signal });
  caller.abort();
  await expect(aborted).rejects.toMatchObject({ name: "AbortError" });
  const late = api.get(path`/things`, Thing, { signal: AbortSignal.timeout(1) });
  await expect(late).rejects.toMatchObject({ code: "NETWORK_ERROR" });
});
