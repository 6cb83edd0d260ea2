import { expect, test } from "vitest";
import type { LetterType } from "../../contracts/letters";
import { checkLetter, copiesOf, dataOfLetter, emptyLetter } from "./letter-form";

const type = (fields: Partial<LetterType>) => ({ salaryMode: "none", needsLeave: false, ...fields }) as LetterType;
const wrong = (form: object, context: Partial<Parameters<typeof checkLetter>[1]>) =>
  Object.entries(checkLetter({ ...emptyLetter, ...form }, { forHr: false, type: undefined, offered: [], ...context }))
    .filter(([, error]) => error)
    .map(([name]) => name);

test("a letter needs its type, HR besides whom it is for and which salary it shows", () => {
  expect(wrong({}, {})).toEqual(["letterTypeId"]);
  expect(wrong({}, { forHr: true, type: type({ salaryMode: "optional" }) })).toEqual(["employeeId", "salaryBasis"]);
  expect(wrong({}, { type: type({ salaryMode: "required" }) })).toEqual([]);
});

test("a leave counts only while it is offered and the type needs one", () => {
  const chosen = { leaveRequestId: "mine" };
  const needing = { type: type({ needsLeave: true }), offered: [{ id: "mine" }] };
  expect(wrong(chosen, needing)).toEqual([]);
  expect(wrong(chosen, { ...needing, offered: [{ id: "another" }] })).toEqual(["leaveRequestId"]);
  const form = { ...emptyLetter, ...chosen };
  expect(dataOfLetter(form, { forHr: false, ...needing })).toMatchObject(chosen);
  expect(dataOfLetter(form, { forHr: false, ...needing, type: type({}) })).not.toHaveProperty("leaveRequestId");
});

test("what was left blank is not sent", () => {
  const form = { ...emptyLetter, letterTypeId: "salary", addressee: "  ", purpose: " visa " };
  expect(dataOfLetter(form, { forHr: false, type: type({}), offered: [] })).toEqual({
    letterTypeId: "salary",
    language: "ar",
    copies: 1,
    stampedCopy: false,
    purpose: "visa",
  });
});

test("one to five copies, whatever is typed", () => {
  const copies = ["9", "", "x", "0", "3", "٤"].map((typed) => copiesOf({ ...emptyLetter, copies: typed }));
  expect(copies).toEqual([5, 1, 1, 1, 3, 4]);
});
