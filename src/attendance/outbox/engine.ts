import * as v from "valibot";
import { clockSource } from "../../client/phone/clock-source";
import {
  OutboxBatchResult,
  type OutboxOpKind,
  outboxOpBody,
  outboxOpPath,
  outboxOps,
} from "../../contracts/outbox-ops";
import { newOpId, type OpStatus, type OutboxOp, type OutboxRow } from "./outbox";

export type TransportRequest = {
  method: "GET" | "POST" | "PUT";
  path: string;
  body?: unknown;
  form?: FormData;
  idempotencyKey: string | null;
};
/** `retryAfter` in seconds. */
export type TransportResponse = { status: number; body?: unknown; retryAfter: number | null; date: string | null };
/** Fails when no answer comes. */
export type Transport = (request: TransportRequest) => Promise<TransportResponse>;

type ReadBlob = (id: string) => Promise<Uint8Array | null>;
/** What the engine needs of the device's store. Each step is done whole or not at all. */
export type EngineStore<Row extends OutboxRow> = {
  /** All that have not arrived, in order. */
  waiting(): Promise<Row[]>;
  /** Without those that cannot be opened. */
  open(rows: Row[]): Promise<OutboxOp[]>;
  save(ops: OutboxOp[]): Promise<void>;
  remove(ids: string[]): Promise<void>;
  move(from: OpStatus[], to: OpStatus): Promise<void>;
  readBlob: ReadBlob;
  learnTime(serverTime: string, before: number, after: number): Promise<unknown>;
  logError(code: string, at: string): Promise<void>;
};

type Options = {
  clock?: { now(): number; elapsed(): number };
  random?: () => number;
  /** Whether a request that starts now goes out as the person whose operations these are. */
  isOwner?: () => boolean;
  /** Until the second factor is confirmed, the server refuses what it will take afterwards. */
  owesSecondFactor?: () => boolean;
};

const nothingSent = {
  sent: 0,
  rejected: 0,
  pausedAuth: false,
  userDisabled: false,
  stationRevoked: false,
  /** The session is not what this page takes it for. */
  sessionInDoubt: false,
};
export type SendSummary = typeof nothingSent;

const longestWait = 24 * 60 * 60 * 1000;
const mostRounds = 1000;

/** Sends what waits. Only one run at a time may work on a store: see `withSendLock`. */
export async function sendWaiting<Row extends OutboxRow>(
  store: EngineStore<Row>,
  transport: Transport,
  { clock = clockSource, random = Math.random, isOwner = () => true, owesSecondFactor = () => false }: Options = {},
): Promise<SendSummary> {
  const summary = { ...nothingSent };
  const stuck = new Set<string>(); // cannot be opened or asked for: they stay stored, and hold nothing up
  const resent = new Set<string>();

  for (let round = 0; round < mostRounds && isOwner(); round++) {
    const { group, orphans } = pickGroup(await store.waiting(), clock.now(), stuck);
    const picked = orphans.length > 0 ? orphans : group;
    if (picked.length === 0) break;
    const ops = await store.open(picked);
    if (ops.length < picked.length) {
      for (const { id } of picked) if (!ops.some((op) => op.id === id)) stuck.add(id);
    } else if (orphans.length > 0) {
      await refuse(ops, "DEPENDENCY_REJECTED", null);
    } else if (!(await sendGroup(ops))) break;
  }
  return summary;

  /** False ends the run. */
  async function sendGroup(picked: OutboxOp[]): Promise<boolean> {
    const [first] = picked as [OutboxOp];
    const { kind } = first;
    const isBatch = outboxOps[kind].batch > 1;
    const batchKey = first.batchKey ?? (isBatch ? newOpId(clock.now()) : first.id);
    const ops = picked.map((op) => ({ ...op, status: "sending" as const, batchKey }));
    const request = await buildRequest(kind, ops, batchKey, store.readBlob).catch(() => null);
    if (!request) {
      for (const { id } of ops) stuck.add(id);
      return true;
    }
    await store.save(ops).catch(() => {});
    if (!isOwner()) {
      await store.move(["sending"], "queued");
      return false;
    }
    const isSecondFactorOwed = owesSecondFactor(); // it may be confirmed before the answer arrives
    const before = clock.elapsed();
    // From the check above to here nothing waits, so nobody else has signed in.
    const answer = await transport(request).catch(() => null);
    if (!answer) return reschedule(ops, null);

    const { status, retryAfter } = answer;
    const isDone = status >= 200 && status < 300;
    const body = Object(answer.body) as { code?: unknown; serverTime?: unknown; duplicate?: unknown };
    const time = isDone && typeof body.serverTime === "string" ? body.serverTime : answer.date;
    if (time) await store.learnTime(time, before, clock.elapsed()).catch(() => {});
    const code = typeof body.code === "string" ? body.code : "";

    if (isDone && isBatch) return applyBatchResult(ops, body);
    if (isDone) {
      const serverStatus = body.duplicate === true ? "duplicate" : "accepted";
      await settle(ops.map((op) => arrived(op, { serverStatus, at: isoNow() })));
      return true;
    }
    // An error without the company's own code comes from something on the way, and says nothing of the punch.
    if (!code) return reschedule(ops, retryAfter);
    if (status === 401) {
      if (code === "STATION_REVOKED") summary.stationRevoked = true;
      else {
        summary.pausedAuth = true;
        summary.userDisabled = code === "USER_DISABLED";
        await store.move(["queued", "sending"], "paused_auth");
      }
      return false;
    }
    if (status === 426 || status === 429 || status >= 500 || code === "IDEMPOTENCY_IN_PROGRESS")
      return reschedule(ops, retryAfter);
    const isRefusedForNow = code === "FORBIDDEN" || code === "MFA_REQUIRED";
    if (code === "CSRF_FAILED" || code === "TENANT_SUSPENDED" || (isRefusedForNow && isSecondFactorOwed)) {
      summary.sessionInDoubt = true;
      return reschedule(ops, retryAfter);
    }
    if (code === "IDEMPOTENCY_KEY_REUSED") {
      await log(code);
      const fresh = newOpId(clock.now());
      await sendAgain(ops.map((op) => ({ ...op, batchKey: fresh })));
      return true;
    }
    if (status === 400) await log(code);
    // One bad operation must not take the others with it: each has to be refused by itself.
    if (ops.length > 1) await settle(ops.map((op) => ({ ...op, status: "queued", batchKey: newOpId(clock.now()) })));
    else await refuse(ops, code, status);
    return true;
  }

  async function applyBatchResult(ops: OutboxOp[], body: unknown) {
    const { success, output } = v.safeParse(OutboxBatchResult, body);
    if (!success) {
      await log("UNEXPECTED_RESPONSE");
      return reschedule(ops, null);
    }
    const results = new Map(output.results.map((result) => [result.id, result]));
    const unlisted: OutboxOp[] = [];
    const settled: OutboxOp[] = [];
    for (const op of ops) {
      const result = results.get(op.id);
      if (!result) unlisted.push({ ...op, batchKey: null });
      else if (result.status === "rejected") settled.push(rejected(op, result.code, 200));
      else settled.push(arrived(op, { serverStatus: result.status, at: output.serverTime }));
    }
    await settle(settled);
    await sendAgain(unlisted);
    return true;
  }

  /** At once the first time in this run, later the next: else the server would be asked without an end. */
  async function sendAgain(ops: OutboxOp[]) {
    await settle(
      ops.map((op) => {
        if (resent.has(op.id)) return postponed(op, null);
        resent.add(op.id);
        return { ...op, status: "queued" };
      }),
    );
  }

  async function reschedule(ops: OutboxOp[], retryAfter: number | null) {
    await settle(ops.map((op) => postponed(op, retryAfter)));
    return false;
  }

  function postponed(op: OutboxOp, retryAfter: number | null): OutboxOp {
    const nextAttemptAt = new Date(clock.now() + backoffDelay(op.attempts, retryAfter, random)).toISOString();
    return { ...op, status: "queued", attempts: op.attempts + 1, nextAttemptAt };
  }

  async function refuse(ops: OutboxOp[], code: string, httpStatus: number | null) {
    await settle(ops.map((op) => rejected(op, code, httpStatus)));
  }

  async function settle(ops: OutboxOp[]) {
    if (ops.length === 0) return;
    const sent = ops.filter(({ status }) => status === "sent");
    try {
      await store.save(ops);
    } catch {
      // A full device takes deletions alone. What has arrived may go, and makes room for the others.
      await store.remove(sent.map(({ id }) => id));
      await store.save(ops.filter((op) => !sent.includes(op)));
    }
    summary.sent += sent.length;
    summary.rejected += ops.filter(({ status }) => status === "rejected").length;
  }

  function isoNow() {
    return new Date(clock.now()).toISOString();
  }

  async function log(code: string) {
    await store.logError(code, isoNow()).catch(() => {});
  }
}

const kinds = Object.keys(outboxOps) as OutboxOpKind[];

/** What goes into the next request, and what can never go because the operation it belongs to was refused. */
export function pickGroup<Row extends OutboxRow>(waiting: Row[], now: number, stuck = new Set<string>()) {
  const statuses = new Map(waiting.map(({ id, status }) => [id, status]));
  // What is still `sending` was left by a page that closed.
  const queued = waiting.filter(({ id, status }) => !stuck.has(id) && (status === "queued" || status === "sending"));
  const isDue = ({ nextAttemptAt }: Row) => {
    const wait = nextAttemptAt ? Date.parse(nextAttemptAt) - now : 0;
    return wait <= 0 || wait > longestWait; // then the clock was wrong when it was set
  };
  const orphans: Row[] = [];
  const retried = queued.find((row) => row.batchKey && isDue(row));
  if (retried) return { group: queued.filter(({ batchKey }) => batchKey === retried.batchKey), orphans };

  for (const kind of kinds) {
    const group: Row[] = [];
    for (const row of queued) {
      if (row.kind !== kind || row.batchKey || !isDue(row)) continue;
      const parent = row.dependsOn && statuses.get(row.dependsOn); // none once it has arrived
      if (!parent) group.push(row);
      else if (parent === "rejected") orphans.push(row);
    }
    if (group.length > 0) return { group: group.slice(0, outboxOps[kind].batch), orphans };
  }
  return { group: [], orphans };
}

async function buildRequest(kind: OutboxOpKind, ops: OutboxOp[], key: string, readBlob: ReadBlob) {
  const { method, path, batch, batchField = "items", multipart, station } = outboxOps[kind];
  const request: TransportRequest = { method, path, idempotencyKey: station ? null : key };
  if (batch > 1) return { ...request, body: { [batchField]: ops.map(({ payload }) => payload) } };
  const { id, payload } = ops[0] as OutboxOp;
  request.path = outboxOpPath(kind, payload ?? {});
  if (!multipart) return { ...request, body: outboxOpBody(kind, payload ?? {}) };
  const form = new FormData();
  const bytes = (await readBlob(id)) ?? new Uint8Array();
  form.append("file", new Blob([bytes as BlobPart], { type: "image/jpeg" }), "selfie.jpg");
  return { ...request, form };
}

/** Two phones that lost the same line do not come back in the same moment. */
export function backoffDelay(attempts: number, retryAfter: number | null, random = Math.random) {
  if (retryAfter !== null) return Math.min(retryAfter * 1000, longestWait);
  return Math.round(Math.min(300_000, 2 ** attempts * 1000) * (0.8 + 0.4 * random()));
}

/** What has arrived is kept for the list of a few days, without what nobody needs any more. */
function arrived(op: OutboxOp, result: OutboxOp["result"]): OutboxOp {
  const { kind, payload } = op;
  const left = kind === "punch" ? { ...payload, geo: null } : payload;
  return { ...op, status: "sent", result, payload: kind === "punchSelfie" || kind === "kioskPin" ? null : left };
}

const rejected = (op: OutboxOp, code: string, httpStatus: number | null): OutboxOp => ({
  ...op,
  status: httpStatus === 412 ? "conflict" : "rejected",
  lastError: { code, httpStatus },
});
