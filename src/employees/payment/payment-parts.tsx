import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { factLine } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PaymentAccount } from "../../contracts/payment-accounts";

const tones = {
  none: "neutral",
  not_requested: "neutral",
  requested: "info",
  opened: "warning",
  confirmed: "success",
  closed: "neutral",
} as const satisfies Record<PaymentAccount["status"] | "none", Tone>;

/** How far a payment account has come; `none` is for an employee without one. */
export const AccountStatusBadge = ({ status }: { status: keyof typeof tones }) => (
  <StatusBadge tone={tones[status]}>{useT()(`employees.accountStatuses.${status}`)}</StatusBadge>
);

/** "Bank · US dollar" */
export function useAccountName() {
  const t = useT();
  return ({ kind, currency }: PaymentAccount) =>
    factLine(t(`employees.methods.${kind}`), t(`employees.currencies.${currency}`));
}

export const numberOfAccount = ({ iban, accountNumber, walletNumber }: PaymentAccount) =>
  iban || accountNumber || walletNumber;
