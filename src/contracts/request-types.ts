import type * as v from "valibot";
import { oneOf } from "./values";

export const requestTypes = [
  "leave",
  "attendance_correction",
  "overtime",
  "shift_swap",
  "letter",
  "mission",
  "ticket",
  "profile_change",
  "document_update",
  "advance",
  "announcement",
  "disciplinary_action",
  "disciplinary_appeal",
  "resignation",
  "termination",
  "vacancy",
  "job_offer",
] as const;
export const requestType = oneOf(requestTypes);
export type RequestType = v.InferOutput<typeof requestType>;

type RequestTypeEntry = {
  module: string;
  /** Types with the same number have their data described together. */
  contract: number;
  /** Filed through its own area's calls; the others through `/requests`, with their `data`. */
  ownEndpoints: boolean;
};
/** Each of them is about one employee. */
export const requestTypeRegistry: Record<RequestType, RequestTypeEntry> = {
  leave: { module: "leave", contract: 33, ownEndpoints: true },
  attendance_correction: { module: "attendance", contract: 30, ownEndpoints: true },
  overtime: { module: "attendance", contract: 30, ownEndpoints: true },
  shift_swap: { module: "attendance", contract: 30, ownEndpoints: true },
  letter: { module: "letters", contract: 50, ownEndpoints: false },
  mission: { module: "missions", contract: 50, ownEndpoints: false },
  ticket: { module: "requests", contract: 50, ownEndpoints: false },
  profile_change: { module: "employees", contract: 50, ownEndpoints: false },
  document_update: { module: "documents", contract: 50, ownEndpoints: false },
  advance: { module: "requests", contract: 50, ownEndpoints: false },
  announcement: { module: "notifications", contract: 51, ownEndpoints: true },
  disciplinary_action: { module: "discipline", contract: 52, ownEndpoints: true },
  disciplinary_appeal: { module: "discipline", contract: 52, ownEndpoints: false },
  resignation: { module: "offboarding", contract: 52, ownEndpoints: false },
  termination: { module: "offboarding", contract: 52, ownEndpoints: true },
  vacancy: { module: "recruitment", contract: 54, ownEndpoints: true },
  job_offer: { module: "recruitment", contract: 54, ownEndpoints: true },
};
