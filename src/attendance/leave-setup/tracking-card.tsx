import { Alert, Button } from "@mantine/core";
import IconInfoCircle from "@tabler/icons-react/icons/IconInfoCircle";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { Section } from "../../client/kit/page";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { LeaveSettings } from "../../contracts/leave-types";
import { refreshLeave } from "../leave-data";
import { setLeaveTrackingStart } from "../leave-setup-data";
import classes from "./opening.module.css";

/** The day from which balances are counted, set once. */
export function LeaveTrackingCard({ tracking }: { tracking: LeaveSettings }) {
  const t = useT();
  const { date } = useFormat();
  const [day, setDay] = useState("");
  const [isAsking, setAsking] = useState(false);
  const start = useCommand({
    send: () => setLeaveTrackingStart(tracking.version, day),
    refresh: refreshLeave,
    onDone: () => setAsking(false),
  });
  if (tracking.leaveTrackingStartsOn)
    return (
      <Alert color="info" icon={<IconInfoCircle />}>
        {t("leave.tracking.set", { date: date(tracking.leaveTrackingStartsOn) })}
      </Alert>
    );
  return (
    <Section variant="card" title={t("leave.tracking.title")} description={t("leave.tracking.intro")}>
      <div className={classes.start}>
        <DateField label={t("leave.tracking.day")} value={day} onChange={setDay} />
        <Button variant="light" disabled={!day} onClick={() => setAsking(true)}>
          {t("leave.tracking.save")}
        </Button>
      </div>
      {isAsking && (
        <ConfirmDialog
          title={t("leave.tracking.confirmTitle")}
          command={start}
          confirmLabel={t("leave.tracking.confirmYes")}
          onConfirm={start.run}
          onClose={() => {
            setAsking(false);
            start.reset();
          }}
        >
          {t("leave.tracking.confirm", { date: date(day) })}
        </ConfirmDialog>
      )}
    </Section>
  );
}
