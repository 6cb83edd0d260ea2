import { changedFields } from "../../client/kit/body";
import type { PaymentAccount } from "../../contracts/payment-accounts";

/** What is written down of an account, by its kind. */
export const accountFieldsByKind = {
  bank: ["institutionName", "institutionCode", "accountNumber", "iban"],
  sham_cash: ["walletNumber"],
} as const;
export type AccountField = (typeof accountFieldsByKind)[PaymentAccount["kind"]][number];
export type AccountTexts = Record<AccountField, string>;

export const accountTexts = (account: PaymentAccount | null): AccountTexts => ({
  institutionName: account?.institutionName ?? "",
  institutionCode: account?.institutionCode ?? "",
  accountNumber: account?.accountNumber ?? "",
  iban: account?.iban ?? "",
  walletNumber: account?.walletNumber ?? "",
});

/** What the form says that the account does not: all that is filled in, for a new one. */
export function changedDetails(account: PaymentAccount | null, kind: PaymentAccount["kind"], typed: AccountTexts) {
  const ofKind = (texts: AccountTexts) =>
    Object.fromEntries(accountFieldsByKind[kind]?.map((name) => [name, texts[name]])) as AccountTexts;
  const iban = typed.iban.replace(/\s/g, "").toUpperCase(); // printed in groups of four
  return changedFields(ofKind(accountTexts(account)), ofKind({ ...typed, iban }));
}
