import { expect, test } from "vitest";
import { judgeApproveNowReason, judgeReason } from "./reason";

const codes = ["correction", "other"];
const required = { reason: "required", reasonCodes: codes } as const;
const requiredText = { reason: "required", reasonCodes: [] } as const;
const optional = { reason: "optional", reasonCodes: codes } as const;

test.each([
  ["no code is chosen", required, "", "a text", "code", { reason: "a text" }],
  ["another code needs no text", required, "correction", "  ", "", { reasonCode: "correction" }],
  ["“other” says nothing", required, "other", "  ", "text", { reasonCode: "other" }],
  ["“other” with its text", required, "other", " moved ", "", { reasonCode: "other", reason: "moved" }],
  ["no codes to choose from, and a blank text", requiredText, "", "  ", "text", {}],
  ["an optional reason left out", optional, "", "", "", {}],
  ["an optional “other” without its text", optional, "other", "", "", { reasonCode: "other" }],
] as const)("%s", (_, rule, code, text, missing, body) => {
  const judged = judgeReason(rule, { code, text });
  expect([judged.isCodeMissing && "code", judged.isTextMissing && "text"].filter(Boolean).join()).toBe(missing);
  expect(judged.textRequired).toBe(code === "other" || rule === requiredText);
  expect(judged.body).toEqual(body);
});

test("who approves at once gives a code in any case, and a text typed for “other” is not sent with another code", () => {
  expect(judgeApproveNowReason(optional, { code: "", text: "" }).isCodeMissing).toBe(true);
  expect(judgeApproveNowReason(optional, { code: "other", text: "" }).isTextMissing).toBe(true);
  const { isTextMissing, body } = judgeApproveNowReason(optional, { code: "correction", text: "typed before" });
  expect([isTextMissing, body]).toEqual([false, { reasonCode: "correction" }]);
});
