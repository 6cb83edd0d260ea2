import { Button } from "@mantine/core";
import IconArrowBackUp from "@tabler/icons-react/icons/IconArrowBackUp";
import IconCalendarX from "@tabler/icons-react/icons/IconCalendarX";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { Suspense, useEffect, useState } from "react";
import { useCommand } from "../client/api/command";
import { type RowAction, RowActions } from "../client/kit/actions-menu";
import { ConfirmDialog } from "../client/kit/dialogs";
import { lazyPart } from "../client/kit/lazy-part";
import { PageShell, Section } from "../client/kit/page";
import { EmptyState, QueryView } from "../client/kit/query-view";
import { RowList } from "../client/kit/row-list";
import { localIsoDate } from "../client/prefs/days";
import { useT } from "../client/prefs/translate";
import { hasPermission, useMe } from "../client/session/session-data";
import type { LeaveRequest } from "../contracts/leave-requests";
import { LeaveBalancesPanel } from "./leave-balances-panel";
import { refreshLeave } from "./leave-data";
import { LeaveRequestRow } from "./leave-parts";
import { actOnMyLeaveRequest, myLeaveRequestsQuery } from "./leave-requests-data";
import { MyAttendanceTabs } from "./my-attendance-tabs";

const LeaveRequestDialog = lazyPart(() => import("./leave-request-dialog"), "LeaveRequestDialog");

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
      <MyAttendanceTabs />
      {employeeId ? (
        <>
          <LeaveBalancesPanel employeeId={null} />
          <MyLeaveRequestsSection />
        </>
      ) : (
        <EmptyState card title={t("leave.mine.noEmployee")} />
      )}
      {isAsking && employeeId && (
        <Suspense>
          <LeaveRequestDialog
            employeeId={employeeId}
            mine
            canAttach={hasPermission(me, "file.upload")}
            onClose={() => setAsking(false)}
          />
        </Suspense>
      )}
    </PageShell>
  );
}

type Move = { request: LeaveRequest; action: "withdraw" | "cancel" };

function MyLeaveRequestsSection() {
  const t = useT();
  const requests = useQuery(myLeaveRequestsQuery);
  const [move, setMove] = useState<Move | null>(null);
  const isRead = requests.isFetched;
  useEffect(() => {
    if (isRead) void LeaveRequestDialog.preload(); // most people come here to ask for leave
  }, [isRead]);

  const actionsOf = (request: LeaveRequest): RowAction[] => {
    const moved = (action: Move["action"]) => ({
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

/** Withdraws a request that waits, or cancels leave that has not begun. */
function TakeBackDialog({ request, action, onClose }: Move & { onClose: () => void }) {
  const t = useT();
  const takeBack = useCommand({
    send: () => actOnMyLeaveRequest(request, action),
    refresh: refreshLeave,
    onDone: onClose,
  });
  return (
    <ConfirmDialog
      title={t(`leave.mine.${action}Title`)}
      confirmLabel={t(`leave.mine.${action}`)}
      danger={action === "cancel"}
      command={takeBack}
      onConfirm={takeBack.run}
      onClose={onClose}
    >
      {t(`leave.mine.${action}Confirm`)}
    </ConfirmDialog>
  );
}
