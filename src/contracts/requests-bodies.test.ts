import type * as v from "valibot";
import { expect, test } from "vitest";
import { failures } from "./failures";
import { BulkDecisionInput, MyRequestInput, ReassignRequest, RequestCommentInput } from "./requests-bodies";
import { WorkItemListQuery } from "./work-items-bodies";

const id = "00000000-0000-0000-0000-000000000000";
const decide = (count: number) => ({ decision: "approve", items: Array(count).fill({ requestId: id, version: 1 }) });

test.each([
  [MyRequestInput, { type: "letter", data: { any: "thing" } }, []],
  [MyRequestInput, { type: "holiday", submit: "yes" }, ["type INVALID_VALUE", "submit INVALID_VALUE"]],
  [RequestCommentInput, { body: ` ${"a".repeat(4000)} ` }, []],
  [RequestCommentInput, { body: "a".repeat(4001) }, ["body INVALID_VALUE"]],
  [RequestCommentInput, { body: " \n " }, ["body INVALID_VALUE"]],
  [RequestCommentInput, { body: "a", attachmentFileIds: Array(6).fill(id) }, ["attachmentFileIds TOO_BIG"]],
  [BulkDecisionInput, decide(0), ["items TOO_SMALL"]],
  [BulkDecisionInput, decide(51), []],
  [BulkDecisionInput, decide(52), ["items TOO_BIG"]],
  [
    BulkDecisionInput,
    { decision: "return", items: [{ requestId: id }] },
    ["items.0.version REQUIRED", "decision INVALID_VALUE"],
  ],
  [ReassignRequest, { to: { kind: "person" } }, ["to.userId REQUIRED"]],
  [WorkItemListQuery, { status: "open", limit: "50", overdue: "true" }, []],
  [WorkItemListQuery, { requestType: "task", overdue: "1" }, ["requestType INVALID_VALUE", "overdue INVALID_VALUE"]],
])("%#: a body is refused at the right field", (schema: v.GenericSchema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});
