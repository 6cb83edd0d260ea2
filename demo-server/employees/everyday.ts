import type * as v from "valibot";
import type { EmployeeUpdateInput } from "../../src/contracts/employees-bodies";
import type { Ground } from "../company";
import { addDays, firstOfNextMonth } from "../core/clock";
import { assign, voidAssignment } from "./assignments";
import { addDependant } from "./dependants";
import { archiveEmployee, correctHireDate, restoreEmployee, updateEmployee } from "./employees";
import { setInsurance, setPay, setTaxStatus, voidPayRow } from "./pay";
import { dismissTidyItem, tidyItems } from "./tidy";

/** What else happens in a company: families grow, people move house, mistakes are made and put right. */
export function planEverydayChanges(company: Ground) {
  const { diary, options, employees, departments, payComponents, taxStatuses, assignments } = company;
  if (options.company === "empty") return;
  const { plan } = diary;
  const hr = company.somebody("hr");
  const component = (code: string) => payComponents.find((each) => each.code === code)?.id ?? "";
  const versionOf = (id: string) => employees.get(id).version;

  const update = (daysAgo: number, place: number, body: v.InferOutput<typeof EmployeeUpdateInput>) =>
    plan(daysAgo, () => {
      const id = employees.idAt(place);
      updateEmployee(company, hr, id, versionOf(id), body);
    });
  update(2, 61, { mobile: "+963970451120" });
  update(5, 27, { address: "دمشق، ركن الدين، بناء 14" });
  update(7, 112, { emergencyContactName: "رهف بلان", emergencyContactRelation: "الأخت" });
  update(10, 45, { passportNumber: "N012884517" });
  update(16, 33, { address: "حلب، الحمدانية، بناء 7" });
  update(21, 88, { mobile: "+963970118734" });
  update(24, 6, { maritalStatus: "married" });
  update(36, 97, { address: "حلب، الفرقان، بناء 22", mobile: "+963970662093" });
  update(46, 19, { healthNotes: "ربو خفيف" });
  update(54, 125, { customFields: { carPlate: "330914 دمشق" } });
  update(67, 120, { address: "اللاذقية، الصليبة، بناء 3" });

  // Whoever marries or has a child pays less tax.
  const growFamily = (daysAgo: number, place: number, relation: "spouse" | "child", nameAr: string) =>
    plan(daysAgo, (day) => {
      const id = employees.idAt(place);
      const { spouseAllowance = false, childrenCount = 0 } = taxStatuses.inForce(id) ?? {};
      const isBirth = relation === "child";
      addDependant(company, hr, id, { relation, nameAr, birthDate: isBirth ? addDays(day, -9) : null });
      setTaxStatus(company, hr, id, {
        spouseAllowance: spouseAllowance || !isBirth,
        childrenCount: childrenCount + (isBirth ? 1 : 0),
        taxBearer: "employee",
        effectiveFrom: day,
        reasonCode: isBirth ? "birth" : "marriage",
      });
    });
  growFamily(4, 62, "child", "شام الحموي");
  growFamily(24, 6, "spouse", "وسام البيطار");
  growFamily(31, 26, "child", "ورد المسالمة");
  growFamily(58, 109, "child", "آدم البارودي");

  // Entered on one day, taken back on the next.
  const byMistake = { reasonCode: "data_entry_error" };
  let mistake = "";
  plan(20, (effectiveFrom) => {
    const money = { amount: "475000", currency: "SYP" as const, payComponentId: component("basic") };
    mistake = setPay(company, hr, employees.idAt(47), { ...money, effectiveFrom, reasonCode: "performance" }).id;
  });
  plan(19, () => voidPayRow(company, hr, "pay-component-values", mistake, byMistake));
  plan(15, (effectiveFrom) => {
    const id = employees.idAt(44);
    const { branchId, jobTitleId } = assignments.inForce(id) ?? { branchId: "", jobTitleId: "" };
    const departmentId = departments.find(({ nameEn }) => nameEn === "Marketing")?.id ?? "";
    const place = { branchId, departmentId, jobTitleId, effectiveFrom, reasonCode: "transfer" };
    mistake = assign(company, hr, id, place).id;
  });
  plan(14, () => voidAssignment(company, hr, mistake, { reasonCode: "other", reason: "كان المقصود موظف تاني" }));
  plan(30, (endDate) => {
    const id = employees.idAt(94);
    archiveEmployee(company, hr, id, versionOf(id), { endDate, reasonCode: "duplicate" });
  });
  plan(29, () => {
    const id = employees.idAt(94);
    restoreEmployee(company, hr, id, versionOf(id), { reasonCode: "archived_by_mistake" });
  });
  plan(63, () => {
    const id = employees.idAt(117);
    const hireDate = addDays(employees.get(id).hireDate, -10);
    correctHireDate(company, hr, id, versionOf(id), { hireDate, ...byMistake });
  });

  plan(39, (effectiveFrom) => {
    const phone = { payComponentId: component("phone"), currency: "SYP" as const, amount: null };
    setPay(company, hr, employees.idAt(17), { ...phone, effectiveFrom, reasonCode: "allowance_removed" });
  });
  plan(49, (effectiveFrom) => {
    const insuredWage = { amount: "15000", currency: "SYP" as const };
    const body = { insured: true, basis: "partial" as const, insuredWage, effectiveFrom, reasonCode: "wage_update" };
    setInsurance(company, hr, employees.idAt(12), body);
  });
  plan(12, () => {
    const employee = employees.get(employees.idAt(103));
    for (const { ruleKey, employeeId, fingerprint } of tidyItems(company, hr, employee))
      dismissTidyItem(company, hr, { ruleKey, employeeId, fingerprint, reasonCode: "handled_outside" });
  });
  // A raise that is still to come.
  plan(2, (day) => {
    const id = employees.idAt(31);
    const money = { amount: "43500", currency: "SYP" as const, payComponentId: component("basic") };
    setPay(company, hr, id, { ...money, effectiveFrom: firstOfNextMonth(day), reasonCode: "performance" });
  });
}
