import { SegmentedControl } from "@mantine/core";
import { useKept } from "../../client/kit/kept";
import { ToolbarFilter } from "../../client/kit/toolbar";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import { correctionStatuses } from "../../contracts/attendance-corrections";
import type { Me } from "../../contracts/me";
import { overtimeStatuses } from "../../contracts/overtime";
import { useOrgNames } from "../../employees/org-data";
import { attendanceAccess } from "../access";
import { AttendanceHubFrame, AttendanceHubNote } from "../attendance-hub";
import { CorrectionList } from "./correction-list";
import { OvertimeList } from "./overtime-list";

const views = ["corrections", "overtime"] as const;

/** What people asked to have corrected, and the overtime that their days show. */
export function RequestsPage() {
  const t = useT();
  const me = useMe();
  if (!me) return null;
  const { decidesCorrections, approvesOvertime } = attendanceAccess(me);
  return (
    <AttendanceHubFrame description={t("attendance.requests.intro")}>
      {decidesCorrections || approvesOvertime ? (
        <AttendanceRequests me={me} />
      ) : (
        <AttendanceHubNote text={t("attendance.noAccess")} />
      )}
    </AttendanceHubFrame>
  );
}

function AttendanceRequests({ me }: { me: Me }) {
  const t = useT();
  useOrgNames(me); // read once for all rows
  const { decidesCorrections, approvesOvertime } = attendanceAccess(me);
  const [view, setView] = useKept<(typeof views)[number]>("view", decidesCorrections ? "corrections" : "overtime");
  const [status, setStatus] = useKept<(typeof correctionStatuses)[number]>("status", "pending");
  const overtimeStatus = status === "cancelled" ? "pending" : status; // nobody cancels overtime

  const toolbar = (statuses: readonly (typeof status)[], value: typeof status) => ({
    filters: (
      <ToolbarFilter
        label={t("attendance.filters.status")}
        allLabel={false}
        value={value}
        onChange={(chosen) => chosen && setStatus(chosen)}
        options={statuses.map((each) => ({ value: each, label: t(`attendance.requests.filter.${each}`) }))}
      />
    ),
    end: decidesCorrections && approvesOvertime && (
      <SegmentedControl
        aria-label={t("attendance.hub.requests")}
        data={views.map((each) => ({ value: each, label: t(`attendance.requests.${each}`) }))}
        value={view}
        onChange={setView}
      />
    ),
  });
  const own = me.user.employeeId;
  return view === "corrections" ? (
    <CorrectionList status={status} own={own} toolbar={toolbar(correctionStatuses, status)} />
  ) : (
    <OvertimeList status={overtimeStatus} own={own} toolbar={toolbar(overtimeStatuses, overtimeStatus)} />
  );
}
