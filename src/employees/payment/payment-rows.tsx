import IconArrowsExchange from "@tabler/icons-react/icons/IconArrowsExchange";
import IconBuildingBank from "@tabler/icons-react/icons/IconBuildingBank";
import IconPencil from "@tabler/icons-react/icons/IconPencil";
import IconWallet from "@tabler/icons-react/icons/IconWallet";
import type { ReactNode } from "react";
import { RowActions } from "../../client/kit/actions-menu";
import { KeyValueList } from "../../client/kit/details";
import { RowListItem } from "../../client/kit/row-list";
import { factLine, isolateLtr, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PaymentAccount } from "../../contracts/payment-accounts";
import type { PaymentPlan, PaymentPlanLine } from "../../contracts/payment-plans";
import { VoidedBadge, VoidMenu } from "../dated-rows";
import { AccountStatusBadge, numberOfAccount, useAccountName } from "./payment-parts";
import { rateToPercent } from "./payment-plan-form";

const icons = { bank: IconBuildingBank, sham_cash: IconWallet };

type PaymentAccountRowProps = {
  account: PaymentAccount;
  canEdit: boolean;
  onEdit: () => void;
  onMove: () => void;
};

export function PaymentAccountRow({ account, canEdit, onEdit, onMove }: PaymentAccountRowProps) {
  const t = useT();
  const { date } = useFormat();
  const name = useAccountName()(account);
  const Icon = icons[account.kind] ?? IconWallet;
  const number = numberOfAccount(account);
  const since = t("employees.payment.statusSince", { date: date(account.statusChangedOn) });
  return (
    <RowListItem
      leading={<Icon size={20} aria-hidden />}
      title={name}
      badges={<AccountStatusBadge status={account.status} />}
      meta={factLine(account.institutionName, since, number && isolateLtr(number))}
      actions={
        canEdit && (
          <RowActions
            actions={[
              {
                label: t("employees.payment.changeStatus"),
                buttonName: t("employees.payment.changeStatus"),
                onClick: onMove,
              },
              { label: t("employees.payment.editAccount"), icon: <IconPencil size={18} />, onClick: onEdit },
            ]}
          />
        )
      }
    />
  );
}

type PaymentPlanRowProps = { plan: PaymentPlan; accounts: PaymentAccount[]; onVoid: false | (() => void) };

export function PaymentPlanRow({ plan, accounts, onVoid }: PaymentPlanRowProps) {
  const t = useT();
  const { date } = useFormat();
  const shareOf = useShare(accounts);
  const { validFrom, voidedAt, lines } = plan;
  const struck = (text: ReactNode) => (voidedAt ? <s>{text}</s> : text);
  return (
    <RowListItem
      leading={<IconArrowsExchange size={20} aria-hidden />}
      title={t("employees.assignments.since", { date: date(validFrom) })}
      badges={voidedAt && <VoidedBadge />}
      actions={onVoid && !voidedAt && <VoidMenu onVoid={onVoid} />}
    >
      <KeyValueList
        items={lines.map((line) => ({
          label: struck(`${t(`employees.methods.${line.method}`)} (${t(`employees.currencies.${line.currency}`)}):`),
          value: struck(shareOf(line)),
        }))}
      />
    </RowListItem>
  );
}

/** How much goes where and, unless its account is confirmed, why nothing does yet. */
function useShare(accounts: PaymentAccount[]) {
  const t = useT();
  const { decimal } = useFormat();
  const share = ({ allocation, amount, rate }: PaymentPlanLine) => {
    if (allocation === "remainder") return t("employees.payment.remainder");
    if (allocation === "percent" && rate) return isolateLtr(`${decimal(rateToPercent(rate))}%`);
    return amount && decimal(amount.amount, 4);
  };
  return (line: PaymentPlanLine) => {
    const account = accounts.find(({ id }) => id === line.paymentAccountId);
    const isWaiting = account && account.status !== "confirmed";
    return factLine(share(line), isWaiting && t(`employees.accountStatuses.${account.status}`));
  };
}
