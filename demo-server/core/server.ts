import { type Context, Hono } from "hono";
import { getCookie, setCookie } from "hono/cookie";
import * as v from "valibot";
import type { Permission } from "../../src/contracts/permissions";
import type { Clock } from "./clock";
import { makeControl, type Plan } from "./control";
import { type Email, type Person, people } from "./people";
import { Refusal } from "./refusal";

export type ServerOptions = {
  password?: string;
  /** Who is signed in, by token. */
  sessions?: Map<string, Email>;
  /** Who is signed in at first inside a test's page, if anyone. No cookies there: its one session has an empty token. */
  as?: Email | null;
};

export function makeServer(clock: Clock, { password = crypto.randomUUID(), sessions = new Map(), as }: ServerOptions) {
  const app = new Hono().basePath("/api/v1");
  if (as) sessions.set("", as);
  const answered = new Map<string, Response>();
  const { control, takePlan } = makeControl(clock);

  /** One call of the company's server: who may make it, and the contracts of what goes in and out. */
  function route<
    const Call extends `${"GET" | "POST" | "PATCH" | "PUT" | "DELETE"} /${string}`,
    Answer extends v.GenericSchema,
    Query extends v.GenericSchema = v.UnknownSchema,
    Body extends v.GenericSchema = v.UnknownSchema,
  >(call: Call, { open, needs, query, body, answer, handle }: Definition<Call, Query, Body, Answer>) {
    const [method = "", path = ""] = call.split(" ");
    app.on(method, path, async (context) => {
      const email = sessions.get(getCookie(context, "session") ?? "");
      const person: Person | undefined = email && people[email];
      if (!person && !open) throw new Refusal("UNAUTHENTICATED");
      if (needs && !person?.permissions.includes(needs)) throw new Refusal("FORBIDDEN");

      const result = handle({
        params: context.req.param() as Params<Call>,
        query: query && checked(query, context.req.query()),
        body: body && checked(body, await context.req.json().catch(refuseMalformed)),
        ifMatch: Number(/"(\d+)"/.exec(context.req.header("If-Match") ?? "")?.[1] ?? Number.NaN),
        person: person as Person,
        context,
      }) as { version?: number };
      const [issue] = v.safeParse(answer, result).issues ?? [];
      if (issue) throw new Error(`${call} breaks its contract: ${v.getDotPath(issue)} ${issue.message}`);
      if (result.version) context.header("ETag", `"${result.version}"`);
      return context.json(result);
    });
  }

  async function fetch(request: Request): Promise<Response> {
    const plan = takePlan(request.method, new URL(request.url).pathname.replace("/api/v1", ""));
    if (plan?.delayMs) await new Promise((resolve) => setTimeout(resolve, plan.delayMs));
    if (plan?.code) return refused(request, new Refusal(plan.code), plan);

    const key = request.headers.get("Idempotency-Key");
    const response = (key && answered.get(key)) || (await app.fetch(request));
    if (key && response.ok) answered.set(key, response.clone());
    if (plan?.drop) throw new TypeError("The answer was lost");
    return response.clone();
  }

  app.notFound((context) => refused(context.req.raw, new Refusal("NOT_FOUND")));
  app.onError((error, context) => {
    if (error instanceof Refusal) return refused(context.req.raw, error);
    console.error(error);
    return refused(context.req.raw, new Refusal("INTERNAL_ERROR"));
  });

  function signIn(context: Context, login: string, typed: string) {
    if (!(login in people) || typed !== password) throw new Refusal("INVALID_CREDENTIALS");
    const token = as === undefined ? crypto.randomUUID() : "";
    sessions.set(token, login as Email);
    setCookie(context, "session", token, { httpOnly: true, sameSite: "Strict", path: "/" });
  }

  return { route, fetch, control, signIn };
}
export type Route = ReturnType<typeof makeServer>["route"];

type Definition<Call extends string, Query, Body, Answer> = {
  /** Answered without a session. */
  open?: boolean;
  needs?: Permission;
  query?: Query;
  body?: Body;
  answer: Answer;
  handle: (call: {
    params: Params<Call>;
    query: v.InferOutput<Query & v.GenericSchema>;
    body: v.InferOutput<Body & v.GenericSchema>;
    /** The version that the client last read; not a number when it named none. */
    ifMatch: number;
    person: Person;
    context: Context;
  }) => v.InferInput<NoInfer<Answer> & v.GenericSchema>;
};

type Params<Call extends string> = Call extends `${string}/:${infer Name}/${infer Rest}`
  ? Record<Name, string> & Params<`/${Rest}`>
  : Call extends `${string}/:${infer Name}`
    ? Record<Name, string>
    : unknown;

function checked<Schema extends v.GenericSchema>(schema: Schema, value: unknown): v.InferOutput<Schema> {
  const { success, output, issues } = v.safeParse(schema, value);
  if (success) return output;
  const wrong = issues.map((issue) => ({ field: v.getDotPath(issue) ?? "", issue: issue.message }));
  throw new Refusal("VALIDATION_FAILED", wrong);
}

function refuseMalformed(): never {
  throw new Refusal("MALFORMED_REQUEST");
}

function refused(request: Request, refusal: Refusal, { status, retryAfter }: Partial<Plan> = {}) {
  const language = request.headers.get("Accept-Language") === "en" ? "en" : "ar";
  const requestId = crypto.randomUUID().slice(0, 8);
  const body = { code: refusal.code, message: refusal.text(language), details: refusal.fields(language), requestId };
  const headers = retryAfter ? { "Retry-After": String(retryAfter) } : undefined;
  return Response.json(body, { status: status ?? refusal.status, headers });
}
