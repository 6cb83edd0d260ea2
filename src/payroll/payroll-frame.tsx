/*
 * Gives payroll's list pages a common shell with a translated title and a row of tabs chosen by
 * the user's access. A page supplies its description, actions and content, and the tabs work out
 * their own visibility, so no page has to pass permissions down.
 */
import type { ReactNode } from "react";
import type { MenuItems } from "../client/kit/actions-menu";
import { type LinkItem, PageShell } from "../client/kit/page";
import { LinkTabs } from "../client/kit/tabs";
import { useT } from "../client/prefs/translate";
import { hasPermission } from "../client/session/session-data";
import { usePayrollAccess } from "./access";

type PayrollFrameProps = {
  description: string;
  primaryAction?: ReactNode;
  moreActions?: MenuItems;
  children: ReactNode;
};

/** Every list page of payroll: one title, and the tabs that lead between them. */
export function PayrollFrame({ children, ...header }: PayrollFrameProps) {
  const t = useT();
  return (
    <PageShell title={t("payroll.title")} {...header}>
      <PayrollSectionTabs />
      {children}
    </PageShell>
  );
}

function PayrollSectionTabs() {
  const t = useT();
  const { me, read, advanceRead, ratesAny, prepare } = usePayrollAccess();
  // A missing right leaves `false` in the list, which the filter removes. `satisfies` checks each
  // link and still lets those gaps through.
  const tabs = (
    [
      read && { to: "/payroll", label: t("payroll.sections.runs") },
      read && { to: "/payroll/entries", label: t("payroll.sections.entries") },
      advanceRead && { to: "/payroll/advances", label: t("payroll.sections.advances") },
      ratesAny && { to: "/payroll/rates", label: t("payroll.sections.rates") },
      prepare && { to: "/payroll/retro", label: t("payroll.sections.retro") },
      hasPermission(me, "paymentAccount.manage") && { to: "/payment-transitions", label: t("payroll.sections.bank") },
    ] satisfies (LinkItem | false)[]
  ).filter((tab) => tab !== false);
  // A single tab would lead nowhere else, so with fewer than two the result is `false`, which
  // React renders as nothing.
  return tabs.length > 1 && <LinkTabs tabs={tabs} label={t("payroll.sections.label")} />;
}
