import type { FormErrors } from "../../client/kit/use-form";
import { localIsoDate } from "../../client/prefs/days";
import type { EmployeeInsurance, insuranceBases } from "../../contracts/pay-profile";
import type { SetEmployeeInsurance } from "../../contracts/pay-profile-bodies";
import { isAmount, trimTrailingZeros } from "../amounts";

export const insuranceForm = (current: EmployeeInsurance | null, effectiveFrom = localIsoDate()) => ({
  insured: current?.insured ?? true,
  basis: (current?.basis ?? "partial") as (typeof insuranceBases)[number],
  insuredWage: trimTrailingZeros(current?.insuredWage?.amount ?? ""),
  registeredOn: current?.registeredOn ?? "",
  effectiveFrom,
});
export type InsuranceForm = ReturnType<typeof insuranceForm>;

/** Only who is insured on a fixed wage has one. */
export const hasInsuredWage = ({ insured, basis }: InsuranceForm) => insured && basis === "partial";

export const checkInsurance = (form: InsuranceForm): FormErrors<InsuranceForm> => ({
  insuredWage: hasInsuredWage(form) && !isAmount(form.insuredWage) && "employees.pay.amountInvalid",
  effectiveFrom: !form.effectiveFrom && "employees.form.required",
});

export function bodyOfInsurance(form: InsuranceForm): SetEmployeeInsurance {
  const { insured, basis, insuredWage, registeredOn, effectiveFrom } = form;
  return {
    insured,
    effectiveFrom,
    ...(insured && { basis, registeredOn: registeredOn || null }),
    ...(hasInsuredWage(form) && { insuredWage: { amount: insuredWage.trim(), currency: "SYP" } }),
  };
}
