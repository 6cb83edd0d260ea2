import type { ReactNode } from "react";
import type { MenuItems } from "../client/kit/actions-menu";
import { PageShell } from "../client/kit/page";
import { PersonalTabs } from "../client/kit/personal-tabs";
import { useT } from "../client/prefs/translate";
import { hasPermission, useMe } from "../client/session/session-data";
import type { Permission } from "../contracts/permissions";
import { readsCustodyCatalogue } from "../employees/access";

type ActionsHubFrameProps = {
  description: string;
  primaryAction?: ReactNode;
  moreActions?: MenuItems;
  children: ReactNode;
};

/** Around what HR does about its people: discipline, exits, letters, missions and company items. */
export function ActionsHubFrame({ children, ...header }: ActionsHubFrameProps) {
  return (
    <PageShell title={useT()("nav.items.actions")} {...header}>
      <ActionsHubTabs />
      {children}
    </PageShell>
  );
}

function ActionsHubTabs() {
  const t = useT();
  const me = useMe();
  const holds = (...names: Permission[]) => names.some((name) => hasPermission(me, name));
  const tab = (isShown: boolean, name: TabName) =>
    isShown && ({ to: `/${name}`, label: t(`actionsHub.tabs.${name}`) } as const);
  return (
    <PersonalTabs
      label={t("actionsHub.label")}
      tabs={[
        tab(
          holds(
            "disciplinaryAction.read",
            "disciplinaryAction.propose",
            "disciplinaryAction.manage",
            "disciplineRule.manage",
          ),
          "discipline",
        ),
        tab(holds("termination.read", "termination.manage"), "offboarding"),
        tab(holds("letter.read"), "letters"),
        tab(holds("request.read") && holds("mission.assign", "approval.decide"), "missions"),
        tab(readsCustodyCatalogue(me), "custody"),
      ]}
    />
  );
}
type TabName = "discipline" | "offboarding" | "letters" | "missions" | "custody";
