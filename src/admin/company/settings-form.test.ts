import * as v from "valibot";
import { expect, test } from "vitest";
import { TenantSettings } from "../../contracts/company-settings";
import { formOf, type SettingsForm, type SettingsGroup, settingsDiff, settingsErrors } from "./settings-form";

const settings = v.parse(TenantSettings, {
  nameAr: "الياسمين",
  nameEn: null,
  defaultLocale: "ar",
  timezone: "Asia/Damascus",
  version: 3,
  defaultNumerals: "latn",
  defaultTheme: "system",
  tone: "warm",
  loginMethods: ["code", "password"],
  payrollAllowSameApprover: false,
  advancePolicy: { maxAmountBasicMultiple: 2, maxInstallments: null, minServiceMonths: null, maxOpenAdvances: null },
});
const form = formOf(settings);
const noLimits = { maxAmountBasicMultiple: "", maxInstallments: "", minServiceMonths: "", maxOpenAdvances: "" };

test.each<[SettingsGroup, Partial<SettingsForm>, object]>([
  ["identity", {}, {}],
  ["identity", { tone: "formal" }, { tone: "formal" }],
  ["identity", { nameAr: " الياسمين ", nameEn: " Jasmine " }, { nameEn: "Jasmine" }],
  ["signIn", { loginMethods: "both" }, {}],
  ["signIn", { loginMethods: "code" }, { loginMethods: ["code"] }],
  ["deadlines", { probationReviewLeadDays: "0" }, { probationReviewLeadDays: 0 }],
  ["payroll", { payrollApprovalSteps: ["finance", "", "hr"] }, { payrollApprovalSteps: ["finance", "hr"] }],
  ["payroll", { payrollHealthNetChangeRate: " 0.50 " }, { payrollHealthNetChangeRate: "0.50" }],
  [
    "payroll",
    { advancePolicy: noLimits },
    {
      advancePolicy: {
        maxAmountBasicMultiple: null,
        maxInstallments: null,
        minServiceMonths: null,
        maxOpenAdvances: null,
      },
    },
  ],
  ["payslips", { tone: "formal", cashSheetByBranch: false }, { cashSheetByBranch: false }],
])("%s with %o sends %o", (group, change, body) => {
  expect(settingsDiff(settings, { ...form, ...change }, group)).toEqual(body);
});

test.each<[SettingsGroup, Partial<SettingsForm>, string[]]>([
  ["identity", { nameAr: " " }, ["nameAr", "nameEn"]],
  ["payslips", { nameAr: " " }, []],
  [
    "deadlines",
    { documentExpiryWarningDays: "400", contractSignatureDays: "" },
    ["documentExpiryWarningDays", "contractSignatureDays"],
  ],
  ["employees", { employeeImportFileDays: "31" }, ["employeeImportFileDays"]],
  ["payroll", { payrollHealthNetChangeRate: "0.045" }, ["payrollHealthNetChangeRate"]],
  [
    "payroll",
    { payrollHealthNetChangeRate: "5.01", payrollApprovalSteps: ["", "", ""] },
    ["payrollHealthNetChangeRate", "payrollApprovalSteps"],
  ],
  [
    "payroll",
    { advancePolicy: { ...noLimits, maxInstallments: "0", minServiceMonths: "1.5" } },
    ["maxInstallments", "minServiceMonths"],
  ],
  ["payroll", { advancePolicy: { ...noLimits, maxAmountBasicMultiple: "1.5" } }, []],
])("%s with %o is wrong at %o", (group, change, wrong) => {
  expect(Object.keys(settingsErrors({ ...form, ...change }, group))).toEqual(wrong);
});
