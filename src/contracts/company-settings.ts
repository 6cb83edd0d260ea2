import * as v from "valibot";
import { boolean, email, unique, wholeFrom } from "./body";
import { locale, matching, names, numerals, oneOf, record, theme, whole } from "./values";

/** What a setting may be, and what it is until the company sets it. */
export const setting = <Schema extends v.GenericSchema>(schema: Schema, standard: v.InferInput<Schema>) => ({
  schema,
  /** Copied at each reading, so that who changes it changes nobody else's. */
  get default() {
    return structuredClone(standard);
  },
});

/** A whole number, with its bounds for the form. */
export const wholeSetting = (min: number, max: number, standard: number) => ({
  ...setting(wholeFrom(min, max), standard),
  min,
  max,
});

/** One or more of the options, each once; at first all of them. */
export const listSetting = <const Option extends string>(options: readonly Option[]) =>
  setting(v.pipe(v.array(oneOf(options)), v.minLength(1, "INVALID_VALUE"), unique()), [...options]);

const limit = (most: number) => v.nullable(wholeFrom(1, most));
const noLimits = { maxAmountBasicMultiple: null, maxInstallments: null, minServiceMonths: null, maxOpenAdvances: null };

/** The settings that the company edits itself. `settings-registry.ts` has them all. */
export const editableSettings = {
  defaultNumerals: setting(numerals, "latn"),
  defaultTheme: setting(theme, "system"),
  tone: setting(oneOf(["warm", "formal"]), "warm"),
  loginMethods: listSetting(["password", "code"]),
  payrollAllowSameApprover: setting(boolean, false),
  activityShowsRestrictedChanges: setting(boolean, false),
  documentExpiryWarningDays: wholeSetting(1, 365, 30),
  contractExpiryWarningDays: wholeSetting(1, 365, 45),
  contractSignatureDays: wholeSetting(1, 90, 14),
  probationReviewLeadDays: wholeSetting(0, 60, 14),
  insuranceRegistrationDays: wholeSetting(1, 365, 30),
  autoCreateEmployeeUsers: setting(boolean, false),
  timelineSelfDetail: setting(oneOf(["basic", "full"]), "basic"),
  employeeImportFileDays: wholeSetting(1, 30, 7),
  payrollPolicyApprovals: wholeSetting(0, 3, 1),
  documentFooterZarnel: setting(boolean, true),
  payrollApprovalSteps: listSetting(["hr", "finance", "executive"]),
  payrollHealthNetChangeRate: setting(
    v.pipe(
      matching(/^\d+(\.\d{1,2})?$/, "INVALID_DECIMAL"),
      v.check((share) => !(Number(share) < 0.05), "TOO_SMALL"),
      v.check((share) => !(Number(share) > 5), "TOO_BIG"),
    ),
    "0.40",
  ),
  advancePolicy: setting(
    record({
      maxAmountBasicMultiple: v.nullable(v.pipe(v.number(), v.gtValue(0, "TOO_SMALL"), v.maxValue(24, "TOO_BIG"))),
      maxInstallments: limit(120),
      minServiceMonths: limit(120),
      maxOpenAdvances: limit(12),
    }),
    noLimits,
  ),
  payslipPublishOn: setting(oneOf(["locked", "paid"]), "paid"),
  payslipShowsInsuredWage: setting(boolean, false),
  payrollSummaryMinGroupSize: wholeSetting(1, 10, 3),
  cashSheetByBranch: setting(boolean, true),
  documentVerifyShowsName: setting(boolean, true),
  replyToEmail: setting(v.nullable(email), null),
};

type Settings = typeof editableSettings;
type Optional = {
  [Name in keyof Settings]: v.OptionalSchema<Settings[Name]["schema"], () => Settings[Name]["default"]>;
};
const optional = Object.fromEntries(
  Object.entries(editableSettings).map(([name, own]) => [
    name,
    v.optional(own.schema as v.GenericSchema, () => own.default),
  ]),
) as Optional;

export const TenantSettings = record({
  ...names,
  defaultLocale: locale,
  timezone: v.string(),
  version: v.pipe(whole, v.minValue(1)),
  ...optional,
  // Five are always sent.
  defaultNumerals: numerals,
  defaultTheme: theme,
  tone: editableSettings.tone.schema,
  loginMethods: editableSettings.loginMethods.schema,
  payrollAllowSameApprover: boolean,
});
export type TenantSettings = v.InferOutput<typeof TenantSettings>;
