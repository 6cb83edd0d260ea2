/*
 * Lists the mission allowance policies and lets those with the right add a policy or void one. One
 * piece of state decides which dialog is open, so adding and voiding cannot be open together. A
 * new policy passes through text checks, becomes a parsed amount and a normalized rate, and is
 * sent together with its reason. Both writes refresh the list query through
 * refreshMissionPolicies.
 */
import { Button, Checkbox, NativeSelect } from "@mantine/core";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { RowActions } from "../../client/kit/actions-menu";
import { DateField } from "../../client/kit/date-field";
import { DecimalField } from "../../client/kit/decimal-field";
import { FullRow } from "../../client/kit/full-row";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { useForm } from "../../client/kit/use-form";
import { DateText } from "../../client/kit/values";
import { todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { MissionAllowancePolicy } from "../../contracts/mission-allowance-policies";
import { missionScopes } from "../../contracts/shared-lists";
import type { Currency } from "../../contracts/values";
import { usePayrollAccess } from "../access";
import { normalizeAmountText, parseMoney } from "../amounts";
import { MoneyInput } from "../money-input";
import { PayrollMoney, WhyButton } from "../payroll-parts";
import { ReasonStep, TwoStepDialog } from "../reason-step";
import {
  createMissionAllowancePolicy,
  missionPoliciesQuery,
  refreshMissionPolicies,
  voidMissionAllowancePolicy,
} from "./rates-data";

/** What a day of a mission pays. */
export function MissionPoliciesSection() {
  const t = useT();
  const { decimal } = useFormat();
  // The page also shows this section to users who may read but not edit. For them the add button
  // and the void action are left out, while the list and its explanations stay.
  const { missionPolicy: mayEdit } = usePayrollAccess();
  const policies = useQuery(missionPoliciesQuery);
  // Three cases in one value: null for no dialog, "new" for the add form, and a policy for the one
  // to be voided. The void step therefore has to rule out "new" before it can read an id.
  const [asked, setAsked] = useState<MissionAllowancePolicy | "new" | null>(null);
  // Serves both dialogs, since null closes whichever of them is open.
  const close = () => setAsked(null);
  return (
    <Section
      variant="card"
      title={t("payroll.mission.title")}
      description={t("payroll.mission.hint")}
      action={
        mayEdit && (
          <Button
            variant="light"
            size="compact-md"
            leftSection={<IconPlus size={16} />}
            onClick={() => setAsked("new")}
          >
            {t("payroll.mission.add")}
          </Button>
        )
      }
    >
      <QueryView
        query={policies}
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState compact title={t("payroll.mission.empty")} />}
      >
        {(rows) => (
          <RowList label={t("payroll.mission.title")}>
            {rows.map((policy) => (
              <RowListItem
                key={policy.id}
                title={t(`payroll.mission.categories.${policy.category}`)}
                meta={
                  <>
                    <PayrollMoney value={policy.dailyAmount} /> · {t("payroll.rates.from")}{" "}
                    <DateText value={policy.validFrom} /> ·{" "}
                    {t("payroll.mission.partialValue", { rate: decimal(policy.partialDayRate, 3) })}
                  </>
                }
                actions={
                  <>
                    <WhyButton label={t("payroll.mission.title")} text={t("payroll.mission.why")} />
                    {mayEdit && (
                      <RowActions
                        actions={[{ label: t("payroll.rates.void"), danger: true, onClick: () => setAsked(policy) }]}
                      />
                    )}
                  </>
                }
              />
            ))}
          </RowList>
        )}
      </QueryView>
      {asked === "new" && <MissionPolicyDialog onClose={close} />}
      {asked && asked !== "new" && (
        <ReasonStep
          action="payroll.missionAllowancePolicy.voided"
          title={t("payroll.mission.void")}
          send={(reason) => voidMissionAllowancePolicy(asked.id, reason)}
          refresh={refreshMissionPolicies}
          onClose={close}
        />
      )}
    </Section>
  );
}

/** A share above zero and at most one, with up to three decimals. */
const isShare = (typed: string) =>
  /^(0(\.\d{1,3})?|1(\.0{1,3})?)$/.test(normalizeAmountText(typed)) && /[1-9]/.test(normalizeAmountText(typed));

/**
 * Collects the policy first and its reason second. Money and rate stay as typed text in the form,
 * so half-typed input survives between renders, and they are turned into what the request needs
 * below.
 */
function MissionPolicyDialog({ onClose }: { onClose: () => void }) {
  const t = useT();
  // The create call takes the whole body as its one argument, so it can be passed as it is; a
  // policy belongs to a category and not to an employee.
  const save = useCommand({
    send: createMissionAllowancePolicy,
    refresh: refreshMissionPolicies,
    onDone: onClose,
  });
  // The amount is checked together with its currency, because parseMoney needs both. The rate must
  // be a share: "0.5", "0.125" and "1" pass, while "0" and "0.000" fail for want of a digit from 1
  // to 9, "1.5" is above one, and "0.1234" has a decimal too many. A check gives false when the
  // field is good and a message key when it is not.
  const { values, set, field, box, submit } = useForm(
    {
      category: "domestic" as MissionAllowancePolicy["category"],
      validFrom: todayIsoDate(),
      amount: "",
      currency: "SYP" as Currency,
      partialDayRate: "0.5",
      taxable: false,
    },
    ({ amount, currency, partialDayRate }) => ({
      amount: !parseMoney(amount, currency) && "payroll.amountInvalid",
      partialDayRate: !isShare(partialDayRate) && "payroll.mission.partialInvalid",
    }),
    save.error,
  );
  const { amount, currency, category, validFrom, taxable } = values;
  // Worked out anew at each render from the current text. It is falsy while the text is no valid
  // amount, and onSave then sends nothing; this also narrows the type for the request.
  const dailyAmount = parseMoney(amount, currency);
  // Uses the same normalizing as isShare, so the text that is sent is the very text that was
  // checked.
  const partialDayRate = normalizeAmountText(values.partialDayRate);
  // The amount and its currency change in one set call, as MoneyInput reports them together. The
  // error of that input is looked up under two names: "amount" is the form's own field, and
  // "dailyAmount.amount" is where the same figure sits in the request body.
  return (
    <TwoStepDialog
      title={t("payroll.mission.add")}
      nextLabel={t("payroll.mission.next")}
      saveLabel={t("payroll.mission.save")}
      action="payroll.missionAllowancePolicy.changed"
      command={save}
      submit={submit}
      onSave={(reason) =>
        dailyAmount && save.run({ category, dailyAmount, partialDayRate, taxable, validFrom, ...reason })
      }
      onClose={onClose}
    >
      <NativeSelect
        label={t("payroll.mission.category")}
        data={missionScopes.map((value) => ({ value, label: t(`payroll.mission.categories.${value}`) }))}
        {...field("category")}
      />
      <DateField withAsterisk label={t("payroll.rates.validFrom")} {...field("validFrom")} />
      <FullRow>
        <MoneyInput
          label={t("payroll.mission.daily")}
          amount={amount}
          currency={currency}
          onChange={(typed, chosen) => set({ amount: typed, currency: chosen })}
          error={field("amount", "dailyAmount.amount").error}
        />
      </FullRow>
      <DecimalField
        label={t("payroll.mission.partial")}
        description={t("payroll.mission.partialHint")}
        {...field("partialDayRate")}
      />
      <Checkbox label={t("payroll.mission.taxable")} {...box("taxable")} />
    </TwoStepDialog>
  );
}
