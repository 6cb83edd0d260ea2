import { LeaveType } from "../../src/contracts/leave-types";
import { ChangeLeaveType, CreateLeaveType, LeaveTypeListQuery } from "../../src/contracts/leave-types-bodies";
import { listOf } from "../../src/contracts/values";
import type { Company } from "../company";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import type { Fields, MakeTable } from "../core/table";

const ownFields = {
  unit: "day",
  countBasis: "working_days",
  eligibleGender: null,
  requiresAttachmentAfterDays: null,
  maxHoursPerMonth: null,
  payTiers: [{ fromDay: 1, rate: "1" }],
  approvalSteps: ["manager", "hr"],
  isSystem: true,
  active: true,
  archivedAt: null,
} satisfies Partial<LeaveType>;

/** What the labour law gives, and what this company adds. */
const leaveTypes: Fields<LeaveType>[] = [
  { ...ownFields, code: "annual", nameAr: "سنوية", nameEn: "Annual leave", entitlement: { kind: "accrual_annual" } },
  {
    ...ownFields,
    code: "hourly",
    nameAr: "إذن ساعي",
    nameEn: "Hours off",
    unit: "hour",
    entitlement: { kind: "from_type", leaveTypeCode: "annual" },
    approvalSteps: ["manager"],
    maxHoursPerMonth: "8",
  },
  {
    ...ownFields,
    code: "sick",
    nameAr: "مرضية",
    nameEn: "Sick leave",
    countBasis: "calendar_days",
    entitlement: { kind: "unlimited", maxDaysPerYear: "180" },
    payTiers: [
      { fromDay: 1, rate: "0.7" },
      { fromDay: 91, rate: "0.8" },
    ],
    requiresAttachmentAfterDays: 1,
  },
  {
    ...ownFields,
    code: "emergency",
    nameAr: "اضطرارية",
    nameEn: "Emergency leave",
    entitlement: { kind: "yearly_allowance", days: "6" },
    approvalSteps: ["manager"],
  },
  {
    ...ownFields,
    code: "compensatory",
    nameAr: "يوم بديل",
    nameEn: "Compensatory day",
    entitlement: { kind: "credit_only" },
    approvalSteps: ["manager"],
  },
  {
    ...ownFields,
    code: "maternity",
    nameAr: "أمومة",
    nameEn: "Maternity leave",
    countBasis: "calendar_days",
    entitlement: { kind: "per_event", days: ["120", "90", "75"], maxOccurrences: 3 },
    eligibleGender: "female",
    requiresAttachmentAfterDays: 0,
    approvalSteps: ["hr"],
  },
  {
    ...ownFields,
    code: "marriage",
    nameAr: "زواج",
    nameEn: "Marriage leave",
    entitlement: { kind: "per_event", days: ["7"], maxOccurrences: 1 },
    requiresAttachmentAfterDays: 0,
  },
  {
    ...ownFields,
    code: "bereavement",
    nameAr: "وفاة قريب",
    nameEn: "Bereavement leave",
    entitlement: { kind: "per_event", days: ["3"], maxOccurrences: null },
    approvalSteps: ["manager"],
  },
  {
    ...ownFields,
    code: "hajj",
    nameAr: "حج",
    nameEn: "Pilgrimage leave",
    countBasis: "calendar_days",
    entitlement: { kind: "per_event", days: ["30"], maxOccurrences: 1 },
  },
  {
    ...ownFields,
    code: "unpaid",
    nameAr: "بلا أجر",
    nameEn: "Unpaid leave",
    countBasis: "calendar_days",
    entitlement: { kind: "unlimited", maxDaysPerYear: null },
    payTiers: [{ fromDay: 1, rate: "0" }],
  },
  {
    ...ownFields,
    code: "custom_study",
    nameAr: "امتحانات",
    nameEn: "Exam leave",
    entitlement: { kind: "per_event", days: [], maxOccurrences: null },
    isSystem: false,
    active: false,
  },
];

export const seedLeaveTypes = (table: MakeTable) => table<LeaveType>("leave-types", "LEAVE_TYPE_NOT_FOUND", leaveTypes);

export function leaveTypeRoutes(route: Route, { clock, audit, leaveTypes, leaveRequests }: Company) {
  /** A type can only be offered once it says how many days it gives. */
  const checkDays = ({ active, entitlement }: Pick<LeaveType, "active" | "entitlement">) => {
    if (active && entitlement.kind === "per_event" && !entitlement.days.length)
      throw new Refusal("LEAVE_TYPE_INCOMPLETE");
  };
  const isFixed = ({ id, isSystem }: LeaveType) =>
    isSystem || leaveRequests.find(({ leaveTypeId }) => leaveTypeId === id) !== undefined;

  route("GET /leave-types", {
    needs: "leaveType.read",
    query: LeaveTypeListQuery,
    answer: listOf(LeaveType),
    handle: ({ query: { includeArchived } }) => ({
      data: leaveTypes.where(({ archivedAt }) => includeArchived || !archivedAt),
    }),
  });

  route("POST /leave-types", {
    needs: "leaveType.manage",
    body: CreateLeaveType,
    answer: LeaveType,
    handle: ({ asker, body }) => {
      if (leaveTypes.find(({ code }) => code === body.code)) throw wrongField("code", "INVALID_VALUE");
      const type = { ...ownFields, isSystem: false, nameAr: null, nameEn: null, ...body } as Fields<LeaveType>;
      checkDays(type);
      return audit("leave.leaveType.created", { by: asker, change: () => leaveTypes.add(type) });
    },
  });

  route("PATCH /leave-types/:id", {
    needs: "leaveType.manage",
    body: ChangeLeaveType,
    answer: LeaveType,
    handle: ({ asker, params, ifMatch, body }) => {
      const before = leaveTypes.expect(params.id, ifMatch);
      const changed = { ...before, ...body } as LeaveType;
      const isOther = changed.unit !== before.unit || changed.entitlement.kind !== before.entitlement.kind;
      if (isOther && isFixed(before)) throw new Refusal("LEAVE_TYPE_IN_USE");
      checkDays(changed);
      const change = () => leaveTypes.set(params.id, body as Partial<LeaveType>);
      return audit("leave.leaveType.updated", { by: asker, before, change });
    },
  });

  route("POST /leave-types/:id/archive", {
    needs: "leaveType.manage",
    answer: LeaveType,
    handle: ({ asker, params, ifMatch }) => {
      const before = leaveTypes.expect(params.id, ifMatch);
      if (before.isSystem) throw new Refusal("LEAVE_TYPE_IN_USE");
      const change = () => leaveTypes.set(params.id, { archivedAt: clock.now(), active: false });
      return audit("leave.leaveType.archived", { by: asker, before, change });
    },
  });
}
