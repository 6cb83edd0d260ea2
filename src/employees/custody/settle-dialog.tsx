import { NativeSelect, SegmentedControl, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useEffect } from "react";
import { useCommand } from "../../client/api/command";
import { DecimalField } from "../../client/kit/decimal-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { useReason } from "../../client/kit/reason";
import { ReasonFields } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import { hasPermission } from "../../client/session/session-data";
import {
  type CustodyAssignment,
  custodyDeductReasons,
  custodySettlementKinds,
  custodyWaiveReasons,
} from "../../contracts/custody";
import type { CustodyActionBodies } from "../../contracts/custody-bodies";
import type { Me } from "../../contracts/me";
import type { Money } from "../../contracts/values";
import { isAmount } from "../amounts";
import { custodyItemsQuery, refreshCustody, settleCustody } from "./custody-data";
import { CustodyLineItem } from "./custody-parts";

type SettleForm = {
  kind: (typeof custodySettlementKinds)[number];
  amount: string;
  /** None until it is chosen, or known what the item is valued in. */
  currency: Money["currency"] | "";
};

const bodyOf = ({ kind, amount, currency }: SettleForm): CustodyActionBodies["settle"] =>
  kind === "deducted" && currency ? { kind, amount: amount.trim(), currency } : { kind };

const check = ({ kind, amount, currency }: SettleForm) =>
  kind === "deducted"
    ? {
        amount: !isAmount(amount) && ("employees.pay.amountInvalid" as const),
        currency: !currency && ("employees.form.required" as const),
      }
    : {};

type SettleCustodyDialogProps = { line: CustodyAssignment; me: Me; onClose: () => void };

/** Ends a loss: it is paid for, or forgiven. */
export function SettleCustodyDialog({ line, me, onClose }: SettleCustodyDialogProps) {
  const t = useT();
  const reason = useReason("custody.item.settled");
  const settle = useCommand({
    send: (form: SettleForm) => settleCustody(line, { ...bodyOf(form), ...reason.body }),
    refresh: refreshCustody,
    onDone: onClose,
  });
  const { values, set, field, submit } = useForm<SettleForm>(
    { kind: "deducted", amount: "", currency: "" },
    check,
    settle.error,
    reason,
  );
  const { kind, currency } = values;

  // Once: a currency that changed by itself under the amount would cut the wrong pay.
  const { data: items, isFetchedAfterMount } = useQuery(custodyItemsQuery);
  useEffect(() => {
    if (currency || !isFetchedAfterMount) return;
    const value = items?.find(({ id }) => id === line.itemId)?.estimatedValue;
    set({ currency: value?.currency ?? me.baseCurrency });
  });

  const changeKind = (next: SettleForm["kind"]) => {
    set({ kind: next });
    reason.setCode("");
  };
  const codes = kind === "deducted" ? custodyDeductReasons : custodyWaiveReasons;
  return (
    <FormDialog
      title={t("custody.settle.title")}
      intro={t("custody.settle.intro")}
      columns={2}
      submitLabel={t(kind === "deducted" ? "custody.settle.deduct" : "custody.settle.waive")}
      command={settle}
      onSubmit={submit(settle.run)}
      onClose={onClose}
    >
      <CustodyLineItem line={line} />
      {hasPermission(me, "custody.waive") && (
        <FullRow>
          <SegmentedControl
            fullWidth
            aria-label={t("custody.settle.title")}
            data={custodySettlementKinds.map((value) => ({ value, label: t(`custody.settle.kinds.${value}`) }))}
            value={kind}
            onChange={changeKind}
          />
        </FullRow>
      )}
      {kind === "deducted" ? (
        <>
          <DecimalField
            label={t("custody.settle.amount")}
            description={t("custody.settle.amountHint")}
            withAsterisk
            {...field("amount")}
          />
          <NativeSelect
            label={t("custody.currency")}
            data={[
              ...(currency ? [] : [{ value: "", label: t("employees.form.pick") }]),
              { value: "SYP", label: t("employees.currencies.SYP") },
              { value: "USD", label: t("employees.currencies.USD") },
            ]}
            {...field("currency")}
          />
        </>
      ) : (
        <FullRow>
          <Text size="sm" c="dimmed">
            {t("custody.settle.waiveHint")}
          </Text>
        </FullRow>
      )}
      <ReasonFields state={{ ...reason, codes: [...codes] }} />
    </FormDialog>
  );
}
