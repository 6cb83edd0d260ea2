import { bodyOf } from "../client/kit/body";
import type { FormErrors } from "../client/kit/use-form";
import type { LeaveRequestInput } from "../contracts/leave-requests-bodies";
import type { LeaveType } from "../contracts/leave-types";

export const emptyLeave = {
  leaveTypeId: "",
  startDate: "",
  endDate: "",
  startTime: "",
  endTime: "",
  note: "",
  file: null as File | null,
  showTypeToColleagues: false,
};
export type LeaveForm = typeof emptyLeave;

/** None while none is chosen. */
type Type = Pick<LeaveType, "unit" | "code"> | undefined;

export const isHourly = (type: Type) => type?.unit === "hour";
export const isAboutHealth = (type: Type) => type?.code === "sick" || type?.code === "maternity";

/** What the form sees by itself; whether the leave may be taken is the server's to say. */
export function checkLeave(form: LeaveForm, type: Type): FormErrors<LeaveForm> {
  const { leaveTypeId, startDate, endDate, startTime, endTime } = form;
  const missing = (value: string) => !value && ("employees.form.required" as const);
  const always = { leaveTypeId: missing(leaveTypeId), startDate: missing(startDate) };
  return isHourly(type)
    ? {
        ...always,
        startTime: missing(startTime),
        endTime: missing(endTime) || (endTime <= startTime && "leave.request.timesInvalid"),
      }
    : { ...always, endDate: missing(endDate) || (endDate < startDate && "leave.request.datesInvalid") };
}

/** Hours are of one day, and days have none. */
const spanOf = ({ startDate, endDate, startTime, endTime }: LeaveForm, type: Type) =>
  isHourly(type) ? { endDate: startDate, startTime, endTime } : { endDate, startTime: "", endTime: "" };

/** The part of a leave that decides what it costs. */
export const countedPart = (form: LeaveForm, type: Type) =>
  bodyOf({ leaveTypeId: form.leaveTypeId, startDate: form.startDate, ...spanOf(form, type) });

/** Its file goes up by itself. */
export const bodyOfLeave = ({ file, ...form }: LeaveForm, type: Type): LeaveRequestInput =>
  bodyOf({ ...form, ...spanOf({ file, ...form }, type) });
