/*
 * Checks suggestDirection against a fixed time, with punches given as hours before it. One list
 * holds the device's own ops, the other what the server knows, and either may decide.
 */
import { expect, test } from "vitest";
import { newOp } from "../outbox/outbox";
import { suggestDirection } from "./suggest-direction";

const now = Date.parse("2026-03-01T12:00:00Z");
const hoursAgo = (hours: number) => new Date(now - hours * 3_600_000).toISOString();
/**
 * Queued unless a case says otherwise, as a rejected punch must not count.
 */
const own = (hours: number, direction: "in" | "out", status: "queued" | "rejected" = "queued") => ({
  ...newOp("punch", { id: `${hours}${direction}`, direction }, { now: hoursAgo(hours) }),
  status,
});
const known = (hours: number, direction: "in" | "out" | null) => ({ punchedAt: hoursAgo(hours), direction });

// 15 and 17 hours lie on either side of the 16 hours after which a punch is forgotten.
test.each([
  ["nothing yet", [], [], "in"],
  ["came 15 hours ago", [], [known(15, "in")], "out"],
  ["came 17 hours ago", [], [known(17, "in")], "in"],
  ["left, as only this device knows", [own(1, "out")], [known(8, "in")], "in"],
  ["a refused punch does not count", [own(1, "out", "rejected")], [known(8, "in")], "out"],
  ["a device that knows no directions", [], [known(8, "in"), known(1, null)], "out"],
  ["at the same moment the device decides, by its newest", [own(1, "in"), own(1, "out")], [known(1, "in")], "in"],
] as const)("%s", (_, ops, punches, expected) => {
  expect(suggestDirection([...ops], [...punches], now)).toBe(expected);
});
