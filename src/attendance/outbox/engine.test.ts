import { expect, test } from "vitest";
import { backoffDelay, type EngineStore, sendWaiting, type TransportRequest, type TransportResponse } from "./engine";
import { newOp, type OutboxOp } from "./outbox";
import { simulate } from "./simulation";

const now = Date.parse("2026-03-01T06:00:00.000Z");
const clock = { now: () => now, elapsed: () => 0 };
const inSeconds = (seconds: number) => new Date(now + seconds * 1000).toISOString();

const punchOf = (id: string, changes: Partial<OutboxOp> = {}): OutboxOp => ({
  ...newOp("punch", { id, geo: "here" }),
  ...changes,
});
const photoOf = (punchId: string, changes: Partial<OutboxOp> = {}): OutboxOp => ({
  ...newOp("punchSelfie", { punchId }, { id: `photo of ${punchId}`, dependsOn: punchId }),
  ...changes,
});

/** Runs over these operations. `answer` gives a status, with a body or its code. */
async function run(ops: OutboxOp[], answer: (request: TransportRequest) => [number, object | string], isFull = false) {
  const stored = new Map(ops.map((op, seq) => [op.id, { ...op, seq }]));
  const errors: string[] = [];
  const store: EngineStore<OutboxOp> = {
    waiting: async () => [...stored.values()].filter(({ status }) => status !== "sent"),
    open: async (rows) => rows.filter(({ payload }) => payload?.id !== "unreadable"),
    save: async (changed) => {
      if (isFull && changed.length > 0) throw new Error("full");
      for (const op of changed) stored.set(op.id, op as OutboxOp & { seq: number });
    },
    remove: async (ids) => {
      for (const id of ids) stored.delete(id);
    },
    move: async (from, status) => {
      for (const op of stored.values()) if (from.includes(op.status)) stored.set(op.id, { ...op, status });
    },
    readBlob: async () => null,
    learnTime: async () => null,
    logError: async (code) => void errors.push(code),
  };
  const requests: TransportRequest[] = [];
  const transport = async (request: TransportRequest): Promise<TransportResponse> => {
    requests.push(request);
    const [status, body] = answer(request);
    const retryAfter = status === 429 ? 120 : null;
    return { status, body: typeof body === "string" ? { code: body } : body, retryAfter, date: null };
  };
  const summary = await sendWaiting(store, transport, { clock, random: () => 0.5 });
  return { stored, requests, errors, summary, idsSent: requests.map(idsIn) };
}
const idsIn = ({ body }: TransportRequest) => (body as { punches?: { id: string }[] })?.punches?.map(({ id }) => id);
const accepted = (request: TransportRequest): [number, object] => {
  const results = idsIn(request)?.map((id) => ({ id, status: "accepted" }));
  return [200, results ? { results, serverTime: inSeconds(0) } : {}];
};

test("sixty punches go out as fifty and ten, each time under a key of their own", async () => {
  const { requests, idsSent, summary } = await run(
    Array.from({ length: 60 }, (_, index) => punchOf(String(index))),
    accepted,
  );
  expect(idsSent.map((ids) => ids?.length)).toEqual([50, 10]);
  expect(new Set(requests.map(({ idempotencyKey }) => idempotencyKey)).size).toBe(2);
  expect(summary).toMatchObject({ sent: 60, rejected: 0 });
});

test.each([
  [429, "TOO_MANY_REQUESTS", { status: "queued", attempts: 1, nextAttemptAt: inSeconds(120) }],
  [503, "", { status: "queued", attempts: 1, nextAttemptAt: inSeconds(1) }],
  [409, "IDEMPOTENCY_IN_PROGRESS", { status: "queued", attempts: 1 }],
  [404, "", { status: "queued", attempts: 1 }],
  [403, "CSRF_FAILED", { status: "queued", attempts: 1 }],
  [403, "PUNCH_SOURCE_DISABLED", { status: "rejected", lastError: { code: "PUNCH_SOURCE_DISABLED", httpStatus: 403 } }],
  [412, "VERSION_CONFLICT", { status: "conflict" }],
  [401, "USER_DISABLED", { status: "paused_auth" }],
  [401, "STATION_REVOKED", { status: "sending" }],
])("after %i %s an operation is as it should be", async (status, code, expected) => {
  const { stored, requests } = await run([punchOf("1")], () => [status, code]);
  expect(stored.get("1")).toMatchObject(expected);
  expect(requests).toHaveLength(1);
});

test("a batch that failed goes out again whole as soon as one of it is due", async () => {
  const batchKey = "first try";
  const ops = [
    punchOf("1", { batchKey, nextAttemptAt: inSeconds(60) }),
    punchOf("2", { batchKey, nextAttemptAt: inSeconds(-1) }),
    punchOf("3"),
  ];
  const { requests, idsSent } = await run(ops, accepted);
  expect(idsSent).toEqual([["1", "2"], ["3"]]);
  expect(requests[0]?.idempotencyKey).toBe(batchKey);
});

test("of a refused batch, only the punch that is refused by itself is lost", async () => {
  const { stored, errors } = await run(
    ["1", "bad", "3"].map((id) => punchOf(id)),
    (request) => (idsIn(request)?.includes("bad") ? [400, "VALIDATION_FAILED"] : accepted(request)),
  );
  expect([...stored.values()].map(({ status }) => status)).toEqual(["sent", "rejected", "sent"]);
  expect(errors).toHaveLength(2);
});

test("a photo waits for its punch, and is refused with it", async () => {
  const ops = [photoOf("1"), punchOf("1"), photoOf("2"), punchOf("2", { status: "rejected" }), photoOf("pruned")];
  const { stored, requests } = await run(ops, accepted);
  expect(requests.map(({ path }) => path)).toEqual([
    "/me/punches/batch",
    "/me/punches/1/selfie",
    "/me/punches/pruned/selfie",
  ]);
  expect(stored.get("photo of 2")?.lastError).toEqual({ code: "DEPENDENCY_REJECTED", httpStatus: null });
  expect(stored.get("1")?.payload).toEqual({ id: "1", geo: null });
});

test("one that cannot be opened stays stored and holds nothing up", async () => {
  const { stored, idsSent } = await run([punchOf("unreadable"), punchOf("2")], accepted);
  expect(idsSent).toEqual([["2"]]);
  expect(stored.get("unreadable")?.status).toBe("queued");
});

test.each([
  ["an operation that the server never lists", 200, { results: [], serverTime: inSeconds(0) }],
  ["a key that is always refused", 422, "IDEMPOTENCY_KEY_REUSED"],
])("%s is tried twice, then later", async (_, status, body) => {
  const { stored, requests } = await run([punchOf("1")], () => [status, body]);
  expect(requests).toHaveLength(2);
  expect(stored.get("1")).toMatchObject({ status: "queued", attempts: 1, nextAttemptAt: inSeconds(1) });
});

test("a full device sends all the same, and so gets room", async () => {
  const { stored, summary } = await run([punchOf("1"), photoOf("1")], accepted, true);
  expect(summary.sent).toBe(2);
  expect(stored.size).toBe(0);
});

test("waits grow up to five minutes, and a server cannot ask for more than a day", () => {
  expect([0, 1, 8, 9, 50].map((attempts) => backoffDelay(attempts, null, () => 0.5))).toEqual([
    1000, 2000, 256_000, 300_000, 300_000,
  ]);
  expect(backoffDelay(0, null, () => 0)).toBe(800);
  expect(backoffDelay(3, 1e9)).toBe(24 * 60 * 60 * 1000);
});

test("whatever happens, each saved punch arrives once, as the right person's", async () => {
  for (let seed = 1; seed <= 300; seed++) await simulate(seed);
});
