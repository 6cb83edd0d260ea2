import { bodyOf } from "../../client/kit/body";
import type { FormErrors } from "../../client/kit/use-form";
import type { CustodyCategory, CustodyItem } from "../../contracts/custody";
import type { CustodyItemBody, CustodyItemPatch } from "../../contracts/custody-bodies";
import type { Money } from "../../contracts/values";
import { isAmount, trimTrailingZeros } from "../amounts";

export type ItemForm = {
  categoryId: string;
  nameAr: string;
  nameEn: string;
  tracking: CustodyItem["tracking"];
  serialNumber: string;
  quantityTotal: string;
  value: string;
  currency: Money["currency"];
  condition: CustodyItem["condition"] | "";
};

/** A category that is not on offer, as one archived meanwhile, must be chosen anew. */
export const itemForm = (item: CustodyItem | null, categories: CustodyCategory[]): ItemForm => ({
  categoryId: categories.find(({ id }) => id === item?.categoryId)?.id ?? "",
  nameAr: item?.nameAr ?? "",
  nameEn: item?.nameEn ?? "",
  tracking: item?.tracking ?? "unique",
  serialNumber: item?.serialNumber ?? "",
  quantityTotal: String(item?.quantityTotal ?? 1),
  value: trimTrailingZeros(item?.estimatedValue?.amount ?? ""),
  currency: item?.estimatedValue?.currency ?? "USD",
  condition: item?.condition ?? "",
});

export function checkItem(form: ItemForm): FormErrors<ItemForm> {
  const isCounted = /^\d+$/.test(form.quantityTotal.trim()) && Number(form.quantityTotal) >= 1;
  return {
    categoryId: !form.categoryId && "employees.form.required",
    nameAr: !form.nameAr.trim() && "employees.form.required",
    quantityTotal: form.tracking === "quantity" && !isCounted && "employees.form.required",
    value: form.value.trim() !== "" && !isAmount(form.value) && "employees.pay.amountInvalid",
    condition: !form.condition && "employees.form.required",
  };
}

export function changesOfItem(form: ItemForm, before: CustodyItem | null): CustodyItemPatch {
  const { tracking, quantityTotal, value, currency, ...rest } = form;
  const amount = value.trim();
  // Who may not see the value gets the item without it, and must not empty what they have never seen.
  const isHidden = before !== null && before.estimatedValue === undefined && !amount;
  return {
    ...bodyOf(rest, null),
    ...(tracking === "quantity" && { quantityTotal: Number(quantityTotal) }),
    ...(!isHidden && { estimatedValue: amount ? { amount, currency } : null }),
  };
}

/** Of a new item. Whether it is one thing or a stock never changes afterwards. */
export const bodyOfItem = (form: ItemForm) =>
  ({ ...changesOfItem(form, null), tracking: form.tracking }) as CustodyItemBody;
