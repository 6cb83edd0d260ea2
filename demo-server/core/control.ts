import type { ErrorCode } from "../../src/contracts/error-catalogue";

export type Plan = {
  method: string;
  /** Without `/api/v1`; `*` stands for one segment. */
  path: string;
  status?: number;
  code?: ErrorCode;
  retryAfter?: number;
  delayMs?: number;
  /** In a test's page: the call waits for this. */
  until?: Promise<unknown>;
  /** The call is handled, and its answer lost; with a `status`, a gateway's own page comes in its place. */
  drop?: boolean;
  times?: number;
};

/** What tests ask of the server besides its ordinary work: one word and its value, `{ clock: "2026-03-01T07:30:00Z" }`. */
export function makeControl() {
  const plans: Plan[] = [];
  const words: Record<string, (value: never) => unknown> = {
    next: (plan: Plan) => void plans.push({ times: 1, ...plan }),
  };
  return {
    /** Areas add their own words where a state has no other way in. */
    word: <Value>(name: string, act: (value: Value) => unknown) => {
      words[name] = act;
    },
    control: (wish: Record<string, unknown>) => {
      const [[name = "", value] = []] = Object.entries(wish);
      const act = words[name];
      if (!act) throw new Error(`The control door knows ${Object.keys(words).join(", ")}`);
      return act(value as never);
    },
    takePlan: (method: string, path: string) => {
      const plan = plans.find((each) => each.method === method && matches(each.path, path));
      if (plan?.times && --plan.times === 0) plans.splice(plans.indexOf(plan), 1);
      return plan;
    },
  };
}
export type AddWord = ReturnType<typeof makeControl>["word"];

/** `*` stands for one segment. */
export function matches(pattern: string, path: string) {
  const wanted = pattern.split("/");
  const given = path.split("/");
  return wanted.length === given.length && wanted.every((part, at) => part === "*" || part === given[at]);
}
