import type { CheckSeverity } from "./payroll-runs";

/** What the server looks at before a month's run is opened. */
export const payrollReadinessChecks = {
  attendance_month_open: "blocking",
  attendance_blockers: "warning",
  pending_leave_requests: "warning",
  exchange_rate_missing: "blocking",
  rule_pack_unresolved: "blocking",
  rules_pending_accountant: "info",
  pending_policy_proposal: "warning",
  pay_profile_missing: "blocking",
  payment_plan_missing: "info",
  payment_account_pending: "info",
  insurance_undecided: "warning",
  previous_run_not_locked: "warning",
  pending_retro_candidates: "info",
  pending_retro_items: "info",
  leavers_this_month: "info",
  mission_return_unconfirmed: "warning",
  mission_policy_missing: "info",
  run_exists: "info",
} as const satisfies Record<string, CheckSeverity>;

/** What it looks at once a run is calculated. */
export const payrollHealthChecks = {
  ENGINE_INPUT_ERROR: "blocking",
  NET_NEGATIVE: "blocking",
  EMPLOYEE_SET_CHANGED: "blocking",
  ZERO_NET: "warning",
  NET_CHANGE_LARGE: "warning",
  INPUTS_CHANGED_SINCE_FREEZE: "warning",
  RULES_CHANGED: "warning",
  BELOW_MINIMUM_WAGE: "warning",
  TAX_BASE_INSURED: "warning",
  PAYMENT_ACCOUNT_NOT_CONFIRMED: "info",
  ADVANCE_INSTALLMENT_REDUCED: "info",
  PENALTY_CAPPED: "info",
  PAYMENT_FIXED_EXCEEDS_NET: "info",
  RULES_PENDING_ACCOUNTANT: "info",
  TAX_EMPLOYER_BORNE: "info",
  NEW_EMPLOYEE: "info",
  LEAVER_WITHOUT_SETTLEMENT: "info",
  RETRO_INCLUDED: "info",
  SETTLEMENT_DEFERRED: "info",
} as const satisfies Record<string, CheckSeverity>;
