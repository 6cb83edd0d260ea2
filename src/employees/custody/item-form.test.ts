import { expect, test } from "vitest";
import type { CustodyCategory, CustodyItem } from "../../contracts/custody";
import { bodyOfItem, changesOfItem, checkItem, itemForm } from "./item-form";

const categories = [{ id: "devices" }] as CustodyCategory[];
const laptop = {
  categoryId: "devices",
  nameAr: "حاسوب",
  nameEn: null,
  tracking: "unique",
  serialNumber: "LT-1",
  quantityTotal: 1,
  estimatedValue: { amount: "1500.0000", currency: "SYP" },
  condition: "new",
} as CustodyItem;

test.each<[CustodyItem["estimatedValue"], typed: string | undefined, sent: unknown]>([
  [{ amount: "1500.0000", currency: "SYP" }, undefined, { amount: "1500", currency: "SYP" }],
  [{ amount: "12.5000", currency: "USD" }, undefined, { amount: "12.5", currency: "USD" }],
  [{ amount: "12.5000", currency: "USD" }, " ", null],
  [null, undefined, null],
  [undefined, undefined, undefined], // hidden from this custodian
  [undefined, "7", { amount: "7", currency: "USD" }],
])("%#: an edit keeps the value that its writer sees, and the one that they do not see", (before, typed, sent) => {
  const item = { ...laptop, estimatedValue: before };
  const form = itemForm(item, categories);
  expect(changesOfItem({ ...form, value: typed ?? form.value }, item).estimatedValue).toEqual(sent);
});

test("a stock is counted, one thing is not, and an edit never changes which it is", () => {
  const form = { ...itemForm(laptop, categories), nameEn: " Laptop ", serialNumber: " " };
  const body = {
    categoryId: "devices",
    nameAr: "حاسوب",
    nameEn: "Laptop",
    serialNumber: null,
    estimatedValue: { amount: "1500", currency: "SYP" },
    condition: "new",
  };
  expect(changesOfItem(form, laptop)).toEqual(body);
  expect(bodyOfItem(form)).toEqual({ ...body, tracking: "unique" });
  const stock = { ...form, tracking: "quantity" as const, quantityTotal: "20" };
  expect(bodyOfItem(stock)).toEqual({ ...body, tracking: "quantity", quantityTotal: 20 });
});

test.each([
  [{}, []],
  [{ nameAr: " ", condition: "" as const }, ["nameAr", "condition"]],
  [{ quantityTotal: "" }, []],
  [{ tracking: "quantity" as const, quantityTotal: "0" }, ["quantityTotal"]],
  [{ tracking: "quantity" as const, quantityTotal: "1.5" }, ["quantityTotal"]],
  [{ value: "0" }, ["value"]],
  [{ value: "1.23456" }, ["value"]],
])("%#: what is wrong with an item", (change, wrong) => {
  const errors = checkItem({ ...itemForm(laptop, categories), ...change });
  expect(Object.entries(errors).flatMap(([field, error]) => (error ? field : []))).toEqual(wrong);
});

test("a category that is gone must be chosen anew", () => {
  expect(itemForm(laptop, []).categoryId).toBe("");
});
