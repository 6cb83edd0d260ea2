import { Stack } from "@mantine/core";
import IconCalendarPlus from "@tabler/icons-react/icons/IconCalendarPlus";
import IconCalendarX from "@tabler/icons-react/icons/IconCalendarX";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { LeaveBalancesPanel } from "../../attendance/leave-balances-panel";
import { LeaveRequestRow } from "../../attendance/leave-parts";
import { employeeLeaveRequestsQuery } from "../../attendance/leave-requests-data";
import { RowActionsMenu } from "../../client/kit/actions-menu";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { useT } from "../../client/prefs/translate";
import type { LeaveRequest } from "../../contracts/leave-requests";
import type { FileSectionProps } from "../file/sections";
import { ListSection } from "../list-section";
import { PartButton } from "../part-button";

const LeaveRequestDialog = lazyDialog(() => import("../../attendance/leave-request-dialog"), "LeaveRequestDialog");
const LeaveRevokeDialog = lazyDialog(() => import("./leave-revoke-dialog"), "LeaveRevokeDialog");

type LeaveSectionProps = Pick<FileSectionProps, "employee" | "access">;

/** An employee's leave: what they have of it, and what they asked for. */
export const LeaveSection = ({ employee, access }: LeaveSectionProps) => (
  <Stack gap="lg">
    {access.reads("leaveBalance.read") && (
      <LeaveBalancesPanel employeeId={employee.id} canAdjust={access.mayChange("leaveBalance.adjust")} />
    )}
    {access.reads("leave.read") && <EmployeeLeaveRequests employee={employee} access={access} />}
  </Stack>
);

function EmployeeLeaveRequests({ employee: { id }, access }: LeaveSectionProps) {
  const t = useT();
  const [isAsking, setAsking] = useState(false);
  const [revoked, revoke] = useState<LeaveRequest | null>(null);
  const canRevoke = access.reads("leave.approve");
  return (
    <>
      <ListSection
        title={t("leave.tab.requests")}
        query={useQuery(employeeLeaveRequestsQuery(id))}
        empty={{ title: t("leave.tab.none"), description: t("leave.tab.noneHint") }}
        action={
          access.mayChange("leave.create") && (
            <PartButton Icon={IconCalendarPlus} onClick={() => setAsking(true)}>
              {t("leave.tab.requestFor")}
            </PartButton>
          )
        }
      >
        {(requests) =>
          requests.map((request) => (
            <LeaveRequestRow
              key={request.id}
              request={request}
              actions={
                canRevoke &&
                request.status === "approved" && (
                  <RowActionsMenu
                    items={[
                      {
                        label: t("leave.revoke.button"),
                        icon: <IconCalendarX size={16} />,
                        danger: true,
                        onClick: () => revoke(request),
                      },
                    ]}
                  />
                )
              }
            />
          ))
        }
      </ListSection>
      {isAsking && (
        <LeaveRequestDialog
          employeeId={id}
          mine={false}
          canAttach={access.reads("file.upload")}
          onClose={() => setAsking(false)}
        />
      )}
      {revoked && <LeaveRevokeDialog request={revoked} onClose={() => revoke(null)} />}
    </>
  );
}
