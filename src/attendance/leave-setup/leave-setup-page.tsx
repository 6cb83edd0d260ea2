/*
 * Shows the leave settings as tabs, offering each user the tabs whose permission they hold. The
 * views table drives the permission filter, the icons and the translation keys together. The flag
 * for adding a new record lives here, because the header button raises it while the dialog for a
 * new leave type is drawn inside the tab, which lowers it again through onAdding.
 */
import { Button } from "@mantine/core";
import IconBeach from "@tabler/icons-react/icons/IconBeach";
import IconCalendarStats from "@tabler/icons-react/icons/IconCalendarStats";
import IconList from "@tabler/icons-react/icons/IconList";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useState } from "react";
import { useSettingsCrumbs } from "../../admin/settings-crumbs";
import { useKept } from "../../client/kit/kept";
import { PageShell } from "../../client/kit/page";
import { TabsBar } from "../../client/kit/tabs";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import { useOrgNames } from "../../employees/org-data";
import { AttendanceHubNote } from "../attendance-hub";
import { HolidaysTab } from "./holidays-tab";
import { LeaveTypesTab } from "./leave-types-tab";
import { OpeningBalancesTab } from "./opening-tab";

/**
 * The order here is the order of the tabs and decides which one opens first. Each name is also
 * part of the keys for its tab label and, except for opening, its add button, so a new view needs
 * those texts too.
 */
const views = {
  types: { permission: "leaveType.manage", Icon: IconList },
  holidays: { permission: "holiday.manage", Icon: IconBeach },
  opening: { permission: "leaveBalance.adjust", Icon: IconCalendarStats },
} as const;
type View = keyof typeof views;

/** What leave the company gives, on which days nobody works, and what everybody had when counting began. */
export function LeaveSetupPage() {
  const t = useT();
  const me = useMe();
  const names = useOrgNames(me);
  const title = t("leave.setup.title");
  const breadcrumbs = useSettingsCrumbs("/leave/setup", title);
  const [chosen, choose] = useKept<View | null>("tab", null);
  const [isAdding, setAdding] = useState(false);
  // Stands after the hooks, which React needs in the same order on each render.
  if (!me) return null;

  const allowed = (Object.keys(views) as View[]).filter((name) => hasPermission(me, views[name].permission));
  // Until a tab is picked, the first permitted one is shown: with holiday.manage alone that is
  // holidays.
  const view = chosen ?? allowed[0];
  const adding = { adding: isAdding, onAdding: setAdding };
  if (!view)
    return (
      <PageShell title={title} breadcrumbs={breadcrumbs}>
        <AttendanceHubNote text={t("leave.setup.noAccess")} />
      </PageShell>
    );
  return (
    <PageShell
      title={title}
      description={t("leave.setup.intro")}
      breadcrumbs={breadcrumbs}
      primaryAction={
        view !== "opening" && (
          <Button leftSection={<IconPlus size={18} />} onClick={() => setAdding(true)}>
            {t(`leave.${view}.add`)}
          </Button>
        )
      }
    >
      <TabsBar
        label={title}
        tabs={allowed.map((name) => {
          const { Icon } = views[name];
          return { value: name, label: t(`leave.setup.views.${name}`), icon: <Icon size={18} /> };
        })}
        value={view}
        onChange={(next) => {
          choose(next);
          // Types and holidays share this flag, so without the reset an add begun on one would
          // carry over to the other.
          setAdding(false);
        }}
      >
        {view === "types" && <LeaveTypesTab {...adding} />}
        {view === "holidays" && <HolidaysTab names={names} {...adding} />}
        {view === "opening" && <OpeningBalancesTab />}
      </TabsBar>
    </PageShell>
  );
}
