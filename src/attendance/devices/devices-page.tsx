import { Button } from "@mantine/core";
import IconFingerprint from "@tabler/icons-react/icons/IconFingerprint";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import IconServer2 from "@tabler/icons-react/icons/IconServer2";
import { useState } from "react";
import { useKept } from "../../client/kit/kept";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { PageShell } from "../../client/kit/page";
import { TabsBar } from "../../client/kit/tabs";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { AttendanceDevice } from "../../contracts/devices";
import { useOrgNames } from "../../employees/org-data";
import { attendanceAccess } from "../access";
import { AttendanceHubNote } from "../attendance-hub";
import { AgentList } from "./agent-list";
import { DeviceList } from "./device-list";

const AddDeviceDialog = lazyDialog(() => import("./add-device-dialog"), "AddDeviceDialog");
const AddAgentDialog = lazyDialog(() => import("./agent-dialogs"), "AddAgentDialog");
const DeviceSetupDialog = lazyDialog(() => import("./device-setup-dialog"), "DeviceSetupDialog");

/** Fingerprint devices, and the programs that read the older ones. */
export function DevicesPage() {
  const t = useT();
  const me = useMe();
  const names = useOrgNames(me);
  const { stations: canRead, manageStations: canManage } = attendanceAccess(me);
  const [tab, choose] = useKept<"devices" | "agents">("tab", "devices");
  const [isAdding, setAdding] = useState(false);
  const [added, setAdded] = useState<AttendanceDevice | null>(null);
  if (!me) return null;
  const title = t("devices.title");
  const add = () => setAdding(true);
  const close = () => setAdding(false);
  return (
    <PageShell
      title={title}
      description={t("devices.intro")}
      breadcrumbs={[
        { label: t("nav.items.companySettings"), to: "/settings" },
        { label: t("attendance.settings.title"), to: "/attendance-settings" },
        { label: title },
      ]}
      primaryAction={
        canRead &&
        canManage && (
          <Button leftSection={<IconPlus size={18} />} onClick={add}>
            {t(tab === "devices" ? "devices.add" : "devices.agents.add")}
          </Button>
        )
      }
    >
      {canRead ? (
        <TabsBar
          label={title}
          tabs={[
            { value: "devices", label: t("devices.list"), icon: <IconFingerprint size={18} /> },
            { value: "agents", label: t("devices.agents.title"), icon: <IconServer2 size={18} /> },
          ]}
          value={tab}
          onChange={(next) => {
            choose(next);
            close();
          }}
        >
          {tab === "devices" ? (
            <DeviceList
              names={names}
              canManage={canManage}
              canLink={hasPermission(me, "devicePin.manage")}
              onAdd={add}
            />
          ) : (
            <AgentList canManage={canManage} />
          )}
        </TabsBar>
      ) : (
        <AttendanceHubNote text={t("devices.noAccess")} />
      )}
      {isAdding && tab === "agents" && <AddAgentDialog names={names} onClose={close} />}
      {isAdding && tab === "devices" && (
        <AddDeviceDialog
          names={names}
          onClose={close}
          onAdded={(device) => {
            close();
            setAdded(device);
          }}
        />
      )}
      {added && <DeviceSetupDialog device={added} onClose={() => setAdded(null)} />}
    </PageShell>
  );
}
