import { Button } from "@mantine/core";
import IconBan from "@tabler/icons-react/icons/IconBan";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { PageShell } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { type Column, DataTable } from "../../client/kit/table";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import type { Mission } from "../../contracts/missions";
import { MissionDates, MissionPlace, MissionStatusBadge, useMissionPlace } from "./mission-parts";
import { myMissionsQuery } from "./missions-data";

const MissionDialog = lazyDialog(() => import("./mission-dialog"), "MissionDialog");
const CancelMissionDialog = lazyDialog(() => import("./mission-move-dialogs"), "CancelMissionDialog");
const ReportReturnDialog = lazyDialog(() => import("./mission-move-dialogs"), "ReportReturnDialog");

const columns: Column<Mission>[] = [
  {
    key: "place",
    header: "myPages.missions.place",
    cell: (mission) => <MissionPlace mission={mission} />,
    phone: "title",
  },
  {
    key: "status",
    header: "myPages.missions.status",
    cell: (mission) => <MissionStatusBadge {...mission} />,
    phone: "badge",
  },
  { key: "dates", header: "myPages.missions.dates", cell: (mission) => <MissionDates mission={mission} /> },
  { key: "purpose", header: "myPages.missions.purpose", cell: ({ purpose }) => purpose },
];

/** The user's own missions: a new one, and the way back from one. */
export function MyMissionsPage() {
  const t = useT();
  const me = useMe();
  const [isAsking, setAsking] = useState(false);
  if (!me) return null;
  const isEmployee = me.user.employeeId !== null;
  return (
    <PageShell
      title={t("missions.mine.title")}
      description={t("missions.mine.intro")}
      breadcrumbs={[{ to: "/me/requests", label: t("requests.mine.title") }, { label: t("missions.mine.title") }]}
      primaryAction={
        isEmployee && (
          <Button leftSection={<IconPlus size={18} />} onClick={() => setAsking(true)}>
            {t("missions.request.button")}
          </Button>
        )
      }
    >
      {isEmployee ? <MyMissions /> : <EmptyState card title={t("missions.mine.noEmployee")} />}
      {isAsking && <MissionDialog assign={false} onClose={() => setAsking(false)} />}
    </PageShell>
  );
}

function MyMissions() {
  const t = useT();
  const placeOf = useMissionPlace();
  const missions = useQuery(myMissionsQuery);
  const [returned, report] = useState<Mission | null>(null);
  const [cancelled, cancel] = useState<Mission | null>(null);
  usePreload(MissionDialog, missions.isFetched);
  return (
    <>
      <QueryView
        query={missions}
        isKept
        isEmpty={(list) => list.length === 0}
        empty={<EmptyState compact card title={t("missions.mine.none")} description={t("missions.mine.noneHint")} />}
      >
        {(list) => (
          <DataTable
            label={t("missions.mine.list")}
            rows={list}
            rowKey={({ id }) => id}
            rowLabel={placeOf}
            columns={columns}
            actions={(mission) => [
              mission.status === "approved" && {
                label: t("missions.return.button"),
                buttonName: t("missions.return.button"),
                variant: "light",
                onClick: () => report(mission),
              },
              (mission.status === "pending" || mission.status === "approved") && {
                label: t("missions.cancel.button"),
                icon: <IconBan size={18} />,
                danger: true,
                onClick: () => cancel(mission),
              },
            ]}
          />
        )}
      </QueryView>
      {returned && <ReportReturnDialog mission={returned} onClose={() => report(null)} />}
      {cancelled && <CancelMissionDialog mission={cancelled} onClose={() => cancel(null)} />}
    </>
  );
}
