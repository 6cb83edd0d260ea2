/*
 * Tests the pure functions behind roster editing: how changes are collected and shown over saved
 * plans, which of them remain after a save, and how a plan travels as drag text.
 */
import { expect, test } from "vitest";
import { type Changes, cellOf, change, dragText, planIn, planInDrag, plansOf, withoutSaved } from "./roster-changes";

/**
 * Can be shared by the tests because change copies the map and leaves its input as it was.
 */
const none: Changes = new Map();

test("a cell set twice is sent once, in the place of its first change", () => {
  let changes = change(none, "a", "2026-04-05", "morning");
  changes = change(changes, "b", "2026-04-05", null);
  changes = change(changes, "a", "2026-04-05", undefined);
  expect([...changes.values()]).toEqual([
    { employeeId: "a", workDate: "2026-04-05", shiftId: null, remove: true },
    { employeeId: "b", workDate: "2026-04-05", shiftId: null },
  ]);
  // The saved night shift of a is hidden by the removal, b shows the unsaved day off as null, and
  // c has neither an entry nor a change.
  const entries = [{ id: "1", employeeId: "a", workDate: "2026-04-05", shiftId: "night", noteAr: null, noteEn: null }];
  const shown = (person: string) => planIn(cellOf(person, "2026-04-05"), plansOf({ entries }), changes);
  expect([shown("a"), shown("b"), shown("c")]).toEqual([undefined, null, undefined]);
});

test("what was changed again while it was saved is still to be saved", () => {
  // The entry of a is the same object in both maps and drops out. The one of b was replaced by a
  // new object, and c was not in the saved map, so both stay.
  const sent = change(change(none, "a", "2026-04-05", "morning"), "b", "2026-04-05", "morning");
  const meanwhile = change(change(sent, "b", "2026-04-05", "night"), "c", "2026-04-05", null);
  expect([...withoutSaved(meanwhile, sent).keys()]).toEqual([cellOf("b", "2026-04-05"), cellOf("c", "2026-04-05")]);
});

test.each([
  ["a shift", "1f3a"],
  ["a day off", null],
  ["nothing", undefined],
])("%s survives being dragged", (_, plan) => {
  // The three plans travel as "shift:1f3a", "shift:" and "shift:__clear". Text without the prefix
  // gives null, which differs from a day off, as that comes back wrapped in an object.
  expect(planInDrag(dragText(plan))).toEqual({ plan });
  expect(planInDrag("https://example.org")).toBeNull();
});
