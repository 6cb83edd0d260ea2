import type { AuditedAction } from "./audited-actions";
import {
  applicationMoveReasons,
  applicationRejectReasons,
  applicationWithdrawReasons,
  candidateEraseReasons,
  candidateFlagReasons,
  candidateMergeReasons,
  evaluationCorrectReasons,
  evaluationOnBehalfReasons,
  hireDecisionReasons,
  hiringManagerChangeReasons,
  interviewCancelReasons,
  offerDeclineReasons,
  offerRejectReasons,
  offerWithdrawReasons,
  onboardingTaskReassignReasons,
  onboardingTaskSkipReasons,
  vacancyCloseReasons,
  vacancyHoldReasons,
  vacancyRejectReasons,
  vacancyVisibilityReasons,
} from "./recruitment-reasons";

export type ReasonRule = {
  reason: "optional" | "required";
  /** In the order in which they are offered. A required reason without them is free text. */
  reasonCodes: readonly string[];
};

/** The actions that need a reason or offer some to choose from. */
const actionReasons: { [Action in AuditedAction]?: Partial<ReasonRule> } = {
  "access.internalAccessGrant.created": { reason: "required" },
  "employees.employee.hireDateCorrected": { reason: "required", reasonCodes: ["data_entry_error", "other"] },
  "employees.employee.archived": {
    reason: "required",
    reasonCodes: ["terminated_imported", "duplicate", "data_entry_error", "other"],
  },
  "employees.employee.restored": { reason: "required", reasonCodes: ["archived_by_mistake", "other"] },
  "employees.assignment.changed": {
    reason: "required",
    reasonCodes: [
      "promotion",
      "transfer",
      "demotion",
      "restructure",
      "manager_change",
      "employee_request",
      "correction",
      "other",
    ],
  },
  "employees.assignment.voided": { reason: "required", reasonCodes: ["data_entry_error", "other"] },
  "employees.payComponentValue.changed": {
    reason: "required",
    reasonCodes: [
      "promotion",
      "annual_raise",
      "performance",
      "cost_of_living",
      "contract_renewal",
      "market_adjustment",
      "correction",
      "other",
      "new_hire",
    ],
  },
  "employees.payComponentValue.ended": {
    reason: "required",
    reasonCodes: ["allowance_removed", "contract_change", "correction", "other"],
  },
  "employees.payComponentValue.voided": { reason: "required", reasonCodes: ["data_entry_error", "other"] },
  "employees.employeeInsurance.changed": {
    reason: "required",
    reasonCodes: ["registration", "wage_update", "deregistration", "correction", "other"],
  },
  "employees.employeeInsurance.voided": { reason: "required", reasonCodes: ["data_entry_error", "other"] },
  "employees.employeeTaxStatus.changed": {
    reason: "required",
    reasonCodes: ["marriage", "divorce", "birth", "dependent_change", "contract_change", "correction", "other"],
  },
  "employees.employeeTaxStatus.voided": { reason: "required", reasonCodes: ["data_entry_error", "other"] },
  "employees.paymentAccount.created": {
    reason: "required",
    reasonCodes: ["bank_transition", "employee_request", "account_changed", "correction", "other"],
  },
  "employees.paymentAccount.updated": {
    reason: "required",
    reasonCodes: ["bank_transition", "employee_request", "account_changed", "correction", "other"],
  },
  "employees.paymentAccount.statusChanged": {
    reason: "required",
    reasonCodes: ["bank_update", "employee_update", "correction", "other"],
  },
  "employees.paymentPlan.changed": {
    reason: "required",
    reasonCodes: ["bank_transition", "employee_request", "account_changed", "correction", "other"],
  },
  "employees.paymentPlan.voided": { reason: "required", reasonCodes: ["data_entry_error", "other"] },
  "employees.paymentTransition.started": { reason: "required", reasonCodes: ["bank_transition", "other"] },
  "employees.tidyItem.dismissed": {
    reason: "required",
    reasonCodes: ["not_applicable", "handled_outside", "will_fix_later", "other"],
  },
  "documents.employmentContract.voided": { reason: "required", reasonCodes: ["data_entry_error", "other"] },
  "documents.probationReview.decided": {
    reason: "required",
    reasonCodes: ["meets_expectations", "needs_more_time", "performance", "conduct", "attendance", "other"],
  },
  "import.employeeImport.confirmed": {
    reason: "required",
    reasonCodes: ["initial_migration", "bulk_update", "correction", "other"],
  },
  "rulePacks.payrollPolicyProposal.submitted": {
    reason: "required",
    reasonCodes: ["company_policy", "law_change", "correction", "other"],
  },
  "rulePacks.payrollPolicyProposal.rejected": {
    reason: "required",
    reasonCodes: ["not_agreed", "needs_changes", "other"],
  },
  "rulePacks.payrollOverride.changed": {
    reason: "required",
    reasonCodes: ["employment_contract", "individual_agreement", "correction", "other"],
  },
  "rulePacks.payrollOverride.reset": {
    reason: "required",
    reasonCodes: ["employment_contract", "individual_agreement", "correction", "other"],
  },
  "rulePacks.payrollOverride.voided": { reason: "required", reasonCodes: ["correction", "other"] },
  "custody.item.transferred": {
    reason: "required",
    reasonCodes: ["role_change", "replacement", "team_change", "other"],
  },
  "custody.item.lost": { reason: "required", reasonCodes: ["lost", "damaged", "stolen", "other"] },
  "custody.item.settled": {
    reason: "required",
    reasonCodes: ["lost", "damaged", "not_returned", "normal_wear", "force_majeure", "management_decision", "other"],
  },
  "attendance.punch.added": { reason: "required", reasonCodes: ["device_down", "forgot", "field_work", "other"] },
  "attendance.overtime.added": { reason: "required", reasonCodes: ["field_work", "no_punch_device", "other"] },
  "attendance.shift.updated": { reason: "optional", reasonCodes: ["schedule_change", "correction", "other"] },
  "attendance.shiftAllowance.changed": { reason: "required", reasonCodes: ["policy_change", "correction", "other"] },
  "attendance.shiftAllowance.voided": { reason: "required", reasonCodes: ["policy_change", "correction", "other"] },
  "attendance.policy.changed": { reason: "required", reasonCodes: ["policy_change", "correction", "other"] },
  "attendance.policy.voided": { reason: "required", reasonCodes: ["policy_change", "correction", "other"] },
  "attendance.roster.changed": {
    reason: "optional",
    reasonCodes: ["swap", "cover", "operational", "correction", "other"],
  },
  "attendance.mission.cancelled": {
    reason: "required",
    reasonCodes: ["cancelled_by_manager", "entered_by_mistake", "dates_changed", "other"],
  },
  "attendance.month.closed": { reason: "optional", reasonCodes: ["deadline", "accepted_as_is", "other"] },
  "attendance.month.reopened": { reason: "required", reasonCodes: ["late_correction", "wrong_close", "other"] },
  "devices.attendanceDevice.archived": {
    reason: "required",
    reasonCodes: ["replaced", "broken", "moved_out", "data_entry_error", "other"],
  },
  "devices.deviceAgent.tokenRotated": {
    reason: "required",
    reasonCodes: ["routine", "suspected_leak", "machine_replaced", "other"],
  },
  "devices.deviceAgent.revoked": {
    reason: "required",
    reasonCodes: ["routine", "suspected_leak", "machine_replaced", "other"],
  },
  "devices.devicePin.voided": { reason: "required", reasonCodes: ["data_entry_error", "wrong_employee", "other"] },
  "leave.leaveRequest.rejected": {
    reason: "required",
    reasonCodes: ["team_coverage", "insufficient_balance", "work_deadline", "missing_document", "other"],
  },
  "leave.leaveRequest.revoked": {
    reason: "required",
    reasonCodes: ["business_need", "employee_request", "employment_ended", "correction", "other"],
  },
  "leave.leaveRequest.shortened": {
    reason: "required",
    reasonCodes: ["returned_early", "business_need", "correction", "other"],
  },
  "leave.leaveBalance.adjusted": {
    reason: "required",
    reasonCodes: ["correction", "company_grant", "compensation", "policy_change", "other"],
  },
  "leave.leaveBalance.openingSet": { reason: "required", reasonCodes: ["initial_migration", "correction", "other"] },
  "payroll.payrollRun.cancelled": { reason: "required", reasonCodes: ["duplicate", "wrong_month", "other"] },
  "payroll.payrollRun.returnedByHr": {
    reason: "required",
    reasonCodes: ["wrong_amount", "missing_employee", "inputs_changed", "other"],
  },
  "payroll.payrollRun.returnedByFinance": {
    reason: "required",
    reasonCodes: ["wrong_amount", "missing_employee", "inputs_changed", "other"],
  },
  "payroll.payrollRun.returnedByExecutive": {
    reason: "required",
    reasonCodes: ["wrong_amount", "missing_employee", "inputs_changed", "other"],
  },
  "payroll.payrollRun.returnedBeforeLock": {
    reason: "required",
    reasonCodes: ["wrong_amount", "missing_employee", "inputs_changed", "other"],
  },
  "payroll.payrollEntry.added": {
    reason: "required",
    reasonCodes: ["performance", "agreement", "correction", "damage", "other"],
  },
  "payroll.payrollEntry.voided": { reason: "required", reasonCodes: ["mistake", "duplicate", "other"] },
  "payroll.payrollEntry.split": { reason: "required", reasonCodes: ["net_negative", "agreement", "other"] },
  "payroll.advance.created": { reason: "optional", reasonCodes: ["request", "correction", "other"] },
  "payroll.advance.updated": { reason: "required", reasonCodes: ["request", "correction", "other"] },
  "payroll.advance.cancelled": { reason: "required", reasonCodes: ["request", "correction", "other"] },
  "payroll.advance.installmentChanged": { reason: "required", reasonCodes: ["hardship", "agreement", "other"] },
  "payroll.advance.writtenOff": {
    reason: "required",
    reasonCodes: ["leaver_uncollectable", "management_decision", "other"],
  },
  "payroll.exchangeRate.changed": { reason: "required", reasonCodes: ["market_update", "correction", "other"] },
  "payroll.exchangeRate.voided": { reason: "required", reasonCodes: ["market_update", "correction", "other"] },
  "payroll.missionAllowancePolicy.changed": {
    reason: "required",
    reasonCodes: ["policy_change", "correction", "other"],
  },
  "payroll.missionAllowancePolicy.voided": {
    reason: "required",
    reasonCodes: ["policy_change", "correction", "other"],
  },
  "payroll.payComponentFormula.changed": {
    reason: "required",
    reasonCodes: ["raise", "agreement", "correction", "other"],
  },
  "payroll.payComponentFormula.voided": {
    reason: "required",
    reasonCodes: ["raise", "agreement", "correction", "other"],
  },
  "payroll.retroItem.cancelled": { reason: "required", reasonCodes: ["not_needed", "mistake", "other"] },
  "payrollOutputs.payrollOutput.regenerated": {
    reason: "required",
    reasonCodes: ["template_changed", "letterhead_changed", "account_corrected", "generation_failed", "other"],
  },
  "requests.request.submitted": {
    reason: "optional",
    reasonCodes: ["on_behalf_request", "paper_request", "correction", "other"],
  },
  "requests.request.confirmed": { reason: "optional", reasonCodes: ["returned_early", "extended", "other"] },
  "requests.request.rejected": {
    reason: "required",
    reasonCodes: ["insufficient_info", "policy", "business_need", "duplicate", "other"],
  },
  "requests.request.returned": {
    reason: "required",
    reasonCodes: ["missing_info", "wrong_details", "missing_document", "other"],
  },
  "requests.request.reassigned": { reason: "required", reasonCodes: ["wrong_queue", "absence", "workload", "other"] },
  "letters.letter.revoked": {
    reason: "required",
    reasonCodes: ["issued_in_error", "employee_request", "information_changed", "employment_ended", "other"],
  },
  "missions.mission.cancelled": {
    reason: "required",
    reasonCodes: ["business_need", "employee_request", "entered_by_mistake", "other"],
  },
  "notifications.announcement.withdrawn": { reason: "required", reasonCodes: ["mistake", "outdated", "other"] },
  "documents.expiryAlert.resolved": { reason: "required", reasonCodes: ["not_required", "handled_outside", "other"] },
  "discipline.violation.dismissed": {
    reason: "required",
    reasonCodes: ["not_proven", "excused", "duplicate", "data_entry_error", "other"],
  },
  "discipline.investigation.corrected": { reason: "required", reasonCodes: ["correction", "other"] },
  "discipline.disciplinaryAction.proposed": {
    reason: "optional",
    reasonCodes: ["ladder_deviation", "on_behalf_request", "paper_request", "correction", "other"],
  },
  "discipline.disciplinaryAction.acknowledged": {
    reason: "optional",
    reasonCodes: ["paper_signed", "refused_with_witness", "other"],
  },
  "discipline.disciplinaryAction.cancelled": {
    reason: "required",
    reasonCodes: ["issued_in_error", "appeal_overturned", "management_decision", "other"],
  },
  "offboarding.termination.created": {
    reason: "required",
    reasonCodes: [
      "employer_termination",
      "contract_end",
      "probation_not_confirmed",
      "retirement",
      "death",
      "mutual_agreement",
    ],
  },
  "offboarding.termination.lastWorkingDayChanged": {
    reason: "required",
    reasonCodes: ["employee_request", "management_decision", "correction", "other"],
  },
  "offboarding.termination.cancelled": {
    reason: "required",
    reasonCodes: ["resignation_withdrawn", "issued_in_error", "dismissal_overturned", "management_decision", "other"],
  },
  "offboarding.clearanceItem.waived": {
    reason: "required",
    reasonCodes: ["not_applicable", "management_decision", "other"],
  },
  "recruitment.vacancy.submitted": {
    reason: "optional",
    reasonCodes: ["on_behalf_request", "paper_request", "correction", "other"],
  },
  "recruitment.vacancy.rejected": { reason: "required", reasonCodes: vacancyRejectReasons },
  "recruitment.vacancy.returned": {
    reason: "required",
    reasonCodes: ["missing_info", "wrong_details", "missing_document", "other"],
  },
  "recruitment.vacancy.visibilityChanged": { reason: "required", reasonCodes: vacancyVisibilityReasons },
  "recruitment.vacancy.held": { reason: "required", reasonCodes: vacancyHoldReasons },
  "recruitment.vacancy.closed": { reason: "required", reasonCodes: vacancyCloseReasons },
  "recruitment.vacancy.hiringManagerChanged": { reason: "required", reasonCodes: hiringManagerChangeReasons },
  "recruitment.candidate.merged": { reason: "required", reasonCodes: candidateMergeReasons },
  "recruitment.candidate.erased": { reason: "required", reasonCodes: candidateEraseReasons },
  "recruitment.candidate.flagged": { reason: "required", reasonCodes: candidateFlagReasons },
  "recruitment.candidate.unflagged": { reason: "required", reasonCodes: candidateFlagReasons },
  "recruitment.application.screened": { reason: "optional", reasonCodes: applicationRejectReasons },
  "recruitment.application.moved": { reason: "optional", reasonCodes: applicationMoveReasons },
  "recruitment.application.rejected": { reason: "required", reasonCodes: applicationRejectReasons },
  "recruitment.application.withdrawn": { reason: "optional", reasonCodes: applicationWithdrawReasons },
  "recruitment.application.hireDecided": { reason: "optional", reasonCodes: hireDecisionReasons },
  "recruitment.interviewRound.cancelled": { reason: "required", reasonCodes: interviewCancelReasons },
  "recruitment.interviewEvaluation.submitted": { reason: "optional", reasonCodes: evaluationOnBehalfReasons },
  "recruitment.interviewEvaluation.corrected": { reason: "required", reasonCodes: evaluationCorrectReasons },
  "recruitment.jobOffer.submitted": {
    reason: "optional",
    reasonCodes: ["on_behalf_request", "paper_request", "correction", "other"],
  },
  "recruitment.jobOffer.declined": { reason: "optional", reasonCodes: offerDeclineReasons },
  "recruitment.jobOffer.withdrawnAfterSend": { reason: "required", reasonCodes: offerWithdrawReasons },
  "recruitment.jobOffer.rejected": { reason: "required", reasonCodes: offerRejectReasons },
  "recruitment.jobOffer.returned": {
    reason: "required",
    reasonCodes: ["missing_info", "wrong_details", "missing_document", "other"],
  },
  "recruitment.onboardingTask.skipped": { reason: "required", reasonCodes: onboardingTaskSkipReasons },
  "recruitment.onboardingTask.reassigned": { reason: "required", reasonCodes: onboardingTaskReassignReasons },
  "onPrem.supportAccess.granted": { reason: "required" },
  "onPrem.supportTunnel.opened": { reason: "required" },
};

/** Any other action takes a free text, or none. */
export const reasonRule = (action: AuditedAction): ReasonRule => ({
  reason: "optional",
  reasonCodes: [],
  ...actionReasons[action],
});
