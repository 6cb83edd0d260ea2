import { expect, test } from "vitest";
import { allowedStageMoves, stageMoveDirection } from "./pipeline";

test.each([
  ["new", "", "screening long_list short_list interview"],
  ["screening", "new", "long_list short_list interview"],
  ["long_list", "screening", "short_list interview"],
  ["short_list", "long_list", "interview"],
  ["interview", "short_list", ""],
  ["offer", "", ""],
  ["hired", "", ""],
  ["rejected", "", ""],
  ["constructor", "", ""],
])("from %s an application goes back to '%s' and on to '%s'", (stage, back, forward) => {
  const moves = allowedStageMoves(stage);
  expect(moves.join(" ")).toBe(`${back} ${forward}`.trim());
  const towards = (direction: string) => moves.filter((to) => stageMoveDirection(stage, to) === direction).join(" ");
  expect([towards("back"), towards("forward")]).toEqual([back, forward]);
});

test("there is no way to a stage that is not allowed", () => {
  expect(stageMoveDirection("new", "offer")).toBeNull();
  expect(stageMoveDirection("screening", "screening")).toBeNull();
});
