import * as v from "valibot";
import { expect, test } from "vitest";
import { CustodyIssueBody, CustodyItemBody, CustodyItemPatch } from "./custody-bodies";
import { failures } from "./failures";

const ids = Array.from({ length: 6 }, (_, index) => `00000000-0000-0000-0000-00000000000${index}`);
const [id] = ids;
const item = { categoryId: id, nameAr: "كمبيوتر", tracking: "unique", condition: "new" };

test.each([
  [CustodyItemBody, { ...item, photoFileIds: ids.slice(1) }, []],
  [CustodyItemBody, { ...item, photoFileIds: ids }, ["photoFileIds INVALID_VALUE"]],
  [CustodyItemBody, { ...item, photoFileIds: [id, id] }, ["photoFileIds INVALID_VALUE"]],
  [CustodyItemBody, { ...item, nameAr: null, quantityTotal: 0 }, ["nameAr INVALID_VALUE", "quantityTotal TOO_SMALL"]],
  [CustodyItemPatch, { tracking: "quantity" }, ["REQUIRED"]],
  [CustodyItemPatch, { serialNumber: null }, []],
])("%#: a body is refused at the right field", (schema: v.GenericSchema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

test("one piece is issued unless more are asked for", () => {
  expect(v.parse(CustodyIssueBody, { employeeId: id, condition: "used" }).quantity).toBe(1);
});
