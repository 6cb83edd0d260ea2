import type { ErrorCode } from "../../src/contracts/error-catalogue";
import type { Clock } from "./clock";

export type Plan = {
  method: string;
  /** Without `/api/v1`; `*` stands for one segment. */
  path: string;
  status?: number;
  code?: ErrorCode;
  retryAfter?: number;
  delayMs?: number;
  /** The call is handled, and its answer lost. */
  drop?: boolean;
  times?: number;
};

export type Control = { clock: string | null } | { next: Plan };

/** What tests ask of the server besides its ordinary work. */
export function makeControl(clock: Clock) {
  const plans: Plan[] = [];
  return {
    control: (wish: Control) => {
      if ("clock" in wish) clock.set(wish.clock);
      else plans.push({ times: 1, ...wish.next });
    },
    takePlan: (method: string, path: string) => {
      const plan = plans.find((each) => each.method === method && matches(each.path, path));
      if (plan?.times && --plan.times === 0) plans.splice(plans.indexOf(plan), 1);
      return plan;
    },
  };
}

function matches(pattern: string, path: string) {
  const wanted = pattern.split("/");
  const given = path.split("/");
  return wanted.length === given.length && wanted.every((part, at) => part === "*" || part === given[at]);
}
