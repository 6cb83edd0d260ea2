import IconX from "@tabler/icons-react/icons/IconX";
import { useState } from "react";
import { RowActionsMenu } from "../../client/kit/actions-menu";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { RowListItem } from "../../client/kit/row-list";
import { factLine } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { AttendanceCorrection } from "../../contracts/attendance-corrections";
import { useAttendanceFormat } from "../attendance-format";
import { AttachmentLink, CorrectionStatusBadge } from "../attendance-parts";

const CancelCorrectionDialog = lazyDialog(() => import("./cancel-correction-dialog"), "CancelCorrectionDialog");

export function MyCorrectionRow({ correction }: { correction: AttendanceCorrection }) {
  const t = useT();
  const { time, weekday } = useAttendanceFormat();
  const [isCancelling, setCancelling] = useState(false);
  const { workDate, kind, status, punchAt, reasonCode, decisionNote, attachmentFileId } = correction;
  const cancel = { label: t("attendance.correction.cancel"), icon: <IconX size={16} />, danger: true };
  return (
    <>
      <RowListItem
        title={factLine(weekday(workDate), t(`attendance.correction.kinds.${kind}`))}
        badges={<CorrectionStatusBadge status={status} />}
        meta={factLine(time(punchAt), t(`attendance.correction.reasons.${reasonCode}`), decisionNote)}
        actions={status === "pending" && <RowActionsMenu items={[{ ...cancel, onClick: () => setCancelling(true) }]} />}
      >
        {attachmentFileId && <AttachmentLink fileId={attachmentFileId} />}
      </RowListItem>
      {isCancelling && <CancelCorrectionDialog correction={correction} onClose={() => setCancelling(false)} />}
    </>
  );
}
