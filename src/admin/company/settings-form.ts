import * as v from "valibot";
import type { TextValues } from "../../client/prefs/translate";
import { editableSettings, type TenantSettings } from "../../contracts/company-settings";
import type { ChangeTenantSettings } from "../../contracts/company-settings-bodies";
import type { MessageKey } from "../../messages/keys";

export const advanceKeys = [
  "maxAmountBasicMultiple",
  "maxInstallments",
  "minServiceMonths",
  "maxOpenAdvances",
] as const;
export const advanceMost = {
  maxAmountBasicMultiple: 24,
  maxInstallments: 120,
  minServiceMonths: 120,
  maxOpenAdvances: 12,
};

/** The settings of each card, in the order in which they show. */
export const settingsGroups = {
  identity: ["nameAr", "nameEn", "defaultLocale", "timezone", "defaultNumerals", "defaultTheme", "tone"],
  documents: ["documentFooterZarnel", "documentVerifyShowsName"],
  signIn: ["loginMethods"],
  employees: [
    "autoCreateEmployeeUsers",
    "activityShowsRestrictedChanges",
    "timelineSelfDetail",
    "employeeImportFileDays",
  ],
  deadlines: [
    "documentExpiryWarningDays",
    "contractExpiryWarningDays",
    "contractSignatureDays",
    "probationReviewLeadDays",
    "insuranceRegistrationDays",
  ],
  payroll: [
    "payrollPolicyApprovals",
    "payrollHealthNetChangeRate",
    "payrollAllowSameApprover",
    "payrollApprovalSteps",
    "advancePolicy",
  ],
  payslips: ["payslipPublishOn", "payrollSummaryMinGroupSize", "payslipShowsInsuredWage", "cashSheetByBranch"],
} as const;
export type SettingsGroup = keyof typeof settingsGroups;
export type SettingKey = (typeof settingsGroups)[SettingsGroup][number];

/** What stands in the fields: numbers as they are typed, an empty text for a limit that is none. */
export function formOf(settings: TenantSettings) {
  const { loginMethods, payrollApprovalSteps, advancePolicy } = settings;
  const days = Object.fromEntries(dayKeys.map((key) => [key, String(settings[key])])) as Record<DayKey, string>;
  return {
    ...settings,
    ...days,
    nameAr: settings.nameAr ?? "",
    nameEn: settings.nameEn ?? "",
    loginMethods: loginMethods.length === 1 && loginMethods[0] ? loginMethods[0] : ("both" as const),
    payrollPolicyApprovals: String(settings.payrollPolicyApprovals),
    payrollSummaryMinGroupSize: String(settings.payrollSummaryMinGroupSize),
    payrollApprovalSteps: [0, 1, 2].map((slot) => payrollApprovalSteps[slot] ?? ("" as const)),
    advancePolicy: Object.fromEntries(advanceKeys.map((key) => [key, String(advancePolicy[key] ?? "")])) as Record<
      (typeof advanceKeys)[number],
      string
    >,
  };
}
export type SettingsForm = ReturnType<typeof formOf>;

const dayKeys = [...settingsGroups.deadlines, "employeeImportFileDays"] as const;
export type DayKey = (typeof dayKeys)[number];
export const isDayKey = (key: SettingKey): key is DayKey => (dayKeys as readonly string[]).includes(key);

const numberIn = (text: string) => (/^\d+(\.\d{1,2})?$/.test(text.trim()) ? Number(text) : Number.NaN);
const limitIn = (text: string) => (text.trim() ? numberIn(text) : null);

/** What is sent for a setting. */
function sentOf(key: SettingKey, form: SettingsForm): unknown {
  if (key === "nameAr" || key === "nameEn") return form[key].trim() || null;
  if (key === "loginMethods") return form.loginMethods === "both" ? ["password", "code"] : [form.loginMethods];
  if (key === "payrollApprovalSteps") return form.payrollApprovalSteps.filter(Boolean);
  if (key === "payrollHealthNetChangeRate") return form.payrollHealthNetChangeRate.trim();
  if (key === "advancePolicy")
    return Object.fromEntries(advanceKeys.map((name) => [name, limitIn(form.advancePolicy[name])]));
  if (isDayKey(key) || key === "payrollPolicyApprovals" || key === "payrollSummaryMinGroupSize")
    return numberIn(form[key]);
  return form[key];
}

/** The settings of a group that differ from the company's. */
export function settingsDiff(settings: TenantSettings, form: SettingsForm, group: SettingsGroup): ChangeTenantSettings {
  const stored = formOf(settings);
  const changed = settingsGroups[group].filter(
    (key) => JSON.stringify(sentOf(key, form)) !== JSON.stringify(sentOf(key, stored)),
  );
  return Object.fromEntries(changed.map((key) => [key, sentOf(key, form)]));
}

type Wrong = [MessageKey, TextValues?];
/** Of the advances' limits each has a message of its own. */
export type SettingsErrors = { [Name in SettingKey | (typeof advanceKeys)[number]]?: Wrong };

/** What is wrong in a group's fields; the bounds are those that the server keeps. */
export function settingsErrors(form: SettingsForm, group: SettingsGroup): SettingsErrors {
  const errors: SettingsErrors = {};
  const fits = (key: SettingKey) =>
    key in editableSettings && v.is(editableSettings[key as "tone"].schema as v.GenericSchema, sentOf(key, form));
  for (const key of settingsGroups[group]) {
    if (key === "nameAr" || key === "nameEn") {
      if (!form.nameAr.trim() && !form.nameEn.trim()) errors[key] = ["settings.company.nameRequired"];
    } else if (isDayKey(key) || key === "payrollSummaryMinGroupSize") {
      const { min, max } = editableSettings[key];
      const message = isDayKey(key) ? "settings.company.daysInvalid" : "settings.company.minGroupInvalid";
      if (!fits(key)) errors[key] = [message, { min, max }];
    } else if (key === "payrollApprovalSteps") {
      if (!fits(key)) errors[key] = ["settings.company.approvalStepsInvalid"];
    } else if (key === "payrollHealthNetChangeRate") {
      if (!fits(key)) errors[key] = ["settings.company.netChangeRateInvalid"];
    } else if (key === "advancePolicy") {
      for (const name of advanceKeys) {
        const limit = limitIn(form.advancePolicy[name]);
        const isWhole = name === "maxAmountBasicMultiple" || limit === null || Number.isInteger(limit);
        if (limit !== null && !(limit > 0 && limit <= advanceMost[name] && isWhole))
          errors[name] = ["settings.company.advance.invalid", { max: advanceMost[name] }];
      }
    }
  }
  return errors;
}
