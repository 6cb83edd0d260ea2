import { Button } from "@mantine/core";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { memo, useState } from "react";
import { Stat, StatGrid } from "../../client/kit/details";
import { useKept } from "../../client/kit/kept";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { PageShell, Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList } from "../../client/kit/row-list";
import { monthOf, todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import { attendanceAccess } from "../access";
import classes from "../attendance.module.css";
import { ExplanationTree } from "../explanation-tree";
import { MonthStepper } from "../month-stepper";
import { myCorrectionsQuery, myMonthQuery } from "../my-attendance-data";
import { MyAttendanceTabs } from "../my-attendance-tabs";
import { myDaysQuery } from "../my-days-data";
import { MyCorrectionRow } from "./my-correction-row";
import { MyDayRow } from "./my-day-row";

const CorrectionForm = lazyDialog(() => import("./correction-form"), "CorrectionForm");

/** The employee's own month: how each day counted and why, and what they asked to be corrected. */
export function MyAttendancePage() {
  const t = useT();
  const me = useMe();
  const [corrected, correct] = useState("");
  if (!me) return null;
  const { mine } = attendanceAccess(me);
  return (
    <PageShell
      kind="detail"
      title={t("nav.items.myAttendance")}
      description={t("attendance.mine.intro")}
      primaryAction={
        mine && (
          <Button leftSection={<IconPlus size={18} />} onClick={() => correct(todayIsoDate())}>
            {t("attendance.correction.ask")}
          </Button>
        )
      }
    >
      <MyAttendanceTabs />
      {mine ? <MyAttendance onCorrect={correct} /> : <EmptyState card title={t("attendance.mine.noEmployee")} />}
      {corrected && (
        <CorrectionForm day={corrected} employeeId={me.user.employeeId ?? ""} onClose={() => correct("")} />
      )}
    </PageShell>
  );
}

/** Not drawn again when the form opens. */
const MyAttendance = memo(function MyAttendance({ onCorrect }: { onCorrect: (day: string) => void }) {
  const [month, setMonth] = useKept("month", monthOf(todayIsoDate()));
  return (
    <>
      <MonthSection month={month} onChange={setMonth} />
      <DaysSection month={month} onCorrect={onCorrect} />
      <CorrectionsSection />
    </>
  );
});

function MonthSection({ month, onChange }: { month: string; onChange: (month: string) => void }) {
  const t = useT();
  const format = useFormat();
  const [isExplained, setExplained] = useState(false);
  const { data: summary, isPending } = useQuery(myMonthQuery(month));
  const rate = (value: number | null) =>
    value === null ? "—" : format.number(value / 100, { style: "percent", maximumFractionDigits: 0 });
  return (
    <Section
      title={format.month(month)}
      action={<MonthStepper month={month} latest={monthOf(todayIsoDate())} onChange={onChange} />}
    >
      {isPending && <div className={classes.ratesPlace} />}
      {summary && (
        <>
          <StatGrid cols={2}>
            <Stat label={t("attendance.mine.rate")} value={rate(summary.rates.attendance)} />
            <Stat label={t("attendance.mine.punctuality")} value={rate(summary.rates.punctuality)} />
          </StatGrid>
          <div>
            <Button
              variant="subtle"
              size="compact-md"
              aria-expanded={isExplained}
              onClick={() => setExplained(!isExplained)}
            >
              {t("attendance.why.month")}
            </Button>
            {isExplained && <ExplanationTree items={summary.explanation} />}
          </div>
        </>
      )}
    </Section>
  );
}

function DaysSection({ month, onCorrect }: { month: string; onCorrect: (day: string) => void }) {
  const t = useT();
  const days = useQuery(myDaysQuery(month));
  usePreload(CorrectionForm, days.isFetched);
  const today = todayIsoDate();
  const nothing = (
    <EmptyState compact card title={t("attendance.mine.empty")} description={t("attendance.mine.emptyHint")} />
  );
  return (
    <Section title={t("attendance.mine.days")}>
      <QueryView query={days} isEmpty={(list) => list.length === 0} empty={nothing}>
        {(list) => (
          <RowList label={t("attendance.mine.days")}>
            {list.map((day) => (
              <MyDayRow key={day.workDate} day={day} onCorrect={day.workDate <= today ? onCorrect : undefined} />
            ))}
          </RowList>
        )}
      </QueryView>
    </Section>
  );
}

function CorrectionsSection() {
  const t = useT();
  const { data: corrections = [] } = useQuery(myCorrectionsQuery);
  if (corrections.length === 0) return null;
  return (
    <Section title={t("attendance.mine.corrections")}>
      <RowList label={t("attendance.mine.corrections")}>
        {corrections.map((correction) => (
          <MyCorrectionRow key={correction.id} correction={correction} />
        ))}
      </RowList>
    </Section>
  );
}
