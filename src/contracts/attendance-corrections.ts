import * as v from "valibot";
import { punchDirections } from "./shared-lists";
import { code, day, id, nullableId, nullableInstant, nullableText, record, stored } from "./values";

export const correctionKinds = ["add_punch", "void_punch", "replace_punch"] as const;
export const correctionReasons = ["forgot", "device_down", "no_network", "field_work", "wrong_punch", "other"] as const;
export const correctionStatuses = ["pending", "approved", "rejected", "cancelled"] as const;

export const AttendanceCorrection = record({
  ...stored,
  employeeId: id,
  workDate: day,
  kind: code(correctionKinds),
  punchAt: nullableInstant,
  direction: v.nullable(code(punchDirections)),
  targetPunchId: nullableId,
  reasonCode: code(correctionReasons),
  note: nullableText,
  attachmentFileId: nullableId,
  status: code(correctionStatuses),
  decidedBy: nullableId,
  decidedAt: nullableInstant,
  decisionNote: nullableText,
  createdPunchIds: v.array(id), // by the approval
  duplicate: v.optional(v.boolean()), // the server had this correction already
});
export type AttendanceCorrection = v.InferOutput<typeof AttendanceCorrection>;
