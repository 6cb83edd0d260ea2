import * as v from "valibot";
import { expect, test } from "vitest";
import { templatePlaceholderKeys, unknownTemplatePlaceholders } from "./contract-templates";
import { ChangeContractTemplate, CreateContractTemplate } from "./contract-templates-bodies";
import { ChangeDocumentType, CreateDocumentType } from "./documents-bodies";
import { DecideProbationReview } from "./employment-contracts-bodies";
import { failures } from "./failures";
import { UploadFile } from "./files-bodies";
import { LetterheadInput } from "./letterheads-bodies";

const file = new File(["%PDF"], "id.pdf");
const letterhead = { mode: "composed", showCommercialRegister: true, showTaxNumber: false };
const template = { code: "standard", nameEn: "Standard", contractType: "fixed" };

test.each([
  [CreateDocumentType, { code: "work_permit2", nameEn: "Work permit" }, []],
  [CreateDocumentType, { code: "Permit", nameEn: "Work permit" }, ["code INVALID_FORMAT"]],
  [
    CreateDocumentType,
    { code: "2nd", expiryWarningDays: 366 },
    ["code INVALID_FORMAT", "expiryWarningDays TOO_BIG", "nameAr REQUIRED"],
  ],
  [ChangeDocumentType, { code: "permit" }, ["REQUIRED"]],
  [CreateContractTemplate, { ...template, bodyEn: " " }, []],
  [CreateContractTemplate, template, ["bodyAr REQUIRED"]],
  [ChangeContractTemplate, { bodyAr: null }, []],
  [DecideProbationReview, { decision: "extended", extendedTo: "2026-06-01" }, []],
  [DecideProbationReview, { decision: "extended" }, ["extendedTo INVALID_VALUE"]],
  [DecideProbationReview, { decision: "confirmed", extendedTo: "2026-06-01" }, ["extendedTo INVALID_VALUE"]],
  [LetterheadInput, { ...letterhead, legalEntityId: null }, []],
  [LetterheadInput, letterhead, ["legalEntityId REQUIRED"]],
  [UploadFile, { purpose: "employee_document", file }, []],
  [UploadFile, { purpose: "payroll_output", file }, ["purpose INVALID_VALUE"]],
])("%#: a body is refused at the right field", (schema: v.GenericSchema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

test("a template's text is kept word for word", () => {
  expect(v.parse(CreateContractTemplate, { ...template, bodyAr: "\n  text " }).bodyAr).toBe("\n  text ");
});

test.each([
  [templatePlaceholderKeys.map((key) => `{{${key}}} {{ ${key}\n}}`).join(), []],
  ["{{b c}} {{a}} {{ b c }} {{employee.nameAr}}", ["b c", "a"]],
  ["{{}} {{ }}", [""]],
  ["{{Employee.nameAr}} {{constructor}}", ["Employee.nameAr", "constructor"]],
  ["{{{employee.nameAr}}", []],
  ["{employee} {{a}b}} {{ never closed", []],
  [`{{${" ".repeat(100_000)}`, []], // at once, however long
])("%#: placeholders that no document can fill", (text, unknown) => {
  expect(unknownTemplatePlaceholders(text)).toEqual(unknown);
});
