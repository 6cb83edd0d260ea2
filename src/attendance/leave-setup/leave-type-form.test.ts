/*
 * Tests the pure functions behind the leave type form: reading typed days, judging the form and
 * building what is sent. The last two tests share one base form, a new per_event type without
 * days, and each case overrides only what it is about.
 */
import { expect, test } from "vitest";
import type { LeaveType } from "../../contracts/leave-types";
import {
  bodyOfLeaveType,
  changesOfLeaveType,
  checkLeaveType,
  leaveTypeForm,
  parseEntitlementDays,
} from "./leave-type-form";

test("how the typed days are read depends on where a type's days come from", () => {
  const occasions = { kind: "per_event", days: [], maxOccurrences: 3 } as const;
  const yearly = { kind: "yearly_allowance", days: "6" } as const;
  const uncapped = { kind: "unlimited", maxDaysPerYear: null } as const;
  // The second text has Arabic commas and the third only spaces, doubled and at the ends, yet all
  // give the same list.
  for (const typed of ["120, 90, 75", "120، 90، 75", " 120 90  75 "])
    expect(parseEntitlementDays({ ...occasions, days: [] }, typed)).toEqual({
      ...occasions,
      days: ["120", "90", "75"],
    });
  expect(parseEntitlementDays(yearly, "12.5")).toEqual({ kind: "yearly_allowance", days: "12.5" });
  expect(parseEntitlementDays(uncapped, "")).toEqual(uncapped);
  for (const typed of ["5, 6", "", "0", "-3", "x"]) expect(parseEntitlementDays(yearly, typed)).toBeNull();
  // Empty text is not among these because it means no cap, while a zero cap is refused.
  for (const typed of ["5, 6", "0"]) expect(parseEntitlementDays(uncapped, typed)).toBeNull();
});

const form = { ...leaveTypeForm(null), code: "exam", nameEn: "Exams", kind: "per_event" as const };

test("only a type for occasions is saved without days, and only switched off", () => {
  // Gives the error for the days alone: a translation key when they are wrong, false when they are
  // accepted.
  const wrongDays = (change: Partial<typeof form>) => checkLeaveType(null)({ ...form, ...change }).days;
  expect(wrongDays({})).toBe("leave.types.daysRequired");
  expect(wrongDays({ active: false })).toBe(false);
  // The cast is needed because the base form fixes its kind to the literal per_event.
  expect(wrongDays({ kind: "yearly_allowance" as never, active: false })).toBe("leave.types.daysInvalid");
});

test("what is sent of a new type and of a changed one", () => {
  expect(bodyOfLeaveType({ ...form, days: "3 2", payPercent: "75" })).toMatchObject({
    code: "custom_exam",
    nameAr: null,
    entitlement: { kind: "per_event", days: ["3", "2"] },
    payTiers: [{ fromDay: 1, rate: "0.75" }],
    requiresAttachmentAfterDays: null,
  });
  // Only the entitlement is filled in, as changesOfLeaveType reads nothing else of the stored
  // type.
  const stored = { entitlement: { kind: "per_event", days: ["3"], maxOccurrences: null } } as unknown as LeaveType;
  expect(changesOfLeaveType(stored, { ...form, days: "", active: false })).not.toHaveProperty("entitlement");
  expect(changesOfLeaveType(stored, { ...form, days: "4" })).toMatchObject({ entitlement: { days: ["4"] } });
});
