import { expect, test } from "vitest";
import { bodyOfCorrection, type CorrectionInput, checkCorrection, emptyCorrection } from "./correction";

const day = "2026-03-01";
const form = (input: Partial<CorrectionInput>): CorrectionInput => ({
  ...emptyCorrection,
  workDate: day,
  time: "16:05",
  reasonCode: "forgot",
  ...input,
});

test.each<[Partial<CorrectionInput>, (keyof CorrectionInput)[]]>([
  [{}, []],
  [{ workDate: "", time: "", reasonCode: "" }, ["workDate", "time", "reasonCode"]],
  [{ kind: "void_punch", time: "" }, ["targetPunchId"]],
  [{ kind: "replace_punch", time: "" }, ["time", "targetPunchId"]],
  [{ reasonCode: "other", note: " " }, ["note"]],
])("%#: what a correction still lacks", (input, missing) => {
  const errors = checkCorrection(form(input));
  expect(Object.entries(errors).flatMap(([name, error]) => (error ? name : []))).toEqual(missing);
});

const punched = { punchAt: "2026-03-01T13:05:00.000Z", direction: null };
test.each<[Partial<CorrectionInput>, object]>([
  [{ targetPunchId: "left over", note: " " }, punched],
  [{ kind: "void_punch", targetPunchId: "p", direction: "in" }, { targetPunchId: "p" }],
  [
    { kind: "replace_punch", targetPunchId: "p", direction: "out", note: " late " },
    { ...punched, direction: "out", targetPunchId: "p", note: "late" },
  ],
])("%#: each kind sends its own fields alone", (input, own) => {
  const { kind = "add_punch" } = input;
  expect(bodyOfCorrection(form(input))).toEqual({ workDate: day, kind, reasonCode: "forgot", ...own });
});
