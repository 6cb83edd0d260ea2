import type { FormErrors } from "../../client/kit/use-form";
import { isIsoDate, wallTimeToIso } from "../../client/prefs/days";
import type { AttendanceCorrection } from "../../contracts/attendance-corrections";
import type { RequestCorrection } from "../../contracts/attendance-corrections-bodies";

export const emptyCorrection = {
  workDate: "",
  kind: "add_punch" as AttendanceCorrection["kind"],
  targetPunchId: "",
  time: "",
  direction: "" as "in" | "out" | "",
  reasonCode: "" as AttendanceCorrection["reasonCode"] | "",
  note: "",
  file: null as File | null,
};
export type CorrectionInput = typeof emptyCorrection;

export const makesPunch = ({ kind }: Pick<CorrectionInput, "kind">) => kind !== "void_punch";
export const takesPunchAway = ({ kind }: Pick<CorrectionInput, "kind">) => kind !== "add_punch";

export function checkCorrection(form: CorrectionInput): FormErrors<CorrectionInput> {
  const { workDate, time, targetPunchId, reasonCode, note } = form;
  return {
    workDate: !isIsoDate(workDate) && "attendance.correction.dayRequired",
    time: makesPunch(form) && !/^\d\d:\d\d$/.test(time) && "attendance.correction.timeRequired",
    targetPunchId: takesPunchAway(form) && !targetPunchId && "attendance.correction.targetRequired",
    reasonCode: !reasonCode && "attendance.reason.codeRequired",
    note: reasonCode === "other" && !note.trim() && "attendance.reason.textRequired",
  };
}

/** What is sent of a form without mistakes, its file aside. */
export function bodyOfCorrection(form: CorrectionInput): RequestCorrection {
  const { workDate, kind, time, direction, targetPunchId, reasonCode, note } = form;
  return {
    workDate,
    kind,
    ...(makesPunch(form) && { punchAt: wallTimeToIso(workDate, time), direction: direction || null }),
    ...(takesPunchAway(form) && { targetPunchId }),
    reasonCode: reasonCode as AttendanceCorrection["reasonCode"],
    ...(note.trim() && { note: note.trim() }),
  };
}
