import { type Context, Hono } from "hono";
import { getCookie } from "hono/cookie";
import { cors } from "hono/cors";
import * as v from "valibot";
import type { Permission } from "../../src/contracts/permissions";
import type { Asker, User } from "./access";
import type { Clock } from "./clock";
import type { AddWord, Plan } from "./control";
import { makeControl } from "./control";
import { checked, Refusal } from "./refusal";
import type { Session, Sessions } from "./sessions";
import { makeTickets } from "./tickets";

type Wiring = {
  clock: Clock;
  sessions: Sessions;
  users: { peek: (id: string) => (User & { status: "active" | "disabled" }) | undefined };
  askerOf: (user: User, session: Session) => Asker;
  /** Inside a test's page there are no cookies: its one session has an empty token. */
  isInPage: boolean;
};

export function makeServer({ clock, sessions, users, askerOf, isInPage }: Wiring) {
  const app = new Hono().basePath("/api/v1");
  const { control, takePlan, word } = makeControl();
  const tickets = makeTickets(clock);

  // The phone app's page has an origin of its own. It sends a token and no cookies, so any origin may ask.
  const exposeHeaders = ["ETag", "Retry-After", "Content-Disposition", "Date", "X-Zarnel-Redacted"];
  app.use(cors({ origin: "*", exposeHeaders }));

  const tokenOf = (context: Context) =>
    context.req.header("Authorization")?.replace(/^Bearer /, "") ?? (isInPage ? "" : getCookie(context, "session"));

  function sessionIn(context: Context) {
    const ticket = context.req.query("ticket");
    if (!ticket) return sessions.get(tokenOf(context) ?? "-");
    const session = tickets.redeem(ticket, pathOf(context.req));
    return [...sessions.values()].find((one) => one === session); // signing out ends its tickets too
  }

  function askerIn(context: Context) {
    const session = sessionIn(context);
    const user = session && users.peek(session.userId);
    if (!session || session.expiresAt <= clock.now() || user?.status !== "active") return null;
    return askerOf(user, session);
  }

  /** One call of the company's server: who may make it, and the contracts of what goes in and out. */
  function route<
    const Call extends `${Method} /${string}`,
    const Answer = void,
    Query = Record<string, string>,
    Body = unknown,
  >(call: Call, { open, needs, query, body, answer, handle }: Definition<Call, Query, Body, Answer>) {
    const [method = "", path = ""] = call.split(" ");
    const isChange = method !== "GET";
    const isKeyed = isChange && method !== "PUT" && !path.startsWith("/auth/");

    app.on(method, path, async (context) => {
      const asker = askerIn(context);
      if (!open) {
        if (!asker) throw new Refusal("UNAUTHENTICATED");
        const { csrfToken } = asker.session;
        if (isChange && csrfToken && context.req.header("X-CSRF-Token") !== csrfToken) throw new Refusal("CSRF_FAILED");
        if (needs && ![needs].flat().some(asker.has)) throw new Refusal("FORBIDDEN");
      }

      const work = async () => {
        const result = await handle({
          params: context.req.param() as Params<Call>,
          query: checked(query, context.req.query()),
          body: body ? checked(body, await sentIn(context).catch(refuseMalformed)) : (undefined as Body),
          ifMatch: Number(/"(\d+)"/.exec(context.req.header("If-Match") ?? "")?.[1] ?? Number.NaN),
          asker: asker as Asker,
          language: languageOf(context.req.raw),
          context,
        });
        if (result instanceof Response) return result;
        if (!answer) return context.body(null, 204);
        const { issues, output } = v.safeParse(answer, result);
        if (issues) throw new Error(`${call}: ${v.getDotPath(issues[0]) ?? ""} ${issues[0].message}`);
        const { version } = result as { version?: number };
        // Handlers may answer whole rows: only what the contract lists leaves the server. A list's contract unwraps it.
        const content = Array.isArray(output) ? { data: output } : output;
        return context.json(content as object, 200, version ? { ETag: `"${version}"` } : {});
      };
      return isKeyed && !open ? once(context, asker?.user.id ?? "", work) : work();
    });
  }

  // A command sent again under its key is answered again, not done again.
  const answered = new Map<string, { content: string; response: Promise<Response> }>();
  async function once(context: Context, who: string, work: () => Promise<Response>) {
    const key = context.req.header("Idempotency-Key");
    if (!key) throw new Refusal("IDEMPOTENCY_KEY_REQUIRED");
    const content = `${context.req.method} ${context.req.path} ${await contentOf(context.req.raw)}`;
    const before = answered.get(who + key);
    if (before && before.content !== content) throw new Refusal("IDEMPOTENCY_KEY_REUSED");
    if (before) return (await before.response).clone();
    const response = work();
    answered.set(who + key, { content, response });
    return response
      .then((done) => done.clone())
      .catch((error) => {
        answered.delete(who + key); // refused: nothing was done, so the key is free
        throw error;
      });
  }

  async function fetch(request: Request): Promise<Response> {
    const plan = takePlan(request.method, pathOf({ path: new URL(request.url).pathname }));
    if (plan?.delayMs) await new Promise((resolve) => setTimeout(resolve, plan.delayMs));
    await plan?.until;
    if (plan?.code) return refused(request, new Refusal(plan.code, undefined, plan.retryAfter), plan.status);
    const response = await app.fetch(request);
    if (plan?.drop && plan.status) return new Response("<h1>The gateway's own page</h1>", { status: plan.status });
    if (plan?.drop) throw new TypeError("The answer was lost");
    return response;
  }

  app.notFound((context) => refused(context.req.raw, new Refusal("NOT_FOUND")));
  app.onError((error, context) => {
    if (error instanceof Refusal) return refused(context.req.raw, error);
    console.error(error);
    return refused(context.req.raw, new Refusal("INTERNAL_ERROR"));
  });
  return { route, fetch, control, word, tokenOf, issueTicket: tickets.issue };
}
/** What an area needs to answer calls: `route` for them, `word` for tests, tickets for links that open without a header. */
export type Door = Pick<ReturnType<typeof makeServer>, "route" | "word" | "issueTicket">;
export type Route = Door["route"];
export type { AddWord, Plan };

type Method = "GET" | "POST" | "PATCH" | "PUT" | "DELETE";
export type Language = "ar" | "en";

type Definition<Call extends string, Query, Body, Answer> = {
  /** Answered without a session. */
  open?: boolean;
  /** The permission that the call asks for, or several, one of which is enough. Their scope is the handler's matter. */
  needs?: Permission | Permission[];
  query?: v.GenericSchema<unknown, Query>;
  body?: v.GenericSchema<unknown, Body>;
  /** Without one the answer is empty. A handler may also give a whole `Response`: a file, a stream. */
  answer?: v.GenericSchema<Answer, unknown>;
  handle: (call: {
    params: Params<Call>;
    query: Query;
    body: Body;
    /** The version that the client last read; not a number when it named none. */
    ifMatch: number;
    asker: Asker;
    language: Language;
    context: Context;
  }) => Kept<NoInfer<Answer>> | Response | Promise<Kept<NoInfer<Answer>> | Response>;
};

/** An answer may hold what the tables hold: nothing changes it on its way out. */
type Kept<Value> = Value extends object ? { readonly [Name in keyof Value]: Kept<Value[Name]> } : Value;

type Params<Call extends string> = Call extends `${string}/:${infer Name}/${infer Rest}`
  ? Record<Name, string> & Params<`/${Rest}`>
  : Call extends `${string}/:${infer Name}`
    ? Record<Name, string>
    : unknown;

function refuseMalformed(): never {
  throw new Refusal("MALFORMED_REQUEST");
}

/** As the calls are named: without `/api/v1`. */
const pathOf = ({ path }: { path: string }) => path.replace("/api/v1", "");

const isForm = (request: Request) => request.headers.get("Content-Type")?.startsWith("multipart/");
const sentIn = ({ req }: Context): Promise<unknown> => (isForm(req.raw) ? req.parseBody() : req.json());

/** What tells two commands apart. The parts of a form are marked anew at each sending, so its files count by name and size. */
async function contentOf(request: Request) {
  const copy = request.clone();
  if (!isForm(request)) return copy.text();
  const parts = Array.from(await copy.formData(), ([name, part]) =>
    typeof part === "string" ? [name, part] : [name, part.name, part.size],
  );
  return JSON.stringify(parts);
}

const languageOf = (request: Request): Language =>
  request.headers.get("Accept-Language")?.startsWith("en") ? "en" : "ar";

function refused(request: Request, refusal: Refusal, status = refusal.status) {
  const language = languageOf(request);
  const requestId = crypto.randomUUID().slice(0, 8);
  const body = { code: refusal.code, message: refusal.text(language), details: refusal.fields(language), requestId };
  const headers = new Headers({ "Access-Control-Allow-Origin": "*" });
  if (refusal.retryAfter) headers.set("Retry-After", String(refusal.retryAfter));
  return Response.json(body, { status, headers });
}
