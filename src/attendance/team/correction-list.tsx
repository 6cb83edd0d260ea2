/*
 * Shows attendance corrections as rows of the shared request list. The column table turns one
 * correction into its cells, and the component at the end passes that table to RequestList,
 * together with the query for the chosen status and the function that decides a correction.
 */
import { useQuery } from "@tanstack/react-query";
import { FactLine } from "../../client/kit/fact-line";
import type { Column } from "../../client/kit/table";
import { factLine } from "../../client/prefs/format";
import type { AttendanceCorrection } from "../../contracts/attendance-corrections";
import { AttachmentLink, CorrectionStatusBadge } from "../attendance-parts";
import { type CorrectionStatus, correctionsQuery, decideCorrection } from "../attendance-requests-data";
import { PersonName } from "./person-name";
import { RequestList, type RequestListProps } from "./request-list";

/**
 * Kept outside the component, so renders share one array. The cells need no hooks for texts and
 * times, because the table hands them the formatting helpers as second argument.
 */
const columns: Column<AttendanceCorrection>[] = [
  {
    key: "employee",
    header: "attendance.requests.columns.employee",
    cell: ({ employeeId }) => <PersonName id={employeeId} />,
    phone: "title",
  },
  {
    key: "day",
    header: "attendance.requests.columns.day",
    cell: ({ workDate }, { weekday }) => weekday(workDate),
    width: 190,
  },
  {
    key: "what",
    header: "attendance.requests.columns.what",
    // Without a punch time the falsy punchAt itself goes to factLine, so a direction is not shown
    // on its own. With a time but no direction, filter(Boolean) leaves the time alone, with no
    // trailing space.
    cell: ({ kind, punchAt, direction }, { t, time }) =>
      factLine(
        t(`attendance.correction.kinds.${kind}`),
        punchAt && [time(punchAt), direction && t(`attendance.direction.${direction}`)].filter(Boolean).join(" "),
      ),
  },
  {
    key: "reason",
    header: "attendance.requests.columns.reason",
    cell: ({ reasonCode, note, attachmentFileId }, { t }) => (
      <FactLine
        facts={[
          t(`attendance.correction.reasons.${reasonCode}`),
          note,
          attachmentFileId && <AttachmentLink fileId={attachmentFileId} />,
        ]}
      />
    ),
  },
  {
    key: "status",
    header: "attendance.requests.columns.status",
    cell: (correction) => <CorrectionStatusBadge status={correction.status} />,
    phone: "badge",
  },
];

/**
 * The spread comes last, so a prop of the same name in it would replace one set here.
 */
export const CorrectionList = ({ status, ...props }: RequestListProps<CorrectionStatus>) => (
  <RequestList
    view="corrections"
    query={useQuery(correctionsQuery(status))}
    columns={columns}
    decide={decideCorrection}
    {...props}
  />
);
