import { expect, test } from "vitest";
import { localIsoDate } from "../../client/prefs/days";
import type { EmployeeInsurance } from "../../contracts/pay-profile";
import { bodyOfInsurance, checkInsurance, type InsuranceForm, insuranceForm } from "./insurance-form";

const effectiveFrom = localIsoDate();
const current = {
  insured: true,
  basis: "partial",
  insuredWage: { amount: "150.5000", currency: "SYP" },
  registeredOn: "2024-03-01",
} as EmployeeInsurance;

test.each<[string, EmployeeInsurance | null, Partial<InsuranceForm>, object]>([
  [
    "what was",
    current,
    {},
    {
      insured: true,
      basis: "partial",
      registeredOn: "2024-03-01",
      insuredWage: { amount: "150.5", currency: "SYP" },
    },
  ],
  [
    "no wage for the full salary",
    current,
    { basis: "full" },
    { insured: true, basis: "full", registeredOn: "2024-03-01" },
  ],
  ["nothing else of who is not insured", current, { insured: false }, { insured: false }],
  [
    "a first wage",
    null,
    { insuredWage: " 900 " },
    { insured: true, basis: "partial", registeredOn: null, insuredWage: { amount: "900", currency: "SYP" } },
  ],
])("an insurance is sent with %s", (_, from, changes, expected) => {
  const form = { ...insuranceForm(from), ...changes };
  expect(Object.values(checkInsurance(form)).some(Boolean)).toBe(false);
  expect(bodyOfInsurance(form)).toEqual({ ...expected, effectiveFrom });
});

test("a fixed wage must be an amount", () => {
  expect(checkInsurance(insuranceForm(null)).insuredWage).toBe("employees.pay.amountInvalid");
});
