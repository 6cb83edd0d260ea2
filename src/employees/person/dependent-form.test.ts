import { expect, test } from "vitest";
import type { Dependant } from "../../contracts/dependants";
import { bodyOfDependent, checkDependent, dependentForm } from "./dependent-form";

const spouse = { relation: "spouse", nameAr: null, nameEn: "Lina", birthDate: null, isWorking: null } as Dependant;

test("whether a spouse works stays unknown until somebody says it", () => {
  const form = dependentForm(spouse);
  expect(bodyOfDependent(form)).toEqual({
    relation: "spouse",
    nameAr: null,
    nameEn: "Lina",
    birthDate: null,
    isWorking: null,
  });
  expect(bodyOfDependent({ ...form, isWorking: false }).isWorking).toBe(false);
  expect(bodyOfDependent({ ...form, isWorking: true, relation: "child" }).isWorking).toBe(null);
  expect(bodyOfDependent({ ...dependentForm(null), relation: "spouse", nameAr: "لينا" }).isWorking).toBe(false);
});

test("one name is enough", () => {
  const wrong = (change: object) =>
    Object.entries(checkDependent({ ...dependentForm(null), relation: "child", ...change })).flatMap(([name, error]) =>
      error ? name : [],
    );
  expect(wrong({ nameEn: "Lina" })).toEqual([]);
  expect(wrong({ nameAr: " " })).toEqual(["nameAr", "nameEn"]);
  expect(wrong({ nameAr: "لينا", relation: "" })).toEqual(["relation"]);
});
