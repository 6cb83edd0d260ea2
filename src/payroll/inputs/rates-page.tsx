/*
 * Puts together the rates page from the sections that the user's payroll rights allow, or one
 * empty state when there are none.
 */
import { EmptyState } from "../../client/kit/query-view";
import { useT } from "../../client/prefs/translate";
import { usePayrollAccess } from "../access";
import { PayrollFrame } from "../payroll-frame";
import { ExchangeRatesSection } from "./exchange-rates-section";
import { FormulasSection } from "./formulas-section";
import { MissionPoliciesSection } from "./mission-policies-section";

/** The figures that change with time and stand behind everybody's pay. */
export function RatesPage() {
  const t = useT();
  // Mission policies open to readers as well as editors; the other two sections each need their
  // own right. The empty state's condition must name the same four rights, so a section added here
  // belongs in it too.
  const { rates, missionPolicy, read, formulas } = usePayrollAccess();
  return (
    <PayrollFrame description={t("payroll.rates.pageHint")}>
      {rates && <ExchangeRatesSection />}
      {(missionPolicy || read) && <MissionPoliciesSection />}
      {formulas && <FormulasSection />}
      {!(rates || missionPolicy || read || formulas) && <EmptyState card title={t("payroll.rates.nothing")} />}
    </PayrollFrame>
  );
}
