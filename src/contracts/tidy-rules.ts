import type { Permission } from "./permissions";
import type { TidyRuleKey, tidySeverities } from "./tidy";

export type TidyRule = {
  severity: (typeof tidySeverities)[number];
  /** Who is shown its items. */
  permission: Permission;
  module:
    | "documents"
    | "employees"
    | "custody"
    | "attendance"
    | "devices"
    | "leave"
    | "requests"
    | "auth"
    | "discipline"
    | "offboarding"
    | "recruitment";
  /** They must see salaries by name as well. */
  payrollFull?: true;
};

export const tidyRules: Record<TidyRuleKey, TidyRule> = {
  "employee.requiredDocumentMissing": { severity: "warning", permission: "employeeDocument.read", module: "documents" },
  "employee.documentExpired": { severity: "warning", permission: "employeeDocument.read", module: "documents" },
  "employee.documentExpiringSoon": { severity: "info", permission: "employeeDocument.read", module: "documents" },
  "employee.contractMissing": { severity: "warning", permission: "employmentContract.read", module: "documents" },
  "employee.contractUnsigned": { severity: "warning", permission: "employmentContract.read", module: "documents" },
  "employee.probationReviewOverdue": { severity: "warning", permission: "probationReview.read", module: "documents" },
  "employee.insuranceUndecided": {
    severity: "warning",
    permission: "payProfile.read",
    module: "employees",
    payrollFull: true,
  },
  "employee.payProfileMissing": {
    severity: "warning",
    permission: "payProfile.read",
    module: "employees",
    payrollFull: true,
  },
  "employee.paymentAccountPending": { severity: "info", permission: "paymentAccount.manage", module: "employees" },
  "employee.requiredCustomFieldMissing": { severity: "info", permission: "employee.read", module: "employees" },
  "employee.custodyUnacknowledged": { severity: "warning", permission: "custody.read", module: "custody" },
  "employee.attendanceMissingPunch": { severity: "warning", permission: "dailyAttendance.read", module: "attendance" },
  "employee.attendanceCorrectionPending": { severity: "warning", permission: "approval.decide", module: "attendance" },
  "employee.overtimePending": { severity: "info", permission: "overtime.approve", module: "attendance" },
  "employee.suspiciousPunch": { severity: "info", permission: "dailyAttendance.manage", module: "attendance" },
  "employee.rosterMissing": { severity: "warning", permission: "roster.manage", module: "attendance" },
  "employee.shiftSwapPending": { severity: "info", permission: "approval.decide", module: "attendance" },
  "employee.repeatedLateness": { severity: "info", permission: "disciplinaryAction.propose", module: "attendance" },
  "employee.repeatedAbsence": { severity: "info", permission: "disciplinaryAction.propose", module: "attendance" },
  "employee.devicePinMissing": { severity: "info", permission: "devicePin.manage", module: "devices" },
  "employee.leaveOpeningBalanceMissing": { severity: "warning", permission: "leaveBalance.read", module: "leave" },
  "employee.leaveBirthDateMissing": { severity: "info", permission: "leaveBalance.read", module: "leave" },
  "employee.leaveBalanceNegative": { severity: "warning", permission: "leaveBalance.read", module: "leave" },
  "employee.leaveCarriedExpiringSoon": { severity: "info", permission: "leaveBalance.read", module: "leave" },
  "employee.leaveAttachmentMissing": { severity: "info", permission: "leave.read", module: "leave" },
  "request.overdueApprovals": { severity: "warning", permission: "approvalFlow.manage", module: "requests" },
  "request.queueEmpty": { severity: "warning", permission: "approvalFlow.manage", module: "requests" },
  "request.stepUnassigned": { severity: "warning", permission: "approvalFlow.manage", module: "requests" },
  "employee.missionReturnUnconfirmed": { severity: "info", permission: "request.read", module: "requests" },
  "employee.letterRenderFailed": { severity: "warning", permission: "letter.issue", module: "requests" },
  "user.noWorkingSignIn": { severity: "warning", permission: "user.read", module: "auth" },
  "employee.disciplineAwaitingAcknowledgement": {
    severity: "warning",
    permission: "disciplinaryAction.manage",
    module: "discipline",
  },
  "employee.investigationOverdue": {
    severity: "warning",
    permission: "disciplinaryAction.manage",
    module: "discipline",
  },
  "employee.disciplineRenderFailed": {
    severity: "warning",
    permission: "disciplinaryAction.manage",
    module: "discipline",
  },
  "employee.leaverClearanceOpen": { severity: "warning", permission: "termination.manage", module: "offboarding" },
  "vacancy.hiringManagerLeft": { severity: "warning", permission: "vacancy.manage", module: "recruitment" },
  "jobOffer.acceptedNotConverted": { severity: "warning", permission: "vacancy.manage", module: "recruitment" },
  "vacancy.publicCapReached": { severity: "info", permission: "vacancy.manage", module: "recruitment" },
};
