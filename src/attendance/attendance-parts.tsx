import { Anchor } from "@mantine/core";
import IconPaperclip from "@tabler/icons-react/icons/IconPaperclip";
import { fileLinkProps } from "../client/api/file-links";
import { StatusBadge, type Tone } from "../client/kit/status-badge";
import { useT } from "../client/prefs/translate";
import type { AttendanceCorrection } from "../contracts/attendance-corrections";
import type { DailyAttendance } from "../contracts/attendance-days";
import classes from "./attendance.module.css";
import { useDayMeta } from "./attendance-format";

/** For a cell: its row is drawn once. */
export const DayMeta = ({ day }: { day: DailyAttendance }) => useDayMeta()(day) || "—";

const correctionStatusTones: Record<AttendanceCorrection["status"], Tone> = {
  pending: "warning",
  approved: "success",
  rejected: "danger",
  cancelled: "neutral",
};

export const CorrectionStatusBadge = ({ status }: Pick<AttendanceCorrection, "status">) => (
  <StatusBadge tone={correctionStatusTones[status]}>{useT()(`attendance.correction.status.${status}`)}</StatusBadge>
);

export function AttachmentLink({ fileId }: { fileId: string | null }) {
  const t = useT();
  return (
    fileId && (
      <Anchor size="sm" className={classes.attachment} {...fileLinkProps(fileId)}>
        <IconPaperclip size={14} aria-hidden />
        {t("attendance.correction.attachmentOpen")}
      </Anchor>
    )
  );
}

/** The colour that a shift has in grids and lists. */
export const ColorSwatch = ({ color, size = 10 }: { color?: string | null; size?: number }) => (
  <span
    aria-hidden
    className={classes.swatch}
    style={{ width: size, height: size, backgroundColor: color ?? undefined }}
  />
);
