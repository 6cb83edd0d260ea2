import * as v from "valibot";
import {
  code,
  day,
  id,
  instant,
  month,
  nullableDay,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  whole,
} from "./values";

/** What income tax is counted on, under the key `tax.base`: the actual salary unless the company decides otherwise. */
export const taxBases = ["actual", "insured"] as const;
export const proposalActions = ["change", "reset", "void"] as const;
export const proposalStatuses = ["pending", "approved", "rejected", "withdrawn"] as const;

const positive = v.pipe(whole, v.minValue(1));

/** One payroll rule: what the law says, what the company may say and says, and what holds. */
export const RuleState = record({
  key: v.string(),
  layers: v.array(code(["company", "employee"])), // where it may be set
  lockedToLaw: v.boolean(),
  law: v.nullable(record({ value: v.unknown(), validFrom: month, sourceId: v.string() })),
  // How far the company's value may be from the law's.
  bound: v.nullable(
    v.variant("kind", [
      record({ kind: code(["none", "min", "max", "includes"]) }),
      record({ kind: v.literal("one_of"), values: v.array(v.string()) }),
    ]),
  ),
  company: v.nullable(
    record({
      rowId: id,
      value: v.unknown(),
      validFrom: day,
      validTo: nullableDay,
      presetId: nullableText,
      sourceId: nullableText,
      auditId: nullableId,
    }),
  ),
  resolved: v.nullable(record({ value: v.unknown(), layer: code(["law", "company"]) })),
  pendingProposalId: nullableId,
});
export type RuleState = v.InferOutput<typeof RuleState>;

/** The rules that payroll goes by in a month. */
export const PayrollRulesView = record({
  month,
  rulePack: v.nullable(record({ id: v.string(), version: positive, label: v.string() })),
  keys: v.array(RuleState),
});
export type PayrollRulesView = v.InferOutput<typeof PayrollRulesView>;

/** A change of a company's rule, which holds once enough people have approved it. */
export const RuleProposal = record({
  id,
  version: positive,
  action: code(proposalActions),
  key: v.string(),
  value: v.optional(v.unknown()),
  validFrom: nullableDay,
  presetId: nullableText,
  targetRowId: nullableId,
  reasonCode: v.string(),
  reason: nullableText,
  approvalsRequired: whole,
  status: code(proposalStatuses),
  appliedRowId: nullableId, // the rule that came of it
  decidedAt: nullableInstant,
  createdBy: nullableId,
  createdAt: instant,
  updatedAt: instant,
  decisions: v.array(
    record({
      id,
      step: whole,
      decision: code(["approved", "rejected"]),
      reasonCode: nullableText,
      reason: nullableText,
      createdBy: nullableId,
      createdAt: instant,
    }),
  ),
});
export type RuleProposal = v.InferOutput<typeof RuleProposal>;
