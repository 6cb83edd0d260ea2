/*
 * Offers the step a month's status allows: closing an open one, reopening a closed one, and just a
 * hint for a locked one. A click only records which dialog was asked for; the dialog then does the
 * work on the target passed to it. The dialogs are rendered outside the status branch, so a new
 * status swaps the button without unmounting a dialog at work.
 */
import { Button, Text } from "@mantine/core";
import IconLock from "@tabler/icons-react/icons/IconLock";
import IconLockOpen from "@tabler/icons-react/icons/IconLockOpen";
import { useState } from "react";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { useT } from "../../client/prefs/translate";
import type { AttendanceMonth } from "../../contracts/attendance-months";

/**
 * Both dialogs live in one module, so loading either brings the code of the other along.
 */
const CloseMonthDialog = lazyDialog(() => import("./month-dialogs"), "CloseMonthDialog");
const ReopenMonthDialog = lazyDialog(() => import("./month-dialogs"), "ReopenMonthDialog");

type MonthCloseActionsProps = {
  target: { legalEntityId: string; month: string };
  status: AttendanceMonth["status"];
  /** How many things stand in the way, as far as they are known. */
  blockers: number;
  primary: boolean;
};

export function MonthCloseActions({ target, status, blockers, primary }: MonthCloseActionsProps) {
  const t = useT();
  // Which one is open stands for itself: the month changes its status while the dialog still waits.
  const [asked, ask] = useState<"close" | "reopen" | null>(null);
  // Clearing the choice unmounts the dialog, so its typed reason and its memory of blockers are
  // gone and the next opening starts afresh.
  const stop = () => ask(null);
  return (
    <>
      {status === "locked" ? (
        <Text size="sm" c="dimmed">
          {t("attendance.monthPage.lockedHint")}
        </Text>
      ) : (
        <div>
          {status === "closed" ? (
            <Button variant="light" leftSection={<IconLockOpen size={18} />} onClick={() => ask("reopen")}>
              {t("attendance.monthPage.reopen")}
            </Button>
          ) : (
            <Button
              variant={primary ? "filled" : "light"}
              leftSection={<IconLock size={18} />}
              onClick={() => ask("close")}
            >
              {t("attendance.monthPage.close")}
            </Button>
          )}
        </div>
      )}
      {asked === "close" && <CloseMonthDialog target={target} isBlocked={blockers > 0} onClose={stop} />}
      {asked === "reopen" && <ReopenMonthDialog target={target} onClose={stop} />}
    </>
  );
}
