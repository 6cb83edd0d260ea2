import { Text } from "@mantine/core";
import IconClockEdit from "@tabler/icons-react/icons/IconClockEdit";
import { memo, useState } from "react";
import { RowActions } from "../../client/kit/actions-menu";
import { RowListItem } from "../../client/kit/row-list";
import { useT } from "../../client/prefs/translate";
import type { DailyAttendance } from "../../contracts/attendance-days";
import { useAttendanceFormat, useDayMeta } from "../attendance-format";
import { DayStatusBadge } from "../day-status-badge";
import { ExplanationTree } from "../explanation-tree";

type MyDayRowProps = {
  day: DailyAttendance;
  /** Absent when the day cannot be corrected. */
  onCorrect?: (day: string) => void;
};

export const MyDayRow = memo(function MyDayRow({ day, onCorrect }: MyDayRowProps) {
  const t = useT();
  const { weekday } = useAttendanceFormat();
  const meta = useDayMeta()(day);
  const [isExplained, setExplained] = useState(false);
  const why = t("attendance.why.button");
  return (
    <RowListItem
      itemLabel={weekday(day.workDate)}
      title={weekday(day.workDate)}
      badges={<DayStatusBadge day={day} />}
      meta={meta}
      actions={
        <RowActions
          actions={[
            { label: why, buttonName: why, expanded: isExplained, onClick: () => setExplained(!isExplained) },
            ...(onCorrect
              ? [
                  {
                    label: t("attendance.correction.ask"),
                    icon: <IconClockEdit size={16} />,
                    onClick: () => onCorrect(day.workDate),
                  },
                ]
              : []),
          ]}
        />
      }
    >
      {isExplained && <DayExplanation day={day} />}
    </RowListItem>
  );
});

export function DayExplanation({ day: { explanation } }: { day: DailyAttendance }) {
  const t = useT();
  return explanation.length > 0 ? (
    <ExplanationTree items={explanation} />
  ) : (
    <Text size="sm" c="dimmed">
      {t("attendance.why.nothing")}
    </Text>
  );
}
