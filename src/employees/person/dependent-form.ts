import { bodyOf } from "../../client/kit/body";
import type { FormErrors } from "../../client/kit/use-form";
import type { Dependant } from "../../contracts/dependants";
import type { CreateDependant } from "../../contracts/dependants-bodies";

export type DependentForm = {
  relation: Dependant["relation"] | "";
  nameAr: string;
  nameEn: string;
  birthDate: string;
  /** Null until the box is touched for a spouse of whom nobody knows it. */
  isWorking: boolean | null;
};

export const dependentForm = (dependent: Dependant | null): DependentForm => ({
  relation: dependent?.relation ?? "",
  nameAr: dependent?.nameAr ?? "",
  nameEn: dependent?.nameEn ?? "",
  birthDate: dependent?.birthDate ?? "",
  isWorking: dependent ? dependent.isWorking : false,
});

export function checkDependent({ relation, nameAr, nameEn }: DependentForm): FormErrors<DependentForm> {
  const isNameless = !nameAr.trim() && !nameEn.trim() && ("org.fields.nameRequired" as const);
  return { relation: !relation && "employees.form.required", nameAr: isNameless, nameEn: isNameless };
}

export const bodyOfDependent = (form: DependentForm): CreateDependant =>
  bodyOf({ ...form, isWorking: form.relation === "spouse" ? form.isWorking : null }, null);
