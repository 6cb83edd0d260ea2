import IconChecklist from "@tabler/icons-react/icons/IconChecklist";
import { useQuery } from "@tanstack/react-query";
import { useDeferredValue, useState } from "react";
import { useKept } from "../client/kit/kept";
import { lazyDialog, usePreload } from "../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../client/kit/query-view";
import { StatusBadge } from "../client/kit/status-badge";
import { type Column, DataTable } from "../client/kit/table";
import { Toolbar } from "../client/kit/toolbar";
import { useT } from "../client/prefs/translate";
import { useMe } from "../client/session/session-data";
import type { LeaveRequest } from "../contracts/leave-requests";
import type { Me } from "../contracts/me";
import { useKnownOrgNames, useOrgNames } from "../employees/org-data";
import { canApproveLeave } from "./access";
import { AttendanceHubFrame, AttendanceHubNote } from "./attendance-hub";
import { LeaveFacts, LeaveTypeName, useLeaveTypeName } from "./leave-parts";
import { leaveAwaitingMeQuery } from "./leave-requests-data";

const LeaveReviewDialog = lazyDialog(() => import("./leave-review-dialog"), "LeaveReviewDialog");

const columns: Column<LeaveRequest>[] = [
  {
    key: "employee",
    header: "leave.approvals.columns.employee",
    cell: ({ employeeId }) => <PersonName id={employeeId} />,
    phone: "title",
  },
  {
    key: "type",
    header: "leave.approvals.columns.type",
    cell: ({ leaveTypeId }) => <LeaveTypeName id={leaveTypeId} />,
  },
  { key: "when", header: "leave.approvals.columns.when", cell: (request) => <LeaveFacts request={request} /> },
  {
    key: "step",
    header: "leave.approvals.columns.step",
    cell: (request) => <StepBadge {...request} />,
    phone: "badge",
  },
];

function PersonName({ id }: { id: string }) {
  const t = useT();
  return useKnownOrgNames().person(id) ?? t("leave.review.colleague");
}

const StepBadge = ({ approvalSteps, currentStep }: LeaveRequest) => (
  <StatusBadge tone="warning">
    {useT()(`leave.approvals.step.${approvalSteps[currentStep - 1] ?? "manager"}`)}
  </StatusBadge>
);

/** Every leave request that waits for the user's decision. */
export function LeaveApprovalsPage() {
  const t = useT();
  const me = useMe();
  if (!me) return null;
  return (
    <AttendanceHubFrame description={t("leave.approvals.intro")}>
      {canApproveLeave(me) ? <Approvals me={me} /> : <AttendanceHubNote text={t("leave.approvals.noAccess")} />}
    </AttendanceHubFrame>
  );
}

function Approvals({ me }: { me: Me }) {
  const t = useT();
  const names = useOrgNames(me);
  const typeName = useLeaveTypeName();
  const requests = useQuery(leaveAwaitingMeQuery);
  const [search, setSearch] = useKept("search", "");
  const [reviewed, review] = useState<LeaveRequest | null>(null);

  const isRead = requests.isFetched;
  usePreload(LeaveReviewDialog, isRead);

  const personOf = ({ employeeId }: LeaveRequest) => names.person(employeeId) ?? t("leave.review.colleague");
  const wanted = useDeferredValue(search).trim().toLowerCase(); // typing goes on while the list follows
  const found = requests.data?.filter((request) =>
    [personOf(request), typeName(request.leaveTypeId)].some((name) => name.toLowerCase().includes(wanted)),
  );
  const nothing = wanted
    ? { title: t("leave.approvals.noMatch"), description: t("leave.approvals.noMatchHint") }
    : { title: t("leave.approvals.none"), description: t("leave.approvals.noneHint") };
  return (
    <>
      <Toolbar
        search={{ value: search, onChange: setSearch, placeholder: t("leave.approvals.search") }}
        count={found?.length}
      />
      <QueryView
        query={{ ...requests, data: found }}
        isKept
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState compact card {...nothing} />}
      >
        {(rows) => (
          <DataTable
            label={t("leave.approvals.title")}
            rows={rows}
            rowKey={({ id }) => id}
            rowLabel={personOf}
            columns={columns}
            onRowClick={review}
            actions={(request) => [
              {
                label: t("leave.approvals.review"),
                buttonName: t("leave.approvals.review"),
                variant: "light",
                icon: <IconChecklist size={16} />,
                onClick: () => review(request),
              },
            ]}
          />
        )}
      </QueryView>
      {reviewed && <LeaveReviewDialog request={reviewed} person={names.person} onClose={() => review(null)} />}
    </>
  );
}
