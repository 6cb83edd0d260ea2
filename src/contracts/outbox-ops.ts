import * as v from "valibot";
import { instant, record } from "./values";

export type OutboxOpKind =
  | "punch"
  | "punchSelfie"
  | "attendanceCorrection"
  | "attendanceCorrectionCancel"
  | "leaveRequest"
  | "leaveRequestWithdraw"
  | "leaveRequestCancel"
  | "kioskPin"
  | "stationPunch";

type OutboxOp = {
  method: "POST" | "PUT";
  path: string; // each {name} is a field of the operation
  batch: number; // the most that go out in one request
  batchField?: string; // what the request's body calls their list
  multipart?: true;
  station?: true; // sent with the station's token
};

/** What can be queued without a connection, in the order in which it is sent. */
export const outboxOps: Record<OutboxOpKind, OutboxOp> = {
  punch: { method: "POST", path: "/me/punches/batch", batch: 50, batchField: "punches" },
  punchSelfie: { method: "PUT", path: "/me/punches/{punchId}/selfie", batch: 1, multipart: true },
  attendanceCorrection: { method: "POST", path: "/me/attendance-corrections", batch: 1 },
  attendanceCorrectionCancel: {
    method: "POST",
    path: "/me/attendance-corrections/{attendanceCorrectionId}/cancel",
    batch: 1,
  },
  leaveRequest: { method: "POST", path: "/me/leave-requests", batch: 1 },
  leaveRequestWithdraw: { method: "POST", path: "/me/leave-requests/{leaveRequestId}/withdraw", batch: 1 },
  leaveRequestCancel: { method: "POST", path: "/me/leave-requests/{leaveRequestId}/cancel", batch: 1 },
  kioskPin: { method: "PUT", path: "/me/kiosk-pin", batch: 1 },
  stationPunch: { method: "POST", path: "/station/punches/batch", batch: 50, batchField: "punches", station: true },
};

const placeholder = /\{(\w+)\}/g;
type OpFields = Record<string, unknown>;

/** The fields of an operation that its path takes. */
export const outboxOpPathFields = (kind: OutboxOpKind) =>
  Array.from(outboxOps[kind].path.matchAll(placeholder), ([, name = ""]) => name);

export const outboxOpPath = (kind: OutboxOpKind, fields: OpFields) =>
  outboxOps[kind].path.replace(placeholder, (_, name: string) => {
    const value = fields[name];
    if (typeof value !== "string" || !value) throw new Error(`Missing ${name}`);
    return encodeURIComponent(value);
  });

/** The other fields, in their order. */
export const outboxOpBody = (kind: OutboxOpKind, fields: OpFields): OpFields => {
  const inPath = outboxOpPathFields(kind);
  return Object.fromEntries(Object.entries(fields).filter(([name]) => !inPath.includes(name)));
};

/** What became of each operation of a batch. One without a result is sent again. */
export const OutboxBatchResult = record({
  results: v.array(
    v.variant("status", [
      record({ id: v.string(), status: v.picklist(["accepted", "duplicate"]) }),
      // Any code will do: were the answer unreadable, the whole batch would be sent for ever.
      record({
        id: v.string(),
        status: v.literal("rejected"),
        code: v.string(),
        details: v.optional(v.record(v.string(), v.unknown())),
      }),
    ]),
  ),
  serverTime: instant,
});
export type OutboxBatchResult = v.InferOutput<typeof OutboxBatchResult>;
