// Why something in recruitment was done, in the order in which the reasons are offered.
export const vacancyRejectReasons = ["no_budget", "not_needed", "internal_solution", "restructure", "other"] as const;
export const vacancyVisibilityReasons = [
  "confidential_replacement",
  "sensitive_role",
  "before_announcement",
  "open_to_all",
  "internal_first",
  "external_only",
  "other",
] as const;
export const vacancyHoldReasons = ["budget_freeze", "restructure", "hiring_manager_change", "other"] as const;
export const vacancyCloseReasons = ["no_longer_needed", "budget", "internal_solution", "other"] as const;
export const hiringManagerChangeReasons = ["manager_left", "restructure", "other"] as const;
export const candidateMergeReasons = ["duplicate", "other"] as const;
export const candidateFlagReasons = [
  "misconduct",
  "false_information",
  "no_show",
  "candidate_request",
  "other",
] as const;
export const candidateEraseReasons = ["candidate_request", "retention", "other"] as const;
export const applicationRejectReasons = [
  "not_qualified",
  "experience",
  "salary_expectation",
  "failed_interview",
  "culture_fit",
  "position_filled",
  "position_cancelled",
  "no_response",
  "other",
] as const;
export const applicationMoveReasons = ["reconsidered", "entered_by_mistake", "other"] as const;
export const applicationWithdrawReasons = [
  "candidate_request",
  "accepted_elsewhere",
  "no_response",
  "employment_ended",
  "other",
] as const;
export const hireDecisionReasons = ["manager_agreed_offline", "other"] as const;
export const interviewCancelReasons = ["candidate_request", "panel_unavailable", "position_closed", "other"] as const;
export const evaluationOnBehalfReasons = ["paper_form", "other"] as const;
export const evaluationCorrectReasons = ["wrong_score", "wrong_candidate", "other"] as const;
export const offerRejectReasons = ["above_budget", "wrong_terms", "candidate_concern", "other"] as const;
export const offerDeclineReasons = ["salary", "other_offer", "location", "personal", "no_reason", "other"] as const;
export const offerWithdrawReasons = ["candidate_unresponsive", "position_cancelled", "terms_changed", "other"] as const;
export const onboardingTaskSkipReasons = ["not_applicable", "done_outside", "other"] as const;
export const onboardingTaskReassignReasons = ["absence", "workload", "wrong_person", "other"] as const;
