import * as v from "valibot";
import { correctionKinds, correctionReasons, correctionStatuses } from "./attendance-corrections";
import { pageQuery, trimmed } from "./body";
import { punchDirections } from "./shared-lists";
import { day, id, instant, oneOf, record } from "./values";

const correction = {
  workDate: day,
  kind: oneOf(correctionKinds),
  punchAt: v.nullish(instant),
  direction: v.nullish(oneOf(punchDirections)),
  targetPunchId: v.nullish(id),
  reasonCode: oneOf(correctionReasons),
  note: v.optional(trimmed(500)),
  attachmentFileId: v.nullish(id),
};

/** The user's own. Its id is made by the client, so that the server knows one that comes twice. */
export const RequestCorrection = record({ id: v.optional(id), ...correction });
export type RequestCorrection = v.InferInput<typeof RequestCorrection>;

export const FileCorrection = record({ employeeId: id, ...correction });
export type FileCorrection = v.InferInput<typeof FileCorrection>;

const filters = {
  ...pageQuery,
  status: v.optional(oneOf(correctionStatuses)),
  from: v.optional(day),
  to: v.optional(day),
};
export const MyCorrectionListQuery = record(filters);
export type MyCorrectionListQuery = v.InferInput<typeof MyCorrectionListQuery>;
export const CorrectionListQuery = record({ ...filters, employeeId: v.optional(id) });
export type CorrectionListQuery = v.InferInput<typeof CorrectionListQuery>;
