import { Group, Text } from "@mantine/core";
import { useInfiniteQuery, useQuery } from "@tanstack/react-query";
import type { ReactNode } from "react";
import { leaveBalancesQuery, useLeaveTypes } from "../../attendance/leave-data";
import { DetailGrid } from "../../client/kit/details";
import { Section } from "../../client/kit/page";
import { Loading } from "../../client/kit/query-view";
import { LtrText } from "../../client/kit/values";
import { localIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Employee } from "../../contracts/employees";
import { EmploymentStateBadge } from "../employee-parts";
import type { FileAccess } from "../file/file-access";
import { useActionLabel } from "../history/audit-values";
import { timelineQuery } from "../history/history-data";
import type { OrgNames } from "../org-data";
import { EmployeeDayStatusBadge } from "../time/day-parts";
import { useRecentAttendanceDays } from "../time/time-data";

type AtAGlanceCardProps = { employee: Employee; access: FileAccess; names: OrgNames };

/** What is asked most often about an employee. */
export function AtAGlanceCard({ employee, access, names }: AtAGlanceCardProps) {
  const t = useT();
  const { date } = useFormat();
  const { id, employmentState, jobTitleId, departmentId, managerEmployeeId, hireDate } = employee;
  const contacts = [employee.mobile, employee.email].filter(Boolean);
  return (
    <Section variant="card" title={t("employees.profile.glance.title")}>
      <DetailGrid
        rows={[
          { label: t("employees.profile.glance.status"), value: <EmploymentStateBadge state={employmentState} /> },
          { label: t("employees.fields.jobTitleId"), value: names.jobTitle(jobTitleId) },
          { label: t("employees.fields.departmentId"), value: names.department(departmentId) },
          { label: t("employees.fields.managerEmployeeId"), value: names.person(managerEmployeeId) },
          { label: t("employees.fields.hireDate"), value: date(hireDate) },
          ...(access.reads("dailyAttendance.read")
            ? [{ label: t("employees.profile.glance.today"), value: <TodayAttendanceValue employeeId={id} /> }]
            : []),
          ...(access.reads("leaveBalance.read")
            ? [{ label: t("employees.profile.glance.balance"), value: <AnnualLeaveValue employeeId={id} /> }]
            : []),
          { label: t("employees.profile.glance.lastActivity"), value: <LastActivityValue employeeId={id} /> },
          ...(contacts.length > 0
            ? [{ label: t("employees.profile.glance.contact"), value: <Lines texts={contacts} /> }]
            : []),
        ]}
      />
    </Section>
  );
}

const Lines = ({ texts }: { texts: (string | null)[] }) =>
  texts.map((text) => (
    <div key={text}>
      <LtrText>{text}</LtrText>
    </div>
  ));

const Nothing = ({ children }: { children: ReactNode }) => (
  <Text span inherit c="dimmed" fw={400}>
    {children}
  </Text>
);

function TodayAttendanceValue({ employeeId }: { employeeId: string }) {
  const t = useT();
  const { time } = useFormat();
  const { data: days, isLoading } = useRecentAttendanceDays(employeeId);
  if (isLoading) return <Loading variant="inline" />;
  const today = days?.find(({ workDate }) => workDate === localIsoDate());
  if (!today) return <Nothing>{t("employees.profile.glance.noDay")}</Nothing>;
  return (
    <Group gap="xs">
      <EmployeeDayStatusBadge status={today.status} />
      {today.firstIn && t("employees.tabs.attendanceDetails.in", { at: time(today.firstIn) })}
    </Group>
  );
}

function AnnualLeaveValue({ employeeId }: { employeeId: string }) {
  const t = useT();
  const { counted } = useFormat();
  const types = useLeaveTypes();
  const balances = useQuery(leaveBalancesQuery(employeeId));
  if (types.isLoading || balances.isLoading) return <Loading variant="inline" />;
  const annual = types.data?.find(({ entitlement }) => entitlement.kind === "accrual_annual");
  const balance = balances.data?.data.find(({ leaveTypeId }) => leaveTypeId === annual?.id);
  return balance ? (
    counted("leave.card.days", balance.available)
  ) : (
    <Nothing>{t("employees.profile.glance.noBalance")}</Nothing>
  );
}

/** Read together with the timeline beside it. */
function LastActivityValue({ employeeId }: { employeeId: string }) {
  const t = useT();
  const { moment } = useFormat();
  const actionLabel = useActionLabel();
  const { data, isLoading } = useInfiniteQuery(timelineQuery(employeeId));
  if (isLoading) return <Loading variant="inline" />;
  const latest = data?.[0];
  if (!latest) return <Nothing>{t("employees.empty")}</Nothing>;
  return (
    <>
      {actionLabel(latest.action)}
      <Text size="xs" c="dimmed" fw={400}>
        {moment(latest.createdAt)}
      </Text>
    </>
  );
}
