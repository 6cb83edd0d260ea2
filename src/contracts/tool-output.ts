import type { answerDateKinds, answerNumberUnits } from "./assistant";

// What an assistant's tool gives. Each field is told by what it means, so that an answer can show it in any language.

type EntityKind =
  | "employee"
  | "leaveType"
  | "leaveRequest"
  | "holiday"
  | "legalEntity"
  | "branch"
  | "department"
  | "jobTitle"
  | "workItem"
  | "request"
  | "probationReview"
  | "custodyAssignment"
  | "custodyCategory"
  | "payrollRun";

type Fields = Record<string, ToolOutput>;
export type ToolOutput =
  | { type: "entity"; kind: EntityKind }
  | { type: "number"; unit: (typeof answerNumberUnits)[number] }
  | { type: "date"; kind: (typeof answerDateKinds)[number] }
  | { type: "code"; values?: string[] }
  | { type: "boolean" | "explanation" | "plan" }
  | { type: "link"; kind: "screen" }
  | { type: "object" | "list"; fields: Fields }
  | { type: "items" | "byCode"; of: ToolOutput }; // several values, or one for each code such as a currency

export const entity = (kind: EntityKind): ToolOutput => ({ type: "entity", kind });
export const employee = entity("employee");
export const leaveType = entity("leaveType");

const number = (unit: (typeof answerNumberUnits)[number]): ToolOutput => ({ type: "number", unit });
export const days = number("days");
export const minutes = number("minutes");
export const count = number("count");
export const percent = number("percent");
export const money = number("money");
export const rate = number("rate");

export const date: ToolOutput = { type: "date", kind: "date" };
export const wholeMonth: ToolOutput = { type: "date", kind: "month" };
export const moment: ToolOutput = { type: "date", kind: "datetime" };

export const code: ToolOutput = { type: "code" };
export const portion: ToolOutput = { type: "code", values: ["full", "hours"] };
export const yesOrNo: ToolOutput = { type: "boolean" };
export const explanation: ToolOutput = { type: "explanation" };
export const screen: ToolOutput = { type: "link", kind: "screen" };
export const plan: ToolOutput = { type: "plan" };

export const object = (fields: Fields): ToolOutput => ({ type: "object", fields });
export const list = (fields: Fields): ToolOutput => ({ type: "list", fields });
export const items = (of: ToolOutput): ToolOutput => ({ type: "items", of });
export const byCode = (of: ToolOutput): ToolOutput => ({ type: "byCode", of });

export const balanceRow: Fields = {
  leaveTypeId: leaveType,
  balance: days,
  reserved: days,
  pending: days,
  available: days,
  projectedAccrual: days,
  booking: code,
};
export const payslipLine: Fields = { lineCode: code, quantity: count, amount: money };
