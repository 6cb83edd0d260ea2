import * as v from "valibot";
import { listFrom, trimmed } from "./body";
import { isPermission } from "./permissions";
import { plainResolvers } from "./step-resolver";
import { record, wrong } from "./values";

export const permissionName = v.pipe(v.string(wrong("INVALID_VALUE")), v.check(isPermission, "INVALID_VALUE"));

export const StepResolverInput = v.variant(
  "kind",
  [
    ...plainResolvers,
    record({
      kind: v.literal("permission_holders"),
      permissions: listFrom(1, Number.POSITIVE_INFINITY, permissionName),
    }),
    record({ kind: v.literal("request_party"), role: trimmed(40) }),
  ],
  wrong("INVALID_VALUE"),
);
export type StepResolverInput = v.InferInput<typeof StepResolverInput>;
