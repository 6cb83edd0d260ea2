import { Stack } from "@mantine/core";
import IconArrowsExchange from "@tabler/icons-react/icons/IconArrowsExchange";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { QueryView } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import type { PaymentAccount } from "../../contracts/payment-accounts";
import type { PaymentPlan } from "../../contracts/payment-plans";
import { VoidRowDialog } from "../dated-rows";
import type { FileSectionProps } from "../file/sections";
import { ListSection } from "../list-section";
import { PartButton } from "../part-button";
import { paymentAccountsQuery, paymentPlansQuery, voidPaymentPlan } from "./payment-data";
import { latestPlan } from "./payment-plan-form";
import { PaymentAccountRow, PaymentPlanRow } from "./payment-rows";

const PaymentAccountDialog = lazyDialog(() => import("./account-dialogs"), "PaymentAccountDialog");
const AccountStatusDialog = lazyDialog(() => import("./account-dialogs"), "AccountStatusDialog");
const PaymentPlanDialog = lazyDialog(() => import("./payment-plan-dialog"), "PaymentPlanDialog");

/** How an employee is paid: into which accounts, and how much into each. */
export function PaymentSection({ employee: { id: employeeId }, canEdit }: FileSectionProps) {
  const t = useT();
  const accounts = useQuery(paymentAccountsQuery(employeeId));
  const plans = useQuery(paymentPlansQuery(employeeId));
  const [edited, setEdited] = useState<PaymentAccount | "new" | null>(null);
  const [moved, setMoved] = useState<PaymentAccount | null>(null);
  const [isPlanning, setPlanning] = useState(false);
  const [voided, setVoided] = useState<PaymentPlan | null>(null);
  usePreload(PaymentAccountDialog, canEdit);
  usePreload(PaymentPlanDialog, canEdit);

  const addAccount = canEdit && (
    <PartButton Icon={IconPlus} onClick={() => setEdited("new")}>
      {t("employees.payment.addAccount")}
    </PartButton>
  );
  const changePlan = canEdit && (
    <PartButton Icon={IconArrowsExchange} onClick={() => setPlanning(true)}>
      {t("employees.payment.changePlan")}
    </PartButton>
  );
  return (
    <>
      {/* A plan says little without the state of its accounts, so both lists come together. */}
      <QueryView query={accounts}>
        {(allAccounts) => (
          <QueryView query={plans}>
            {() => (
              <Stack gap="lg">
                <ListSection
                  title={t("employees.payment.accounts")}
                  query={accounts}
                  empty={{
                    title: t("employees.payment.noAccounts"),
                    description: t("employees.payment.noAccountsHint"),
                  }}
                  action={addAccount}
                >
                  {(list) =>
                    list.map((account) => (
                      <PaymentAccountRow
                        key={account.id}
                        account={account}
                        canEdit={canEdit}
                        onEdit={() => setEdited(account)}
                        onMove={() => setMoved(account)}
                      />
                    ))
                  }
                </ListSection>
                <ListSection
                  title={t("employees.payment.plans")}
                  hint={t("employees.payment.plansHint")}
                  query={plans}
                  empty={{ title: t("employees.payment.noPlans"), description: t("employees.payment.noPlansHint") }}
                  action={changePlan}
                >
                  {(list) =>
                    list.map((plan) => (
                      <PaymentPlanRow
                        key={plan.id}
                        plan={plan}
                        accounts={allAccounts}
                        onVoid={canEdit && (() => setVoided(plan))}
                      />
                    ))
                  }
                </ListSection>
              </Stack>
            )}
          </QueryView>
        )}
      </QueryView>
      {edited && (
        <PaymentAccountDialog
          employeeId={employeeId}
          account={edited === "new" ? null : edited}
          onClose={() => setEdited(null)}
        />
      )}
      {moved && <AccountStatusDialog account={moved} onClose={() => setMoved(null)} />}
      {isPlanning && (
        <PaymentPlanDialog
          employeeId={employeeId}
          accounts={accounts.data ?? []}
          base={latestPlan(plans.data ?? [])}
          onClose={() => setPlanning(false)}
        />
      )}
      {voided && (
        <VoidRowDialog
          employeeId={employeeId}
          action="employees.paymentPlan.voided"
          send={(reason) => voidPaymentPlan(voided.id, reason)}
          onClose={() => setVoided(null)}
        />
      )}
    </>
  );
}
