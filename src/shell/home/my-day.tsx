import { Alert, Group, Text } from "@mantine/core";
import IconFingerprint from "@tabler/icons-react/icons/IconFingerprint";
import { useQuery } from "@tanstack/react-query";
import { useAttendanceFormat } from "../../attendance/attendance-format";
import { DayStatusBadge } from "../../attendance/day-status-badge";
import { missingOutDay, myDaysQuery } from "../../attendance/my-days-data";
import { KeyValueList, Stat } from "../../client/kit/details";
import { AnchorLink, ButtonLink } from "../../client/kit/link";
import { useIsOpen } from "../../client/kit/open-pages";
import { Section } from "../../client/kit/page";
import { Loading } from "../../client/kit/query-view";
import { TimeText } from "../../client/kit/values";
import { monthOf, todayIsoDate } from "../../client/prefs/days";
import { useT } from "../../client/prefs/translate";

const useMyDays = () => useQuery(myDaysQuery(monthOf(todayIsoDate()))).data;

/** Whoever forgot to punch out hears of it while the day can still be put right. */
export function MissingPunchAlert() {
  const t = useT();
  const { weekday } = useAttendanceFormat();
  const missing = missingOutDay(useMyDays() ?? [], todayIsoDate());
  return (
    missing && (
      <Alert color="warning" title={t("today.missing.title", { date: weekday(missing.workDate) })}>
        {t("today.missing.body")}{" "}
        <AnchorLink to="/my-attendance" inherit c="inherit" fw={600} underline="always">
          {t("today.missing.fix")}
        </AnchorLink>
      </Alert>
    )
  );
}

export function HoursStat() {
  const t = useT();
  const { number } = useAttendanceFormat();
  const worked = useMyDays()?.reduce((sum, { workedMinutes }) => sum + workedMinutes, 0);
  return (
    <Stat
      label={t("today.stats.hours")}
      hint={t("today.stats.hoursHint")}
      value={worked === undefined ? <Loading variant="inline" /> : number(Math.floor(worked / 60))}
      link={{ to: "/my-attendance" }}
    />
  );
}

export function MyDayCard() {
  const t = useT();
  const { minutes } = useAttendanceFormat();
  const isOpen = useIsOpen();
  const day = useMyDays()?.find(({ workDate }) => workDate === todayIsoDate());
  const { firstIn, lastOut, workedMinutes = 0 } = day ?? {};
  return (
    <Section variant="card" title={t("today.attendance.title")} action={day && <DayStatusBadge day={day} />}>
      {firstIn || lastOut ? (
        <KeyValueList
          items={[
            firstIn && { label: t("today.attendance.in"), value: <TimeText value={firstIn} /> },
            lastOut && { label: t("today.attendance.out"), value: <TimeText value={lastOut} /> },
            workedMinutes > 0 && { label: t("today.attendance.worked"), value: minutes(workedMinutes) },
          ].map((item) => item || null)}
        />
      ) : (
        <Text size="sm" c="dimmed">
          {t("today.attendance.none")}
        </Text>
      )}
      <Group gap="sm">
        {isOpen("/punch") && (
          <ButtonLink to="/punch" leftSection={<IconFingerprint size={18} />}>
            {t("today.attendance.punch")}
          </ButtonLink>
        )}
        <ButtonLink to="/my-attendance" variant="subtle">
          {t("today.attendance.month")}
        </ButtonLink>
      </Group>
    </Section>
  );
}
