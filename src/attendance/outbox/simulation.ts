/*
 * Drives the send engine through a seeded random run, with stores, pages and a server that live in
 * memory, and then checks where each punch went that was shown as saved. Store steps and requests
 * park in `waiting`; a turn lets one of them go on or makes an event happen, and then everything
 * runs until it is parked again. Pages share the stores, the locks and the cookie, but each has
 * its own copy of the session, which may be outdated. A calm phase comes last, in which what waits
 * has to drain before the punches are compared with what the server took.
 */
import { type EngineStore, sendWaiting, type Transport, type TransportRequest } from "./engine";
import { newOp, type OpStatus, type OutboxOp } from "./outbox";

type Random = () => number;
type User = "amal" | "basel";
type Session = { user: User; csrf: number; owesSecondFactor: boolean };
/** What one page knows. It may have been overtaken. */
type Page = { session: Session | null };

/**
 * Code that waits for it hangs for good, and not even its `finally` blocks run, just as when a
 * real page is gone.
 */
const never = new Promise<never>(() => {});
const minute = 60_000;

/**
 * One device with several pages, two people who share it, a line that loses what it carries, and a server with moods.
 * Everything that can wait does, and what goes on next is drawn by lot. It fails when a punch that was shown as saved
 * does not arrive once, as the right person's.
 */
export async function simulate(seed: number, steps = 250) {
  // The engine and the server draw from this generator too, so one draw more or less changes what
  // a seed plays from there on.
  const random = randomFrom(seed);
  const chance = (share: number) => random() < share;
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;

  let time = Date.parse("2026-03-01T06:00:00Z");
  let isDiskFull = false;
  let isCalm = false; // towards the end
  const clock = { now: () => time, elapsed: () => 0 };

  // Each page goes on at a time of its own. One that is closed never does.
  let pages: Page[] = [];
  let waiting: { page: Page; goOn: () => void }[] = [];
  const pause = (page: Page) =>
    pages.includes(page) ? new Promise<void>((goOn) => waiting.push({ page, goOn })) : never;
  /** A page can be closed before it is done, and after it, before anybody knows. */
  async function step<Result>(page: Page, work: () => Result) {
    await pause(page);
    const result = work();
    await pause(page);
    return result;
  }

  const stored: Record<User, Map<string, OutboxOp>> = { amal: new Map(), basel: new Map() };
  const locks = new Map<User, Page>();
  const saved = new Map<string, User>(); // what somebody was told
  const server = makeServer(random, () => isCalm);
  let cookie: Session | null = null;

  // Throws before anything is stored, so on a full device the write fails and changes nothing.
  const write = (work: () => void) => () => {
    if (isDiskFull) throw new Error("The device is full");
    work();
  };
  const storeOf = (user: User, page: Page): EngineStore<OutboxOp> => {
    const ops = stored[user];
    const put = (changed: OutboxOp[]) => {
      for (const op of changed) ops.set(op.id, op);
    };
    return {
      waiting: () => step(page, () => [...ops.values()].filter(({ status }) => status !== "sent")),
      open: (rows) => step(page, () => rows),
      save: (changed) =>
        step(
          page,
          write(() => put(changed)),
        ),
      // Not wrapped in `write`: deleting works on a full device too.
      remove: (ids) =>
        step(page, () => {
          for (const id of ids) ops.delete(id);
        }),
      move: (from, status) =>
        step(
          page,
          write(() => put(moved([...ops.values()], from, status))),
        ),
      readBlob: async () => null,
      learnTime: async () => null,
      logError: async () => {},
    };
  };

  async function punch(user: User, page: Page) {
    const op = newOp("punch", { id: `${seed}-${saved.size}-${Math.floor(random() * 1e9)}` }, { now: "" });
    const withPhoto = chance(0.2);
    // The 0 makes an empty store give 1, where `Math.max()` alone would be -Infinity. After a
    // punch with 1 and its photo with 2, the next gets 3.
    op.seq = 1 + Math.max(0, ...[...stored[user].values()].map(({ seq }) => seq));
    await step(
      page,
      write(() => stored[user].set(op.id, op)),
    );
    // Noted only when the write and the pause after it are through. If the page is closed in
    // between, the punch may be stored, but nobody was told and it is not checked.
    saved.set(op.id, user);
    const photo = newOp("punchSelfie", { punchId: op.id }, { id: `photo-${op.id}`, dependsOn: op.id, now: "" });
    if (withPhoto)
      await step(
        page,
        write(() => stored[user].set(photo.id, { ...photo, seq: op.seq + 1 })),
      );
  }

  async function send(user: User, page: Page, isOpening = false) {
    const store = storeOf(user, page);
    // What an earlier page left as `sending` is queued again, and what waited for a sign-in only
    // if this page's session is that user's. The lock is not looked at yet, so another page may be
    // sending these very operations.
    if (isOpening) {
      await store.move(["sending"], "queued");
      if (page.session?.user === user) await store.move(["paused_auth"], "queued");
    }
    // Nothing is awaited between this check and the `set` below, so two pages cannot both take the
    // lock.
    if (page.session?.user !== user || locks.has(user)) return;
    locks.set(user, page);
    try {
      // Functions and not values, because the page's session can change while the engine is at
      // work.
      const isOwner = () => page.session?.user === user;
      const owesSecondFactor = () => Boolean(page.session?.owesSecondFactor);
      const summary = await sendWaiting(store, transportOf(page), { clock, random, isOwner, owesSecondFactor });
      if (summary.sessionInDoubt) readSession(page);
    } finally {
      locks.delete(user);
    }
  }

  const transportOf =
    (page: Page): Transport =>
    async (request) => {
      // If somebody signs in during the pause below, the new cookie meets the old `csrf` and the
      // server answers `CSRF_FAILED`. Without that, one person's punch would be taken as the
      // other's.
      const csrf = page.session?.csrf; // the cookie goes with the request when it leaves, which may be later
      await pause(page);
      const isLost = !isCalm && chance(0.3);
      // Of the 30 % that are lost, half never reach the server. The other half are handled there
      // and only the answer is lost, so the same punch is sent again and must not count twice.
      const answer = isLost && chance(0.5) ? null : server.answer(request, cookie, csrf);
      await pause(page);
      if (isLost || !answer) throw new Error("No answer");
      if (answer.body.code === "UNAUTHENTICATED") page.session = null;
      return { retryAfter: null, date: null, ...answer };
    };

  const run = (work: Promise<unknown>) => void work.catch(() => {}); // a page says so and goes on
  const open = (user: User) => {
    const page: Page = { session: cookie && { ...cookie } };
    pages.push(page);
    run(send(user, page, true));
  };
  const close = (page: Page) => {
    pages = pages.filter((each) => each !== page);
    waiting = waiting.filter((each) => each.page !== page);
    // The closed page never reaches the `finally` in `send`, so its lock is released here.
    // Otherwise nobody could send for that user again.
    for (const [user, holder] of locks) if (holder === page) locks.delete(user);
  };
  const readSession = (page: Page) => {
    page.session = cookie && { ...cookie };
  };
  const endSession = () => {
    // Half the time the session ends. Otherwise it goes on with another `csrf`, and pages that
    // hold the old one are turned away until they read the session again.
    cookie = chance(0.5) ? null : cookie && { ...cookie, csrf: random(), owesSecondFactor: false };
  };
  const passTime = (length: number) => {
    time += length;
  };
  const fillDisk = () => {
    isDiskFull = !isDiskFull;
  };
  const signIn = (user: User) => {
    cookie = { user, csrf: random(), owesSecondFactor: chance(0.2) };
  };

  const onAPage = (happen: (page: Page) => void) => () => {
    if (pages.length > 0) happen(pick(pages));
  };
  const events: [share: number, happen: () => void][] = [
    [6, onAPage((page) => run(punch(pick(["amal", "basel"]), page)))],
    [6, onAPage((page) => run(send(pick(["amal", "basel"]), page)))],
    [3, () => open(cookie?.user ?? "amal")],
    [2, onAPage(close)],
    [2, () => signIn(pick(["amal", "basel"]))],
    [1, () => endSession()],
    [2, onAPage((page) => readSession(page))],
    [4, () => passTime(random() * 10 * minute)],
    [1, () => passTime((random() - 0.5) * 1e11)], // somebody sets the clock
    [1, () => fillDisk()],
  ];
  // Each event is in here as often as its share says, so an even draw favours the frequent ones.
  // The shares add up to 28: a punch comes up in 6 of 28 draws, a full disk in 1.
  const lots = events.flatMap(([share, happen]) => Array<() => void>(share).fill(happen));

  const turn = async (share: number) => {
    // With a share of 1 the chance is certain, since `random()` stays below 1: every calm turn
    // lets one of the waiting go on.
    if (waiting.length > 0 && chance(share)) waiting.splice(Math.floor(random() * waiting.length), 1)[0]?.goOn();
    else if (!isCalm) pick(lots)();
    // Lets the pending promise callbacks run out before the next draw, so that the order depends
    // on the seed and not on timing.
    await settled();
  };

  for (let count = 0; count < steps; count++) await turn(0.7);

  // In the end the line holds, the device has room, and each signs in once more.
  isCalm = true;
  isDiskFull = false;
  // `close` puts a new array into `pages`, so this loop goes on over the old one and skips none.
  for (const page of pages) close(page);
  for (const user of ["amal", "basel"] as const) {
    signIn(user);
    if (cookie) (cookie as Session).owesSecondFactor = false;
    for (let visit = 0; visit < 3; visit++) {
      open(user);
      for (let count = 0; waiting.length > 0; count++) {
        if (count > 20_000) throw new Error(`Seed ${seed}: a page sends without an end`);
        await turn(1);
      }
      // A wait such as the server's `retryAfter: 120` is long over by the next visit.
      time += 24 * 60 * minute;
    }
  }

  for (const [id, user] of saved) {
    const arrived = server.punches.filter((punch) => punch.id === id);
    // A refused punch may be missing, but it too must not arrive twice or as somebody else's.
    const isRefused = server.refused.has(id);
    const status = stored[user].get(id)?.status;
    const problem =
      (arrived.some((punch) => punch.user !== user) && "arrived as somebody else's") ||
      (arrived.length > 1 && "arrived twice") ||
      (arrived.length === 0 && !isRefused && `never arrived and is ${status ?? "gone"}`);
    if (problem) throw new Error(`Seed ${seed}: a punch of ${user} ${problem}`);
  }
  return saved.size;
}

const moved = (ops: OutboxOp[], from: OpStatus[], status: OpStatus) =>
  ops.filter((op) => from.includes(op.status)).map((op) => ({ ...op, status }));

type Answer = { status: number; retryAfter?: number; body: Record<string, unknown> };

/** Keeps each punch once per person, and each answer under its key. */
function makeServer(random: Random, isCalm: () => boolean) {
  const punches: { id: string; user: User }[] = [];
  const refused = new Set<string>();
  const answers = new Map<string, { request: string; answer: Answer }>();
  const moods: Answer[] = [
    { status: 429, retryAfter: 120, body: { code: "TOO_MANY_REQUESTS" } },
    { status: 503, body: {} },
    { status: 404, body: {} }, // of a gateway
    { status: 409, body: { code: "IDEMPOTENCY_IN_PROGRESS" } },
    { status: 422, body: { code: "IDEMPOTENCY_KEY_REUSED" } },
    { status: 403, body: { code: "TENANT_SUSPENDED" } },
    { status: 401, body: { code: "USER_DISABLED" } },
    { status: 200, body: { results: "?" } },
  ];
  // Punch ids end in a random number, so about one in ten is bad.
  const isBad = (id: unknown) => String(id).endsWith("7");
  const fail = (status: number, code: string): Answer => ({ status, body: { code } });

  function process(request: TransportRequest, { user, owesSecondFactor }: Session): Answer {
    if (owesSecondFactor) return fail(403, "FORBIDDEN");
    if (request.form) return { status: 200, body: {} };
    const { punches: batch } = request.body as { punches: { id: string }[] };
    const bad = batch.filter(({ id }) => isBad(id));
    // One bad id fails the whole batch, but only a batch of one counts as a refusal. With ids
    // ending in 1 and 7 together, neither is kept or noted; the first arrives only when it is sent
    // without the second.
    if (batch.length === 1 && bad.length > 0) refused.add(String(bad[0]?.id));
    if (bad.length > 0) return fail(400, "VALIDATION_FAILED");
    const results = batch.flatMap(({ id }) => {
      // The answer is still a 200, but this punch is neither kept nor named in it, so the sender
      // has to notice the gap.
      if (!isCalm() && random() < 0.1) return []; // forgotten
      // The same id from the other person counts as new and is kept again, which lets the final
      // check find it.
      const isKnown = punches.some((punch) => punch.id === id && punch.user === user);
      if (!isKnown) punches.push({ id, user });
      return { id, status: isKnown ? "duplicate" : "accepted" };
    });
    return { status: 200, body: { results, serverTime: "2026-03-01T06:00:00Z" } };
  }

  function answer(request: TransportRequest, session: Session | null, csrf: number | undefined): Answer {
    if (!session) return fail(401, "UNAUTHENTICATED");
    if (session.csrf !== csrf) return fail(403, "CSRF_FAILED");
    if (!isCalm() && random() < 0.15) return moods[Math.floor(random() * moods.length)] as Answer;
    const key = `${session.user} ${request.idempotencyKey}`;
    const text = JSON.stringify(request.body ?? null);
    const known = answers.get(key);
    // A repeat with the same body gets the first answer and is not processed again; another body
    // under that key is an error.
    if (known) return known.request === text ? known.answer : fail(422, "IDEMPOTENCY_KEY_REUSED");
    const given = process(request, session);
    // Failures are not kept, so the same request can succeed later under its old key.
    if (given.status < 300) answers.set(key, { request: text, answer: given });
    return given;
  }
  return { punches, refused, answer };
}

/** All that can go on without waiting has gone on. */
const settled = () => new Promise<void>((resolve) => setImmediate(resolve));

/** The same lots for the same seed. */
function randomFrom(seed: number): Random {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    // `>>> 0` makes the number unsigned, and dividing by 2^32 keeps it from 0 to just below 1. At
    // exactly 1, `pick` would reach past the end of its list.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}
