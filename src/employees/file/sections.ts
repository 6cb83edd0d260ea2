import type { ComponentType } from "react";
import { lazyPart } from "../../client/kit/lazy-part";
import type { Employee } from "../../contracts/employees";
import type { Permission } from "../../contracts/permissions";
import type employeesTexts from "../../messages/en/employees.json";
import { managesAnyCustody } from "../access";
import type { FileAccess, Sight } from "./file-access";

export const fileTabs = ["overview", "person", "work", "pay", "time"] as const;
export type FileTab = (typeof fileTabs)[number];

/** What every section is given. */
export type FileSectionProps = {
  employee: Employee;
  access: FileAccess;
  /** Whether the user may change what stands here. */
  canEdit: boolean;
  /** The user has come to make a change: its dialog opens at once. */
  startChanging: boolean;
};

export type FileSection = {
  /** Names its heading, and its address: `?tab=documents`. */
  name: Exclude<keyof (typeof employeesTexts)["tabs"], "attendanceDetails" | "timeline">;
  tab: FileTab;
  shows: (file: FileAccess) => Sight;
  /** Who may change something in it. Without one, the section asks for itself. */
  edits?: Permission;
  /** A section that is still to be built has its place here and is not shown. */
  Content?: ComponentType<FileSectionProps>;
};

const seesPerson = ({ sees, reads }: FileAccess) => Boolean(sees("employee.read.identity")) || reads("employee.update");

export const fileSections: FileSection[] = [
  {
    name: "personal",
    tab: "person",
    shows: seesPerson,
    edits: "employee.update",
    Content: lazyPart(() => import("../person/personal-tab"), "PersonalTab"),
  },
  {
    name: "dependents",
    tab: "person",
    shows: ({ sees }) => sees("employee.read.identity"),
    edits: "employee.update",
    Content: lazyPart(() => import("../person/dependents-section"), "DependentsSection"),
  },
  {
    name: "custom",
    tab: "person",
    shows: seesPerson,
    edits: "employee.update",
    Content: lazyPart(() => import("../person/custom-fields-section"), "CustomFieldsSection"),
  },
  {
    name: "assignments",
    tab: "work",
    shows: ({ reads }) => reads("assignment.read"),
    edits: "assignment.manage",
    Content: lazyPart(() => import("../position/assignments-section"), "AssignmentsSection"),
  },
  {
    name: "documents",
    tab: "work",
    shows: ({ reads }) => reads("employeeDocument.read", "employmentContract.read", "probationReview.read"),
    Content: lazyPart(() => import("../papers/documents-tab"), "DocumentsTab"),
  },
  {
    name: "custody",
    tab: "work",
    shows: ({ me, reads }) => managesAnyCustody(me) || reads("custody.read"),
    Content: lazyPart(() => import("../custody/custody-tab"), "CustodyTab"),
  },
  {
    name: "pay",
    tab: "pay",
    shows: ({ sees }) => sees("payProfile.read"),
    edits: "payProfile.update",
    Content: lazyPart(() => import("../pay/pay-section"), "PaySection"),
  },
  {
    name: "payment",
    tab: "pay",
    // Whoever has a second factor shows it here, whatever they may do.
    shows: ({ sees, isUnverified }) => sees("employee.read.bank") && (isUnverified ? "locked" : true),
    edits: "paymentAccount.manage",
    Content: lazyPart(() => import("../payment/payment-section"), "PaymentSection"),
  },
  {
    name: "payslips",
    tab: "pay",
    shows: ({ sees }) => sees("payslip.read"),
    Content: lazyPart(() => import("../../payroll/payslips/employee-payslips-panel"), "EmployeePayslipsPanel"),
  },
  {
    name: "attendance",
    tab: "time",
    shows: ({ reads }) => reads("dailyAttendance.read"),
    Content: lazyPart(() => import("../time/attendance-section"), "AttendanceSection"),
  },
  {
    name: "leave",
    tab: "time",
    shows: ({ reads }) => reads("leave.read", "leaveBalance.read"),
    Content: lazyPart(() => import("../time/leave-section"), "LeaveSection"),
  },
  {
    name: "devicePins",
    tab: "time",
    shows: ({ reads }) => reads("devicePin.manage", "attendanceDevice.read"),
    edits: "devicePin.manage",
    Content: lazyPart(() => import("../time/device-pins-section"), "DevicePinsSection"),
  },
];
