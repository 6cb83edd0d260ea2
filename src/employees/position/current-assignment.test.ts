import { expect, test } from "vitest";
import { currentAssignment } from "./current-assignment";

const row = (validFrom: string, validTo: string | null = null, voidedAt: string | null = null) => ({
  validFrom,
  validTo,
  voidedAt,
});
const [planned, present, past] = [row("2026-05-01"), row("2026-04-01", "2026-05-01"), row("2025-01-01", "2026-04-01")];
const mistake = row("2026-04-10", null, "2026-04-11T08:00:00Z");

test.each([
  ["the one in force", [planned, present, past], "2026-04-30", present],
  ["on its last day, the next one", [planned, present, past], "2026-05-01", planned],
  ["never a voided one", [mistake, present], "2026-04-12", present],
  ["before all of them, the first", [mistake, planned], "2026-04-12", planned],
  ["none when all are voided", [mistake], "2026-04-12", undefined],
])("the current assignment is %s", (_, rows, day, expected) => {
  expect(currentAssignment(rows, day)).toBe(expected);
});
