import { Stack } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { Stat, StatGrid } from "../../client/kit/details";
import { QueryView } from "../../client/kit/query-view";
import { RowListItem } from "../../client/kit/row-list";
import { StatusBadge } from "../../client/kit/status-badge";
import { localIsoDate, monthOf } from "../../client/prefs/days";
import { factLine, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { DailyAttendance } from "../../contracts/attendance-days";
import type { Employee } from "../../contracts/employees";
import { FilePart, ListSection } from "../list-section";
import { EmployeeDayStatusBadge } from "./day-parts";
import { lateMinutesFromExplanation } from "./late-minutes";
import { employeeMonthQuery, useRecentAttendanceDays } from "./time-data";

/** How somebody's month and last days went. */
export function AttendanceSection({ employee: { id } }: { employee: Employee }) {
  const t = useT();
  const { date } = useFormat();
  const metaOf = useAttendanceDayMeta();
  return (
    <Stack gap="lg">
      <FilePart title={t("employees.tabs.attendanceDetails.month")}>
        <AttendanceMonthStats employeeId={id} />
      </FilePart>
      <ListSection
        title={t("employees.tabs.attendanceDetails.days")}
        query={useRecentAttendanceDays(id)}
        empty={{
          title: t("employees.tabs.attendanceDetails.none"),
          description: t("employees.tabs.attendanceDetails.noneHint"),
        }}
      >
        {(days) =>
          days.map((day) => (
            <RowListItem
              key={day.id}
              itemLabel={day.workDate}
              title={date(day.workDate)}
              badges={
                <>
                  <EmployeeDayStatusBadge status={day.status} />
                  {day.reviewFlags.length > 0 && (
                    <StatusBadge tone="warning">{t("employees.tabs.attendanceDetails.review")}</StatusBadge>
                  )}
                </>
              }
              meta={metaOf(day)}
            />
          ))
        }
      </ListSection>
    </Stack>
  );
}

function AttendanceMonthStats({ employeeId }: { employeeId: string }) {
  const t = useT();
  const { decimal } = useFormat();
  return (
    <QueryView query={useQuery(employeeMonthQuery(employeeId, monthOf(localIsoDate())))}>
      {({ attendance: { presentDays, absentDays }, explanation }) => (
        <StatGrid cols={3}>
          <Stat label={t("employees.tabs.attendanceDetails.stats.present")} value={decimal(presentDays)} />
          <Stat label={t("employees.tabs.attendanceDetails.stats.absent")} value={decimal(absentDays)} />
          <Stat
            label={t("employees.tabs.attendanceDetails.stats.late")}
            value={decimal(lateMinutesFromExplanation(explanation))}
          />
        </StatGrid>
      )}
    </QueryView>
  );
}

function useAttendanceDayMeta() {
  const t = useT();
  const { counted, time } = useFormat();
  return ({ firstIn, lastOut, lateMinutes }: DailyAttendance) =>
    factLine(
      firstIn && t("employees.tabs.attendanceDetails.in", { at: time(firstIn) }),
      lastOut && t("employees.tabs.attendanceDetails.out", { at: time(lastOut) }),
      lateMinutes > 0 && counted("employees.tabs.attendanceDetails.lateBy", lateMinutes),
    );
}
