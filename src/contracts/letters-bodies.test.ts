import * as v from "valibot";
import { expect, test } from "vitest";
import { AdvanceRequestInput } from "./advance-request-bodies";
import { failures } from "./failures";
import { ChangeLetterType, LetterRequestData, LetterTypeInput } from "./letters-bodies";
import { MissionInput } from "./missions-bodies";
import { ProfileChangeInput } from "./profile-change-bodies";
import { TicketCategoryInput, TicketInput } from "./tickets-bodies";

const id = "00000000-0000-0000-0000-000000000000";
const letter = { letterTypeId: id };
const mission = { scope: "abroad", purpose: "Fair", fromDate: "2026-03-01", toDate: "2026-03-02" };
const ticket = { ticketCategoryId: id, subject: "Payslip" };
const advance = { amount: "500000", installmentAmount: "100000.5", currency: "SYP", firstMonth: "2026-04" };
const category = { code: "it_help", workQueueId: id };

test.each([
  [LetterTypeInput, { code: "a" }, ["code INVALID_FORMAT"]],
  [LetterTypeInput, { code: "a".repeat(40) }, []],
  [
    LetterTypeInput,
    { code: "salary", signerUserId: null, nameEn: null },
    ["nameEn INVALID_VALUE", "signerUserId INVALID_FORMAT"],
  ],
  [ChangeLetterType, { signerUserId: null }, []],
  [LetterRequestData, { ...letter, copies: 5 }, []],
  [LetterRequestData, { ...letter, copies: 0 }, ["copies TOO_SMALL"]],
  [LetterRequestData, { ...letter, copies: 6 }, ["copies TOO_BIG"]],
  [MissionInput, { ...mission, country: "LB", fromTime: "07:30" }, []],
  [
    MissionInput,
    { ...mission, country: "lb", fromTime: "7:30" },
    ["country INVALID_FORMAT", "fromTime INVALID_FORMAT"],
  ],
  [MissionInput, { ...mission, companionEmployeeIds: Array(11).fill(id) }, ["companionEmployeeIds TOO_BIG"]],
  [TicketInput, { ...ticket, body: "a".repeat(4000) }, []],
  [TicketInput, { ...ticket, body: "a".repeat(4001) }, ["body INVALID_VALUE"]],
  [TicketCategoryInput, category, []],
  [
    TicketCategoryInput,
    { code: "it_help", responseTarget: { value: 0, unit: "days" } },
    ["responseTarget.value TOO_SMALL", "responseTarget.unit INVALID_VALUE", "workQueueId REQUIRED"],
  ],
  [ProfileChangeInput, { changes: {} }, ["changes REQUIRED"]],
  [ProfileChangeInput, { changes: { address: null } }, []],
  [
    ProfileChangeInput,
    { changes: { salary: "9", phone: "" } },
    ["changes.salary INVALID_VALUE", "changes.phone INVALID_VALUE"],
  ],
  [AdvanceRequestInput, advance, []],
  [
    AdvanceRequestInput,
    { ...advance, amount: "-5", firstMonth: "2026-04-01" },
    ["amount TOO_SMALL", "firstMonth INVALID_DATE"],
  ],
])("%#: a body is refused at the right field", (schema: v.GenericSchema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

test("a letter is asked for once and in Arabic unless told otherwise", () => {
  expect(v.parse(LetterRequestData, letter)).toEqual({ ...letter, language: "ar", copies: 1, stampedCopy: false });
});
