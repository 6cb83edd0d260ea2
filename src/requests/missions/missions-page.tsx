import { Button } from "@mantine/core";
import IconBan from "@tabler/icons-react/icons/IconBan";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useDeferredValue, useState } from "react";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { type Column, DataTable } from "../../client/kit/table";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { Me } from "../../contracts/me";
import { type Mission, missionStatuses } from "../../contracts/missions";
import { useKnownOrgNames, useOrgNames } from "../../employees/org-data";
import { ActionsHubFrame } from "../actions-hub";
import { MissionDates, MissionPlace, MissionStatusBadge, useMissionPlace } from "./mission-parts";
import { missionsQuery } from "./missions-data";

const MissionDialog = lazyDialog(() => import("./mission-dialog"), "MissionDialog");
const CancelMissionDialog = lazyDialog(() => import("./mission-move-dialogs"), "CancelMissionDialog");
const ConfirmReturnDialog = lazyDialog(() => import("./mission-move-dialogs"), "ConfirmReturnDialog");

const columns: Column<Mission>[] = [
  {
    key: "employee",
    header: "missions.employee",
    cell: ({ employeeId }) => <PersonName id={employeeId} />,
    phone: "title",
  },
  {
    key: "place",
    header: "missions.hr.columns.place",
    cell: (mission) => <MissionPlace mission={mission} />,
    phone: "title",
  },
  { key: "dates", header: "missions.hr.columns.dates", cell: (mission) => <MissionDates mission={mission} /> },
  {
    key: "origin",
    header: "missions.hr.columns.origin",
    cell: ({ origin }, { t }) => t(`missions.origins.${origin}`),
  },
  { key: "purpose", header: "missions.form.purpose", cell: ({ purpose }) => purpose },
  {
    key: "status",
    header: "missions.hr.filterStatus",
    cell: (mission) => <MissionStatusBadge {...mission} />,
    phone: "badge",
  },
];
const PersonName = ({ id }: { id: string }) => useKnownOrgNames().person(id) ?? "—";

const cancellable: Mission["status"][] = ["pending", "approved", "return_reported"];

/** The missions of the people whom the user may see. */
export function MissionsPage() {
  const t = useT();
  const me = useMe();
  const [isAssigning, setAssigning] = useState(false);
  if (!me) return null;
  const canAssign = hasPermission(me, "mission.assign");
  return (
    <ActionsHubFrame
      description={t("missions.hr.intro")}
      primaryAction={
        canAssign && (
          <Button leftSection={<IconPlus size={18} />} onClick={() => setAssigning(true)}>
            {t("missions.assign.button")}
          </Button>
        )
      }
    >
      <MissionRegister me={me} canAssign={canAssign} />
      {isAssigning && <MissionDialog assign onClose={() => setAssigning(false)} />}
    </ActionsHubFrame>
  );
}

function MissionRegister({ me, canAssign }: { me: Me; canAssign: boolean }) {
  const t = useT();
  const names = useOrgNames(me);
  const placeOf = useMissionPlace();
  const [search, setSearch] = useState("");
  const [status, setStatus] = useState<Mission["status"] | "">("");
  const missions = useQuery(missionsQuery(status));
  const [confirmed, confirm] = useState<Mission | null>(null);
  const [cancelled, cancel] = useState<Mission | null>(null);
  usePreload(MissionDialog, canAssign && missions.isFetched);

  const personOf = ({ employeeId }: Mission) => names.person(employeeId) ?? "";
  const wanted = useDeferredValue(search).trim().toLowerCase();
  const found = missions.data?.filter((mission) =>
    [personOf(mission), placeOf(mission)].some((text) => text.toLowerCase().includes(wanted)),
  );
  const nothing =
    wanted || status
      ? { title: t("missions.hr.noMatch"), description: t("missions.hr.noMatchHint") }
      : { title: t("missions.hr.none"), description: t("missions.hr.noneHint") };
  return (
    <>
      <Toolbar
        search={{ value: search, onChange: setSearch, placeholder: t("missions.hr.search") }}
        filters={
          <ToolbarFilter
            label={t("missions.hr.filterStatus")}
            allLabel={t("missions.hr.allStatuses")}
            value={status}
            onChange={setStatus}
            options={missionStatuses.map((value) => ({ value, label: t(`missions.status.${value}`) }))}
          />
        }
        count={found?.length}
      />
      <QueryView
        query={{ ...missions, data: found }}
        isKept
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState compact card {...nothing} />}
      >
        {(rows) => (
          <DataTable
            label={t("missions.hr.list")}
            rows={rows}
            rowKey={({ id }) => id}
            rowLabel={(mission) => [personOf(mission), placeOf(mission)].filter(Boolean).join(" · ")}
            columns={columns}
            actions={(mission) => [
              mission.status === "return_reported" && {
                label: t("missions.confirm.button"),
                buttonName: t("missions.confirm.button"),
                variant: "light",
                onClick: () => confirm(mission),
              },
              canAssign &&
                cancellable.includes(mission.status) && {
                  label: t("missions.cancel.button"),
                  icon: <IconBan size={18} />,
                  danger: true,
                  onClick: () => cancel(mission),
                },
            ]}
          />
        )}
      </QueryView>
      {confirmed && <ConfirmReturnDialog mission={confirmed} onClose={() => confirm(null)} />}
      {cancelled && <CancelMissionDialog mission={cancelled} onClose={() => cancel(null)} />}
    </>
  );
}
