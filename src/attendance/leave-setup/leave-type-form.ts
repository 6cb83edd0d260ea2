/*
 * Turns a leave type into the values of a form and the form back into request bodies. The check
 * and both builders read the days through entitlementOf, so text that passes the check is parsed
 * the same way when it is sent. The builders refuse nothing themselves, so the check has to pass
 * before they are used.
 */
import type { FormErrors } from "../../client/kit/use-form";
import type { LeaveEntitlement, LeaveType } from "../../contracts/leave-types";
import type { ChangeLeaveType, CreateLeaveType } from "../../contracts/leave-types-bodies";

/** The kinds whose days are typed; these alone can be chosen for a new type. */
export const typedKinds = ["yearly_allowance", "per_event", "unlimited"] as const;
type TypedKind = (typeof typedKinds)[number];
export const isTypedKind = (kind: LeaveEntitlement["kind"]): kind is TypedKind =>
  typedKinds.includes(kind as TypedKind);

export const approvalSteps = { manager: ["manager"], manager_hr: ["manager", "hr"], hr: ["hr"] } as const;
export type ApprovalChoice = keyof typeof approvalSteps;

/**
 * More than one step reads as manager_hr whatever the steps are, and an empty list reads as
 * manager.
 */
export const approvalChoice = ({ approvalSteps: steps }: Pick<LeaveType, "approvalSteps">): ApprovalChoice =>
  steps.length > 1 ? "manager_hr" : steps[0] === "hr" ? "hr" : "manager";

/**
 * Bases for a new type. The yearly 1 is not a default that gets sent: parseEntitlementDays either
 * replaces it with the typed number or returns null.
 */
const blankEntitlements: { [Kind in TypedKind]: LeaveEntitlement } = {
  yearly_allowance: { kind: "yearly_allowance", days: "1" },
  per_event: { kind: "per_event", days: [], maxOccurrences: null },
  unlimited: { kind: "unlimited", maxDaysPerYear: null },
};

function daysTextOf(entitlement: LeaveEntitlement) {
  if (entitlement.kind === "per_event") return entitlement.days.join(", ");
  if (entitlement.kind === "yearly_allowance") return entitlement.days;
  // A missing cap becomes empty text, which parseEntitlementDays reads back as null.
  return (entitlement.kind === "unlimited" && entitlement.maxDaysPerYear) || "";
}

/** The entitlement with the days that were typed, or null when they do not fit it. */
export function parseEntitlementDays(entitlement: LeaveEntitlement, typed: string): LeaveEntitlement | null {
  // Commas of both scripts and white space separate numbers, so a comma is never a decimal mark:
  // 1,5 is read as 1 and 5.
  const days = typed.split(/[,،\s]+/).filter(Boolean);
  // Allows six digits before the point and four after it. An empty list passes this test, so each
  // kind below decides what no days means.
  if (!days.every((text) => /^\d{1,6}(\.\d{1,4})?$/.test(text) && Number(text) > 0)) return null;
  const [first = null] = days;
  if (entitlement.kind === "per_event") return { ...entitlement, days };
  if (entitlement.kind === "yearly_allowance")
    return first && days.length === 1 ? { ...entitlement, days: first } : null;
  if (entitlement.kind === "unlimited") return days.length > 1 ? null : { ...entitlement, maxDaysPerYear: first };
  return entitlement;
}

export const leaveTypeForm = (type: LeaveType | null) => ({
  code: "",
  nameAr: type?.nameAr ?? "",
  nameEn: type?.nameEn ?? "",
  kind: type?.entitlement.kind ?? ("yearly_allowance" as const),
  days: type ? daysTextOf(type.entitlement) : "",
  steps: type ? approvalChoice(type) : ("manager" as const),
  attachmentAfter: String(type?.requiresAttachmentAfterDays ?? ""),
  payPercent: "100",
  active: type?.active ?? true,
});
export type LeaveTypeForm = ReturnType<typeof leaveTypeForm>;

const entitlementOf = (type: LeaveType | null, { kind, days }: LeaveTypeForm) => {
  // Starting from the stored entitlement keeps what the form does not show, such as
  // maxOccurrences.
  const entitlement = type?.entitlement ?? (isTypedKind(kind) ? blankEntitlements[kind] : null);
  return entitlement && parseEntitlementDays(entitlement, days);
};

export const checkLeaveType =
  (type: LeaveType | null) =>
  (form: LeaveTypeForm): FormErrors<LeaveTypeForm> => {
    // Empty days parse to an empty list for per_event, which is not null and so not invalid. This
    // separate test refuses them while the type is active.
    const hasNoDays = form.kind === "per_event" && !form.days.trim();
    return {
      code: !type && !/^[a-z0-9_]{1,40}$/.test(form.code) && "leave.types.codeInvalid",
      nameAr: !form.nameAr.trim() && !form.nameEn.trim() && "leave.types.nameRequired",
      days:
        (isTypedKind(form.kind) && !entitlementOf(type, form) && "leave.types.daysInvalid") ||
        (hasNoDays && form.active && "leave.types.daysRequired"),
    };
  };

/**
 * Blank names and an empty attachment field are sent as null, but a typed 0 stays 0, because the
 * text is tested before it becomes a number.
 */
const sharedPart = (form: LeaveTypeForm) => ({
  nameAr: form.nameAr.trim() || null,
  nameEn: form.nameEn.trim() || null,
  approvalSteps: [...approvalSteps[form.steps]],
  requiresAttachmentAfterDays: form.attachmentAfter ? Number(form.attachmentAfter) : null,
  active: form.active,
});

export function changesOfLeaveType(type: LeaveType, form: LeaveTypeForm) {
  // Saved without days, a type for occasions keeps those that it had.
  const keepsDays = !isTypedKind(form.kind) || (form.kind === "per_event" && !form.days.trim());
  // Spreading false adds nothing, so the entitlement is then absent from the body instead of being
  // null.
  return { ...sharedPart(form), ...(!keepsDays && { entitlement: entitlementOf(type, form) }) } as ChangeLeaveType;
}

/**
 * The percentage becomes a fraction in text that applies from day 1: 75 is sent as 0.75.
 */
export const bodyOfLeaveType = (form: LeaveTypeForm) =>
  ({
    ...sharedPart(form),
    code: `custom_${form.code}`,
    unit: "day",
    countBasis: "working_days",
    entitlement: entitlementOf(null, form),
    payTiers: [{ fromDay: 1, rate: String(Number(form.payPercent) / 100) }],
  }) as CreateLeaveType;
