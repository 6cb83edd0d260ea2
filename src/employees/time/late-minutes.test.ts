import { expect, test } from "vitest";
import type { ExplanationNode } from "../../contracts/explanation";
import { lateMinutesFromExplanation } from "./late-minutes";

const node = (code: string, params = {}, children?: ExplanationNode[]): ExplanationNode => ({ code, params, children });
const late = (minutes: number) => node("attendance.lateDays", { minutes });

test.each([
  [[], 0],
  [[node("attendance.rate")], 0],
  [[node("attendance.lateDays")], 0],
  [[node("attendance.rate"), node("attendance.punctuality", {}, [late(27)]), late(5)], 27],
])("%#: the first line about lateness says how much", (explanation, minutes) => {
  expect(lateMinutesFromExplanation(explanation)).toBe(minutes);
});
