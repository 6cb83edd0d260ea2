import * as v from "valibot";
import { boolean, wholeFrom } from "./body";
import { ClearanceChecklist, defaultClearanceChecklist } from "./clearance-checklist";
import { editableSettings, listSetting, setting, wholeSetting } from "./company-settings";
import { requestType } from "./request-types";
import { day, id, matching, oneOf, record, timeOfDay } from "./values";

const countFrom1 = wholeFrom(1, Number.MAX_SAFE_INTEGER);
const kept = v.optional(record({ deleteAfterDays: countFrom1 }));
/** How long personal data is kept; what has no rule stays. */
export const DataRetention = record({ punchSelfie: kept, punchLocation: kept, inactiveCandidate: kept });
export type DataRetention = v.InferOutput<typeof DataRetention>;

const alwaysOn: readonly string[] = ["leave", "attendance_correction", "overtime", "shift_swap"];
const price = matching(/^\d{1,6}(\.\d{1,4})?$/);

/** Every setting of a company. Those that follow `editableSettings` are the server's own, or have a page of their own. */
export const companySettings = {
  ...editableSettings,

  dataRetention: setting(DataRetention, {
    punchSelfie: { deleteAfterDays: 90 },
    punchLocation: { deleteAfterDays: 90 },
  }),
  reportExportRetentionDays: wholeSetting(1, 365, 30),

  punchSources: listSetting(["mobile", "qr", "kiosk", "device"]),
  punchRequireLocation: setting(boolean, true),
  punchRequireSelfie: setting(boolean, false),
  kioskPhoto: setting(boolean, false),
  qrMaxAgeSeconds: wholeSetting(15, 60, 30),
  attendanceCorrectionMaxAgeDays: wholeSetting(1, 90, 14),
  missingPunchReminder: setting(boolean, true),
  duplicatePunchWindowMinutes: wholeSetting(0, 30, 3),
  deviceOfflineAlertMinutes: wholeSetting(10, 1440, 30),
  deviceClockToleranceSeconds: wholeSetting(30, 3600, 120),

  leaveTrackingStartsOn: setting(v.nullable(day), null),
  teamAbsenceWarnPercent: wholeSetting(1, 100, 50),
  leaveTypeVisibleToColleaguesDefault: setting(boolean, false),

  disabledRequestTypes: setting(
    v.pipe(
      v.array(requestType),
      v.check((types) => !types.some((type) => alwaysOn.includes(type)), "INVALID_VALUE"),
    ),
    [],
  ),
  ticketReopenDays: wholeSetting(1, 30, 7),
  letterDefaultSignerUserId: setting(v.nullable(id), null),
  missionReturnConfirmedBy: setting(oneOf(["manager", "self"]), "manager"),
  notificationQuietHours: setting(v.nullable(record({ from: timeOfDay, to: timeOfDay })), {
    from: "21:00",
    to: "08:00",
  }),
  expiryAlertNotifyManager: setting(boolean, false),

  disciplineSuggestions: setting(
    v.nullable(
      record({
        lateDays: countFrom1,
        absentDays: countFrom1,
      }),
    ),
    { lateDays: 3, absentDays: 1 },
  ),
  disciplineInvestigationFromRank: wholeSetting(1, 50, 3),
  disciplineAppealDays: wholeSetting(1, 60, 7),

  noticePeriodDays: setting(record({ resignation: wholeFrom(0, 365), employer: wholeFrom(0, 365) }), {
    resignation: 30,
    employer: 30,
  }),
  clearanceChecklist: setting(ClearanceChecklist, defaultClearanceChecklist),
  clearanceOpensDaysBefore: wholeSetting(0, 60, 5),
  insuranceDeregistrationDays: wholeSetting(1, 90, 7),
  experienceCertificateLanguages: listSetting(["ar", "en"]),

  vessaUserDailyQuestions: wholeSetting(1, 500, 30),
  vessaMonthlyTokenLimit: setting(v.nullable(countFrom1), null),
  vessaPricePerMillionTokens: setting(
    v.nullable(record({ input: price, output: price, currency: oneOf(["USD"]) })),
    null,
  ),
  vessaRetentionDays: wholeSetting(7, 3650, 90),

  recruitmentPublicApplyDailyCap: wholeSetting(10, 2000, 200),
  recruitmentOfferValidityDays: wholeSetting(1, 30, 7),

  onPremHeartbeat: setting(record({ enabled: boolean }), { enabled: false }),
  backupOverdueHours: wholeSetting(24, 168, 48),
};
