import { expect, test } from "vitest";
import { failures } from "./failures";
import { defaultCsv, defaultPaymentFileSpec } from "./payment-files";
import { PaymentFilePreviewRequest, PaymentFileTemplateInput } from "./payment-files-bodies";

const column = { header: "", source: "constant" };
const columns = (count: number, change = {}) => ({ columns: Array(count).fill({ ...column, ...change }) });
const { amount } = defaultPaymentFileSpec;

test.each([
  [{ csv: defaultCsv, ...columns(40) }, []],
  [columns(41), ["columns TOO_BIG"]],
  [columns(0), ["columns TOO_SMALL"]],
  [columns(1, { maxLength: 200 }), []],
  [columns(1, { maxLength: 0 }), ["columns.0.maxLength TOO_SMALL"]],
  [columns(1, { maxLength: 201 }), ["columns.0.maxLength TOO_BIG"]],
  [columns(1, { source: "employee.password" }), ["columns.0.source INVALID_VALUE"]],
  [{ sheetName: "ر".repeat(31) }, []],
  [{ sheetName: "s".repeat(32) }, ["sheetName INVALID_VALUE"]],
  [{ sheetName: "a/b" }, ["sheetName INVALID_FORMAT"]],
  [{ sheetName: "[a" }, ["sheetName INVALID_FORMAT"]],
  [
    { amount: { ...amount, decimals: 1, thousandsSeparator: "." } },
    ["amount.decimals INVALID_VALUE", "amount.thousandsSeparator INVALID_VALUE"],
  ],
  [{ specVersion: 2 }, ["specVersion INVALID_VALUE"]],
])("%#: a layout is refused at the right field", (change, expected) => {
  const body = { format: "csv", spec: { ...defaultPaymentFileSpec, ...change } };
  expect(failures(PaymentFilePreviewRequest, body)).toEqual(expected.map((each) => `spec.${each}`));
});

test("a template needs a name and a layout", () => {
  const body = { channel: "bank", format: "xlsx" };
  expect(failures(PaymentFileTemplateInput, body)).toEqual(["spec REQUIRED", "nameAr REQUIRED"]);
});
