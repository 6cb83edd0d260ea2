// Lists that several families share. On their own, so that a page that offers one downloads no records for it.
export const genders = ["male", "female"] as const;
export const contractTypes = ["fixed", "indefinite"] as const;
export const custodyConditions = ["new", "used", "needs_repair"] as const;
/** What a step of a request asks of its people. */
export const stepActions = ["decide", "fulfil", "acknowledge", "confirm"] as const;
/** How much a work item or a notification wants of its reader. */
export const notificationCategories = ["info", "action", "urgent"] as const;
/** How much of the payroll a grant shows. */
export const payrollVisibilities = ["totals", "anonymized", "full"] as const;
export const paymentMethods = ["bank", "cash", "sham_cash"] as const;
export const exchangeRateKinds = ["company_rate", "central_bank", "manual"] as const;
/** Why an employee's pay no longer matches its inputs. */
export const payrollStaleReasons = [
  "pay_profile",
  "attendance",
  "leave",
  "assignment",
  "payment_plan",
  "payment_account",
  "entries",
  "advance",
  "mission",
  "exchange_rate_changed",
  "rules_changed",
  "employee_added",
  "employee_removed",
] as const;
export const punchDirections = ["in", "out"] as const;
export const kioskMethods = ["pin", "card", "badge_qr"] as const;
export const overtimeKinds = ["regular", "night", "holiday_hour", "rest_day", "holiday_day"] as const;
/** Counted in days, the others in hours. */
export const dayOvertimeKinds = ["rest_day", "holiday_day"] as const;
export const leaveApprovalStepKinds = ["manager", "hr"] as const;
/** Whether leave may be taken as it accrues, or all that will have accrued by the year's end. */
export const leaveBookings = ["accrued", "year_end"] as const;
export const missionScopes = ["domestic", "abroad"] as const;
export const advancePurposes = ["salary", "mission"] as const;
export const disbursementMethods = ["cash", "transfer"] as const;
export const vacancyStatuses = [
  "draft",
  "pending_approval",
  "returned",
  "rejected",
  "withdrawn",
  "open",
  "on_hold",
  "closed",
] as const;
export const applicationSources = ["internal", "referral", "public_link", "manual"] as const;
export const offerLanguages = ["ar", "en"] as const;
export const offerStatuses = [
  "draft",
  "pending_approval",
  "returned",
  "rejected",
  "approved",
  "sent",
  "accepted",
  "declined",
  "expired",
  "withdrawn",
] as const;
