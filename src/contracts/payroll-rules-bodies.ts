import * as v from "valibot";
import { pageQuery, rawText, reasonFields, rule } from "./body";
import { proposalActions, proposalStatuses } from "./payroll-rules";
import { day, id, matching, month, oneOf, record } from "./values";

const ruleKey = matching(/^[a-zA-Z][a-zA-Z.]{0,99}$/, "INVALID_VALUE");

const choices = {
  validFrom: v.optional(v.pipe(day, v.endsWith("-01", "INVALID_DATE"))), // the first of a month
  value: v.optional(v.unknown()),
  presetId: v.optional(rawText(100)),
  targetRowId: v.optional(id),
};
type Choice = keyof typeof choices;

/** Each action needs these and takes no other. */
const needed = ({ action, presetId }: { action?: unknown; presetId?: unknown }): Choice[] | undefined => {
  if (action === "change") return ["validFrom", presetId === undefined ? "value" : "presetId"];
  if (action === "reset") return ["validFrom"];
  if (action === "void") return ["targetRowId"];
};

const proposal = record({ action: oneOf(proposalActions), key: ruleKey, ...choices, ...reasonFields });
type Proposal = v.InferOutput<typeof proposal>;

export const RuleProposalInput = v.pipe(
  proposal,
  ...(Object.keys(choices) as Choice[]).flatMap((field) => [
    rule<Proposal>(field, "REQUIRED", (body) => body[field] !== undefined || !needed(body)?.includes(field)),
    rule<Proposal>(
      field,
      "UNKNOWN_FIELD",
      (body) => body[field] === undefined || needed(body)?.includes(field) !== false,
    ),
  ]),
);
export type RuleProposalInput = v.InferInput<typeof RuleProposalInput>;

export const PayrollRulesQuery = record({ month: v.optional(month) });
export type PayrollRulesQuery = v.InferInput<typeof PayrollRulesQuery>;

export const RuleProposalListQuery = record({
  ...pageQuery,
  status: v.optional(oneOf(proposalStatuses)),
  key: v.optional(ruleKey),
});
export type RuleProposalListQuery = v.InferInput<typeof RuleProposalListQuery>;
