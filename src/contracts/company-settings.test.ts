import * as v from "valibot";
import { expect, test } from "vitest";
import { editableSettings, TenantSettings } from "./company-settings";
import { ChangeTenantSettings } from "./company-settings-bodies";
import { failures } from "./failures";
import { companySettings } from "./settings-registry";

const limits = { maxAmountBasicMultiple: null, maxInstallments: null, minServiceMonths: null, maxOpenAdvances: null };

test.each([
  [{}, ["REQUIRED"]],
  [{ nameAr: null }, []],
  [{ version: 3 }, ["REQUIRED"]],
  [{ tone: null, replyToEmail: null }, []],
  [{ replyToEmail: "hr at example.com" }, ["replyToEmail INVALID_FORMAT"]],
  [{ loginMethods: [] }, ["loginMethods INVALID_VALUE"]],
  [{ loginMethods: ["password", "password"] }, ["loginMethods INVALID_VALUE"]],
  [{ contractSignatureDays: 91 }, ["contractSignatureDays TOO_BIG"]],
  [{ payrollHealthNetChangeRate: "0.04" }, ["payrollHealthNetChangeRate TOO_SMALL"]],
  [{ payrollHealthNetChangeRate: "5.01" }, ["payrollHealthNetChangeRate TOO_BIG"]],
  [{ payrollHealthNetChangeRate: "0.400" }, ["payrollHealthNetChangeRate INVALID_DECIMAL"]],
  [{ payrollHealthNetChangeRate: ".5" }, ["payrollHealthNetChangeRate INVALID_DECIMAL"]],
  [{ payrollHealthNetChangeRate: "5.00" }, []],
  [{ advancePolicy: { ...limits, maxAmountBasicMultiple: 1.5 } }, []],
  [{ advancePolicy: { ...limits, maxInstallments: 1.5 } }, ["advancePolicy.maxInstallments INVALID_VALUE"]],
  [{ advancePolicy: { ...limits, maxAmountBasicMultiple: 0 } }, ["advancePolicy.maxAmountBasicMultiple TOO_SMALL"]],
])("the settings changed to %j", (body, expected) => {
  expect(failures(ChangeTenantSettings, body)).toEqual(expected);
});

test("settings that the server leaves out read as their defaults, the first ones must come", () => {
  const sent = {
    nameAr: "شركة",
    nameEn: null,
    defaultLocale: "ar",
    timezone: "Asia/Damascus",
    version: 1,
    defaultNumerals: "latn",
    defaultTheme: "system",
    tone: "warm",
    payrollAllowSameApprover: false,
    loginMethods: ["code"],
  };
  const settings = v.parse(TenantSettings, sent);
  expect(settings).toMatchObject({ contractSignatureDays: 14, loginMethods: ["code"], advancePolicy: limits });
  settings.payrollApprovalSteps.pop();
  expect(v.parse(TenantSettings, sent).payrollApprovalSteps).toEqual(["hr", "finance", "executive"]);
  expect(failures(TenantSettings, { ...sent, tone: undefined })).toEqual(["tone REQUIRED"]);
});

test("a form reads a setting's bounds", () => {
  expect(editableSettings.probationReviewLeadDays).toMatchObject({ min: 0, max: 60, default: 14 });
});

const [manager, hr] = companySettings.clearanceChecklist.default;

test.each([
  ["disabledRequestTypes", ["letter", "letter"], []],
  ["disabledRequestTypes", ["letter", "overtime"], ["INVALID_VALUE"]],
  ["disabledRequestTypes", ["lunch"], ["0 INVALID_VALUE"]],
  ["notificationQuietHours", { from: "21:00", to: "24:00" }, ["to INVALID_FORMAT"]],
  ["clearanceChecklist", [manager, hr], []],
  ["clearanceChecklist", [hr, { ...manager, code: "hr" }], ["INVALID_VALUE"]],
  ["clearanceChecklist", [{ ...hr, code: "1st" }], ["0.code INVALID_FORMAT"]],
  ["clearanceChecklist", Array.from({ length: 21 }, (_, n) => ({ ...hr, code: `item_${n}` })), ["TOO_BIG"]],
] as const)("%#: the setting %s", (name, value, expected) => {
  expect(failures(companySettings[name].schema, value)).toEqual(expected);
});

test("a changed default stays with who changed it", () => {
  companySettings.clearanceChecklist.default.pop();
  expect(companySettings.clearanceChecklist.default).toHaveLength(3);
});
