import { expect, test } from "vitest";
import { failures } from "./failures";
import { RuleProposalInput } from "./payroll-rules-bodies";

const id = "00000000-0000-0000-0000-000000000000";
const validFrom = "2026-04-01";

test.each([
  [{ action: "change", validFrom, value: null }, []],
  [{ action: "change", validFrom, presetId: "p" }, []],
  [{ action: "change" }, ["validFrom REQUIRED", "value REQUIRED"]],
  [{ action: "change", validFrom, value: 1, presetId: "p" }, ["value UNKNOWN_FIELD"]],
  [{ action: "change", validFrom: "2026-04-15", value: 1 }, ["validFrom INVALID_DATE"]],
  [{ action: "change", validFrom: "2026-13-01", value: 1 }, ["validFrom INVALID_DATE"]],
  [{ action: "reset", validFrom }, []],
  [{ action: "reset", value: 1 }, ["validFrom REQUIRED", "value UNKNOWN_FIELD"]],
  [{ action: "void", targetRowId: id }, []],
  [{ action: "void", validFrom }, ["validFrom UNKNOWN_FIELD", "targetRowId REQUIRED"]],
  [{ action: "undo", value: 1 }, ["action INVALID_VALUE"]],
  [{ key: "1tax", action: "reset", validFrom }, ["key INVALID_VALUE"]],
  [{ key: "tax_base", action: "reset", validFrom }, ["key INVALID_VALUE"]],
])("%#: a proposal takes what its action needs and nothing else", (body, expected) => {
  expect(failures(RuleProposalInput, { key: "tax.base", ...body })).toEqual(expected);
});
