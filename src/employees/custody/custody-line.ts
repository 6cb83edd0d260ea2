import type { CustodyAssignment } from "../../contracts/custody";

/** What can be done with a line, in the order of its menu. */
const lineSteps = [
  "paper",
  "settle",
  "return",
  "transfer",
  "issueForm",
  "returnForm",
  "signedIssue",
  "signedReturn",
  "lost",
] as const;
export type LineStep = (typeof lineSteps)[number];

type Rights = { manages: boolean; mayUpload: boolean };

/** The steps on offer, and which of them stands in the row itself. */
export function stepsOfLine(line: CustodyAssignment, { manages, mayUpload }: Rights) {
  const { status, signedIssueFileId, signedReturnFileId } = line;
  const isOut = status === "pending_ack" || status === "held";
  const offers: Record<LineStep, boolean> = {
    paper: manages && mayUpload && status === "pending_ack" && !signedIssueFileId,
    settle: manages && status === "lost",
    return: manages && isOut,
    transfer: manages && isOut,
    issueForm: true,
    returnForm: isOut || status === "returned",
    signedIssue: signedIssueFileId !== null,
    signedReturn: signedReturnFileId !== null,
    lost: manages && status === "held",
  };
  const steps = lineSteps.filter((step) => offers[step]);
  return { steps, main: steps.find((step) => step === "paper" || step === "settle" || step === "return") };
}
