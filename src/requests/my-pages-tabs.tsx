import { PersonalTabs } from "../client/kit/personal-tabs";
import { useT } from "../client/prefs/translate";
import { hasPermission, useMe } from "../client/session/session-data";
import { canReadOrgChart } from "../employees/access";

/** Between what an employee's file holds. */
export function MyFileTabs() {
  const t = useT();
  const me = useMe();
  if (!me?.user.employeeId) return null;
  return (
    <PersonalTabs
      label={t("nav.items.myFile")}
      tabs={[
        { to: "/me", label: t("myPages.tabs.myData") },
        { to: "/payslips", label: t("myPages.tabs.payslips") },
        { to: "/my-letters", label: t("myPages.tabs.letters") },
        hasPermission(me, "disciplinaryAction.acknowledge") && {
          to: "/my-discipline",
          label: t("myPages.tabs.decisions"),
        },
      ]}
    />
  );
}

/** Between the pages about the company. */
export function CompanyTabs() {
  const t = useT();
  const me = useMe();
  const isEmployee = Boolean(me?.user.employeeId);
  const mayApply = hasPermission(me, "vacancy.apply") || hasPermission(me, "referral.create");
  return (
    <PersonalTabs
      label={t("nav.items.company")}
      tabs={[
        isEmployee && { to: "/me/announcements", label: t("myPages.tabs.announcements") },
        canReadOrgChart(me) && { to: "/org/chart", label: t("myPages.tabs.chart") },
        isEmployee && mayApply && { to: "/me/vacancies", label: t("myPages.tabs.vacancies") },
      ]}
    />
  );
}
