/*
 * Keeps the corrections of punches and carries them out. An employee's correction is checked,
 * stored as pending and tied to a request; the request's outcome comes back through the rules
 * defined here and, when approved, changes the punches. HR's own filing takes the same check but
 * is approved and applied at once, with no request. Correction and request point at each other, by
 * `entityId` one way and `requestId` the other, and both links must be set for deciding,
 * cancelling and versions to work.
 */
import type * as v from "valibot";
import type { AttendanceCorrection } from "../../src/contracts/attendance-corrections";
import type { RequestCorrection } from "../../src/contracts/attendance-corrections-bodies";
import type { Asker } from "../core/access";
import { addDays } from "../core/clock";
import { Refusal, wrongField } from "../core/refusal";
import type { MakeTable } from "../core/table";
import type { RequestRow, RequestRules } from "../requests/engine";
import type { ClosedMonths } from "./closed-months";
import type { Days } from "./days";
import type { Plans } from "./days-area";
import { type PunchRow, plainPunch } from "./punches";

export type CorrectionRow = AttendanceCorrection & {
  /** null: HR did it without asking anybody. */
  requestId: string | null;
};
type Body = Omit<v.InferOutput<typeof RequestCorrection>, "id">;
type Parts = Plans & {
  days: Days;
  closedMonths: ClosedMonths;
  overtime: { settle: (employeeId: string, day: string) => void };
};

/** Corrections of punches: asked for, decided, and done to the punches themselves. */
export function setUpCorrections(table: MakeTable, parts: Parts) {
  const { audit, clock, closedMonths, days, employees, events, files, overtime, punches, readers, requests } = parts;
  const rows = table<CorrectionRow>("attendance-corrections", "NOT_FOUND");
  const rowOf = ({ entityId }: RequestRow) => rows.get(entityId ?? "");

  /** What is typed for the end of a night shift lies on the morning after. */
  function instantIn(employeeId: string, day: string, punchAt: string | null | undefined) {
    // Corrections that void a punch may come without a time.
    if (!punchAt) return null;
    const at = Date.parse(punchAt);
    // The time moves on by 24 hours only if it lies before the work day begins and would still
    // fall before the next one begins. For a night shift of 2026-06-10, a typed 03:10Z on the 10th
    // becomes 03:10Z on the 11th. If the second test fails, the time stays as typed.
    const isBefore = at < days.beginOf(employeeId, day) && at + 86_400_000 < days.beginOf(employeeId, addDays(day, 1));
    return new Date(isBefore ? at + 86_400_000 : at).toISOString();
  }

  // Shared by employees and HR, and run before anything is stored. The work day may be today but
  // not later, and the person must be employed on it.
  function check(employeeId: string, { kind, workDate, punchAt, targetPunchId }: Body) {
    if (workDate > clock.today() || !days.isEmployed(employeeId, workDate))
      throw wrongField("workDate", "INVALID_VALUE");
    closedMonths.demandOpen(employeeId, workDate);
    const at = instantIn(employeeId, workDate, punchAt);
    // The time is tested after it was moved to the next morning, so a night shift's end that is
    // still to come is refused. Both sides are ISO strings and compare as text.
    if (kind !== "void_punch" && (!at || at > clock.now())) throw wrongField("punchAt", "INVALID_VALUE");
    const target = punches.peek(targetPunchId);
    // A missing target, another employee's punch and one already voided fail alike, since
    // `target?.employeeId` is undefined when nothing was found.
    if (kind !== "add_punch" && (target?.employeeId !== employeeId || target.voided))
      throw wrongField("targetPunchId", "INVALID_VALUE");
  }

  // Fields that do not fit the kind are dropped whatever was sent: a void keeps no time or
  // direction, an added punch no target. Each row starts as pending without a request; the callers
  // fill in the rest.
  const add = (employeeId: string, { attachmentFileId = null, ...body }: Body, id?: string) =>
    rows.add({
      ...(id && { id }),
      employeeId,
      workDate: body.workDate,
      kind: body.kind,
      punchAt: body.kind === "void_punch" ? null : instantIn(employeeId, body.workDate, body.punchAt),
      direction: (body.kind !== "void_punch" && body.direction) || null,
      targetPunchId: body.kind === "add_punch" ? null : (body.targetPunchId ?? null),
      reasonCode: body.reasonCode,
      note: body.note ?? null,
      attachmentFileId,
      status: "pending",
      decidedBy: null,
      decidedAt: null,
      decisionNote: null,
      createdPunchIds: [],
      requestId: null,
    });

  /** Puts the punches right. None is lost: one that was wrong is called off by another. */
  function apply({ id, employeeId, workDate, kind, punchAt, direction, targetPunchId }: CorrectionRow) {
    // Asked again here, because the month may have been closed between the request and its
    // approval.
    closedMonths.demandOpen(employeeId, workDate);
    const { branchId, departmentId } = employees.get(employeeId);
    const receivedAt = clock.now();
    const own = { ...plainPunch, employeeId, branchId, departmentId, receivedAt, correctionId: id };
    const made: PunchRow[] = [];
    // A replacement passes through both blocks: the old punch is voided with a counterpart at the
    // same instant, then the new one is added, so `createdPunchIds` gets two ids. A plain addition
    // or a void gets one.
    if (targetPunchId) {
      const { punchedAt, voided } = punches.get(targetPunchId);
      // Two corrections can wait for the same punch. Once one has voided it, approving the other
      // is refused.
      if (voided) throw new Refusal("ATTENDANCE_INVALID_TRANSITION");
      punches.set(targetPunchId, { voided: true });
      made.push(punches.add({ ...own, punchedAt, source: "correction", voidsPunchId: targetPunchId }));
    }
    if (kind !== "void_punch" && punchAt)
      made.push(punches.add({ ...own, punchedAt: punchAt, direction, source: "correction" }));
    rows.set(id, { createdPunchIds: made.map((punch) => punch.id) });
    // Overtime is settled after the punches are stored, so that it can reckon with the corrected
    // day.
    overtime.settle(employeeId, workDate);
    events.publish("attendance.day.changed");
  }

  // Builds the handler for one outcome. `apply` may use the row read before the decision was
  // written, because it needs none of the fields that the decision changes.
  const decided =
    (status: "approved" | "rejected"): NonNullable<RequestRules["on"]>["approved"] =>
    (request, decision) => {
      const row = rowOf(request);
      const { decidedBy = null, reason: decisionNote = null } = decision ?? {};
      rows.set(row.id, { status, decidedBy, decidedAt: clock.now(), decisionNote });
      if (status === "approved") apply(row);
    };

  requests.define("attendance_correction", {
    // The content lives in the correction row, so the request keeps no data of its own, just the
    // id that `rowOf` follows back.
    file: ({ data, subjectEmployeeId }) => {
      const { id } = add(subjectEmployeeId, data as Body);
      return { data: null, entityType: "attendanceCorrection", entityId: id, filed: filed(id) };
    },
    on: {
      approved: decided("approved"),
      rejected: decided("rejected"),
      withdrawn: (request) => void rows.set(rowOf(request).id, { status: "cancelled" }),
    },
    context: (request) => {
      const { workDate, kind, punchAt, direction, reasonCode, note } = rowOf(request);
      return { workDate, kind, punchAt, direction, reasonCode, note };
    },
    dates: (request) => ({ fromDate: rowOf(request).workDate, toDate: rowOf(request).workDate }),
    news: (request, status) => ({
      kind: "attendance.correctionDecided",
      params: { date: rowOf(request).workDate, status },
    }),
    audited: {
      name: "attendance.correction",
      record: rowOf,
      verbs: { submitted: "requested", withdrawn: "cancelled", approved: "decided", rejected: "decided" },
    },
  });
  // Writes the request's id into the correction. It stands below the rules that name it, which
  // works because `file` needs it only when a request is filed, after this setup has run.
  const filed = (id: string) => (request: RequestRow) => void rows.set(id, { requestId: request.id });

  files.letRead("attendance_correction", (asker, { attachedTo }) => {
    const row = rows.peek(attachedTo);
    return (
      row !== undefined && (row.employeeId === asker.employeeId || asker.may("dailyAttendance.read", row.employeeId))
    );
  });
  // Needs the stored row, since the file is attached under the correction's id.
  const attach = ({ id, attachmentFileId }: CorrectionRow, { user }: Asker) => {
    if (attachmentFileId) files.attach([attachmentFileId], "attendance_correction", id, user.id);
  };

  return {
    rows,
    /** The employee's own, which somebody has to approve. */
    request(asker: Asker, employeeId: string, body: Body, id?: string) {
      const known = rows.peek(id);
      // A repeat of the same id by the same employee returns the first row before any check, so a
      // late resend neither fails nor files a second request.
      if (known?.employeeId === employeeId) return { ...known, duplicate: true };
      check(employeeId, body);
      // The age limit binds employees only; `make` does not ask for it.
      const oldest = addDays(clock.today(), -parts.setting("attendanceCorrectionMaxAgeDays"));
      if (body.workDate < oldest) throw new Refusal("ATTENDANCE_CORRECTION_TOO_OLD");
      // Row, attachment and request belong together, so they are made in one atomic step. The row
      // is read again at the end because submitting has put the request's id into it.
      return table.atomically(() => {
        const row = add(employeeId, body, id);
        attach(row, asker);
        const about = { entityType: "attendanceCorrection", entityId: row.id };
        requests.submit({
          type: "attendance_correction",
          by: asker,
          subjectEmployeeId: employeeId,
          ...about,
          filed: filed(row.id),
        });
        return rows.get(row.id);
      });
    },
    /** HR's, approved as it is filed. */
    make(asker: Asker, employeeId: string, body: Body) {
      // HR cannot use this way for their own punches, as nobody else would have approved them.
      if (employeeId === asker.employeeId) throw new Refusal("SELF_APPROVAL_NOT_ALLOWED");
      check(employeeId, body);
      const decision = { status: "approved", decidedBy: asker.user.id, decidedAt: clock.now() } as const;
      return audit("attendance.correction.decided", {
        by: asker,
        change: () => {
          // The decision replaces "pending" before the punches are touched. `requestId` stays
          // null, which marks a correction that nobody was asked about.
          const row = rows.set(add(employeeId, body).id, decision);
          attach(row, asker);
          apply(row);
          return rows.get(row.id);
        },
      });
    },
    /** A correction is read with the version of its request, which whoever decides it names. */
    shown(row: CorrectionRow): AttendanceCorrection {
      // Without a request the row's own version and time are used.
      const { version, updatedAt } = requests.all.peek(row.requestId) ?? row;
      return { ...row, version, updatedAt };
    },
    // Besides those with the general right, whoever may read the request may read its correction.
    mayRead: (asker: Asker, row: CorrectionRow) =>
      asker.may("dailyAttendance.read", row.employeeId) ||
      (row.requestId !== null && readers.mayRead(asker, requests.all.get(row.requestId))),
  };
}
