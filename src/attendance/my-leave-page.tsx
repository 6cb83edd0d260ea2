import { Button } from "@mantine/core";
import IconArrowBackUp from "@tabler/icons-react/icons/IconArrowBackUp";
import IconCalendarX from "@tabler/icons-react/icons/IconCalendarX";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { memo, useState } from "react";
import { type RowAction, RowActions } from "../client/kit/actions-menu";
import { lazyDialog, usePreload } from "../client/kit/lazy-dialog";
import { PageShell, Section } from "../client/kit/page";
import { EmptyState, QueryView } from "../client/kit/query-view";
import { RowList } from "../client/kit/row-list";
import { localIsoDate } from "../client/prefs/days";
import { useT } from "../client/prefs/translate";
import { hasPermission, useMe } from "../client/session/session-data";
import type { LeaveRequest } from "../contracts/leave-requests";
import { myReturnedRequestsQuery } from "../requests/requests-data";
import { LeaveBalancesPanel } from "./leave-balances-panel";
import { LeaveRequestRow } from "./leave-parts";
import { myLeaveRequestsQuery } from "./leave-requests-data";
import type { TakeBack } from "./leave-take-back-dialog";
import { MyAttendanceTabs } from "./my-attendance-tabs";

const LeaveRequestDialog = lazyDialog(() => import("./leave-request-dialog"), "LeaveRequestDialog");
const TakeBackDialog = lazyDialog(() => import("./leave-take-back-dialog"), "TakeBackLeaveDialog");

/** The employee's own leave: what they have, what they asked for, and a new request. */
export function MyLeavePage() {
  const t = useT();
  const me = useMe();
  const [isAsking, setAsking] = useState(false);
  if (!me) return null;
  const { employeeId } = me.user;
  return (
    <PageShell
      kind="detail"
      title={t("nav.items.myAttendance")}
      description={t("leave.mine.intro")}
      primaryAction={
        employeeId && (
          <Button leftSection={<IconPlus size={18} />} onClick={() => setAsking(true)}>
            {t("leave.request.button")}
          </Button>
        )
      }
    >
      <MyLeave isEmployee={employeeId !== null} />
      {isAsking && employeeId && (
        <LeaveRequestDialog
          employeeId={employeeId}
          mine
          canAttach={hasPermission(me, "file.upload")}
          onClose={() => setAsking(false)}
        />
      )}
    </PageShell>
  );
}

/** Not drawn again when the form opens. */
const MyLeave = memo(function MyLeave({ isEmployee }: { isEmployee: boolean }) {
  const t = useT();
  return (
    <>
      <MyAttendanceTabs />
      {isEmployee ? (
        <>
          <LeaveBalancesPanel employeeId={null} />
          <MyLeaveRequestsSection />
        </>
      ) : (
        <EmptyState card title={t("leave.mine.noEmployee")} />
      )}
    </>
  );
});

function MyLeaveRequestsSection() {
  const t = useT();
  const requests = useQuery(myLeaveRequestsQuery);
  const [move, setMove] = useState<TakeBack | null>(null);
  const returned = useQuery(myReturnedRequestsQuery("leave")).data;
  const isRead = requests.isFetched;
  usePreload(LeaveRequestDialog, isRead); // most people come here to ask for leave

  const returnOf = ({ id }: LeaveRequest) => returned?.find(({ entityId }) => entityId === id);
  const actionsOf = (request: LeaveRequest): RowAction[] => {
    const again = returnOf(request);
    if (again) {
      const label = t("requests.actions.resubmit");
      const page = { to: "/me/requests/$requestId", params: { requestId: again.id } } as const;
      return [{ label, buttonName: label, variant: "light", ...page }]; // there it says why, too
    }
    const moved = (action: TakeBack["action"]) => ({
      label: t(`leave.mine.${action}`),
      onClick: () => setMove({ request, action }),
    });
    if (request.status === "pending")
      return [
        {
          ...moved("withdraw"),
          buttonName: t("leave.mine.withdraw"),
          variant: "light",
          icon: <IconArrowBackUp size={16} />,
        },
      ];
    const canCancel = request.status === "approved" && request.startDate > localIsoDate();
    return canCancel ? [{ ...moved("cancel"), danger: true, icon: <IconCalendarX size={16} /> }] : [];
  };
  return (
    <Section title={t("leave.mine.requests")}>
      <QueryView
        query={requests}
        isKept
        isEmpty={(list) => list.length === 0}
        empty={<EmptyState compact card title={t("leave.mine.none")} description={t("leave.mine.noneHint")} />}
      >
        {(list) => (
          <RowList label={t("leave.mine.requests")}>
            {list.map((request) => (
              <LeaveRequestRow
                key={request.id}
                request={request}
                isReturned={returnOf(request) !== undefined}
                actions={<RowActions actions={actionsOf(request)} />}
              />
            ))}
          </RowList>
        )}
      </QueryView>
      {move && <TakeBackDialog {...move} onClose={() => setMove(null)} />}
    </Section>
  );
}
