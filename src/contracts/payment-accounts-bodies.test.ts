import * as v from "valibot";
import { expect, test } from "vitest";
import { failures } from "./failures";
import { BulkAccountStatusInput, ChangePaymentAccount, CreatePaymentAccount } from "./payment-accounts-bodies";
import { PaymentPlanInput } from "./payment-plans-bodies";
import { PaymentTransitionInput, PaymentTransitionQuery } from "./payment-transitions-bodies";

const id = "00000000-0000-0000-0000-000000000000";
const effectiveFrom = "2026-03-01";
const line = { method: "cash", currency: "SYP", allocation: "remainder" };
const plan = (...lines: object[]) => ({ effectiveFrom, lines });
const ids = (count: number) => Array(count).fill(id);
const start = { effectiveFrom, kind: "bank", currency: "SYP", initialStatus: "requested" };

test.each([
  [CreatePaymentAccount, { employeeId: id, kind: "bank", currency: "SYP" }, []],
  [ChangePaymentAccount, { iban: " SY12ABC0 " }, []],
  [ChangePaymentAccount, { iban: "sy12ABC0" }, ["iban INVALID_FORMAT"]],
  [ChangePaymentAccount, { iban: "SY1ABC0" }, ["iban INVALID_FORMAT"]],
  [ChangePaymentAccount, { reasonCode: "correction" }, ["REQUIRED"]],
  [BulkAccountStatusInput, { paymentAccountIds: ids(500), status: "opened" }, []],
  [BulkAccountStatusInput, { paymentAccountIds: ids(501), status: "opened" }, ["paymentAccountIds TOO_BIG"]],
  [PaymentPlanInput, plan(line), []],
  [PaymentPlanInput, plan(), ["lines TOO_SMALL"]],
  [PaymentPlanInput, plan(...Array(20).fill(line)), []],
  [PaymentPlanInput, plan(...Array(21).fill(line)), ["lines TOO_BIG"]],
  [PaymentPlanInput, plan({ ...line, rate: "1.000000" }, { ...line, rate: "0.333333" }, { ...line, rate: "1" }), []],
  [
    PaymentPlanInput,
    plan({ ...line, rate: "1.5" }, { ...line, rate: "0.3333333" }, { ...line, amount: "0" }),
    ["lines.0.rate INVALID_DECIMAL", "lines.1.rate INVALID_DECIMAL", "lines.2.amount TOO_SMALL"],
  ],
  [PaymentTransitionInput, { ...start, employeeIds: [id, "x"] }, ["employeeIds.1 INVALID_FORMAT"]],
  [PaymentTransitionInput, { ...start, employeeIds: [id], initialStatus: "opened" }, ["initialStatus INVALID_VALUE"]],
])("%#: a body is refused at the right field", (schema: v.GenericSchema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

test("a transition's list asks for banks unless told otherwise", () => {
  const query = v.parse(PaymentTransitionQuery, { accountStatus: "none,closed" });
  expect(query).toEqual({ limit: 25, kind: "bank", accountStatus: ["none", "closed"] });
});
