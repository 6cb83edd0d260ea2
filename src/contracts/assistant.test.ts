import { expect, test } from "vitest";
import { ConfirmActionPlan, planStepInputs, recipeArgs } from "./action-plans-bodies";
import { ChangeAssistantSettings, ModelAnswer, SetAssistantKey } from "./assistant-bodies";
import { assistantTools } from "./assistant-tools";
import { failures } from "./failures";

const id = "00000000-0000-0000-0000-000000000000";
const key = { provider: "gemini", model: "fast", apiKey: "0123456789" };
const price = { input: "999999.9999", output: "0", currency: "USD" };
const reminder = { reminderKind: "missingPunch", recipientUserId: id, employeeIds: [id], count: 1 };
const answer = (count: number, block: object) => ({ blocks: Array(count).fill(block) });

test.each([
  [SetAssistantKey, key, []],
  [SetAssistantKey, { ...key, apiKey: "012345678" }, ["apiKey INVALID_FORMAT"]],
  [SetAssistantKey, { ...key, apiKey: "01234 56789" }, ["apiKey INVALID_FORMAT"]],
  [ChangeAssistantSettings, {}, ["REQUIRED"]],
  [ChangeAssistantSettings, { monthlyTokenLimit: null, pricePerMillionTokens: price }, []],
  [ChangeAssistantSettings, { monthlyTokenLimit: 0 }, ["monthlyTokenLimit TOO_SMALL"]],
  [ChangeAssistantSettings, { retentionDays: 6 }, ["retentionDays TOO_SMALL"]],
  [ChangeAssistantSettings, { retentionDays: 3651 }, ["retentionDays TOO_BIG"]],
  [
    ChangeAssistantSettings,
    { pricePerMillionTokens: { ...price, input: "1000000", output: "0.00001" } },
    ["pricePerMillionTokens.input INVALID_FORMAT", "pricePerMillionTokens.output INVALID_FORMAT"],
  ],
  [ConfirmActionPlan, {}, []],
  [ConfirmActionPlan, { stepKeys: Array(101).fill("a") }, ["stepKeys TOO_BIG"]],
  [ConfirmActionPlan, { stepKeys: ["a".repeat(81)] }, ["stepKeys.0 INVALID_VALUE"]],
  [recipeArgs.remindMissing, {}, []],
  [recipeArgs.remindMissing, { kinds: [] }, ["kinds TOO_SMALL"]],
  [recipeArgs.remindMissing, { kinds: Array(6).fill("missingPunch") }, ["kinds TOO_BIG"]],
  [planStepInputs.reminder, reminder, []],
  [
    planStepInputs.reminder,
    { ...reminder, employeeIds: Array(501).fill(id), count: 0 },
    ["employeeIds TOO_BIG", "count TOO_SMALL"],
  ],
  [assistantTools["custody.assignments"].args, { employee: "P1234" }, []],
  [assistantTools["custody.assignments"].args, { employee: "P12345" }, ["employee INVALID_FORMAT"]],
  [assistantTools["custody.assignments"].args, { employee: "p12" }, ["employee INVALID_FORMAT"]],
  [ModelAnswer, answer(12, { type: "explanation", ref: "E1234" }), []],
  [ModelAnswer, answer(13, { type: "text", text: "Hello" }), ["blocks TOO_BIG"]],
  [ModelAnswer, answer(1, { type: "explanation", ref: "E12345" }), ["blocks.0.ref INVALID_FORMAT"]],
])("%#: a body is refused at the right field", (schema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});
