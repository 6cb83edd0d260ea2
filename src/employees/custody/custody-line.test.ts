import { expect, test } from "vitest";
import type { CustodyAssignment } from "../../contracts/custody";
import { stepsOfLine } from "./custody-line";

const line = { status: "held", signedIssueFileId: null, signedReturnFileId: null } as CustodyAssignment;
const keeper = { manages: true, mayUpload: true };
const reader = { manages: false, mayUpload: true };

test.each([
  [{ status: "pending_ack" }, keeper, "paper", "paper return transfer issueForm returnForm"],
  [{ status: "pending_ack" }, { ...keeper, mayUpload: false }, "return", "return transfer issueForm returnForm"],
  [
    { status: "pending_ack", signedIssueFileId: "1" },
    keeper,
    "return",
    "return transfer issueForm returnForm signedIssue",
  ],
  [{ status: "held" }, keeper, "return", "return transfer issueForm returnForm lost"],
  [{ status: "lost" }, keeper, "settle", "settle issueForm"],
  [{ status: "returned", signedReturnFileId: "1" }, keeper, undefined, "issueForm returnForm signedReturn"],
  [{ status: "transferred" }, keeper, undefined, "issueForm"],
  [{ status: "settled", signedIssueFileId: "1" }, keeper, undefined, "issueForm signedIssue"],
  [{ status: "held" }, reader, undefined, "issueForm returnForm"],
  [{ status: "lost" }, reader, undefined, "issueForm"],
] as const)("%#: the steps of a line", (change, rights, main, steps) => {
  expect(stepsOfLine({ ...line, ...change }, rights)).toEqual({ main, steps: steps.split(" ") });
});
