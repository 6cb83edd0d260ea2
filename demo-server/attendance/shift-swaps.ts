/*
 * Defines the shift swap as a type of request: what may be filed, what happens on approval, and
 * how it looks to the outside. The same check runs at filing and again right before the exchange,
 * since days may pass in between. The exchange then writes both people's roster entries for the
 * days concerned. The request keeps the general statuses of the engine, and shown turns them,
 * together with the decisions taken, into the statuses of a swap.
 */
import type { ShiftSwap } from "../../src/contracts/shift-swaps";
import { RequestShiftSwap } from "../../src/contracts/shift-swaps-bodies";
import { checked, Refusal } from "../core/refusal";
import type { Office } from "../requests/area";
import type { RequestRow } from "../requests/engine";
import type { Schedules } from "./schedules";

type Swap = { requesterDate: string; colleagueEmployeeId: string; colleagueDate: string };

/** Two people trade shifts: the colleague agrees, the manager approves, and their plans change places. */
export function defineShiftSwaps({ clock, employees, requests, rosters }: Office & Schedules) {
  const swapOf = ({ data }: RequestRow) => data as Swap;
  // Entries of a roster that is not published count as no plan at all.
  const entry = (employeeId: string, day: string) => {
    const found = rosters.entryOn(employeeId, day);
    return found && rosters.periods.get(found.rosterId).status === "published" ? found : undefined;
  };

  /** On either day both have a plan, and one of them works what the other does not. */
  function check(requesterId: string, { requesterDate, colleagueEmployeeId, colleagueDate }: Swap) {
    const mine = entry(requesterId, requesterDate);
    const theirs = entry(colleagueEmployeeId, colleagueDate);
    const isSameDay = requesterDate === colleagueDate;
    // Free means no shift, be it a planned rest or no published entry.
    const isFree = (employeeId: string, day: string) => !entry(employeeId, day)?.shiftId;
    // On one day the two must have different shifts, or one a shift and the other rest. On two
    // days each must work their own day and be free on the other's. Say one works Monday and the
    // other Wednesday: afterwards they have changed places, and nobody has two shifts on a day.
    const fits = isSameDay
      ? mine?.shiftId !== theirs?.shiftId
      : mine?.shiftId &&
        theirs?.shiftId &&
        isFree(requesterId, colleagueDate) &&
        isFree(colleagueEmployeeId, requesterDate);
    // Strictly later than today, as a shift of today may already have begun.
    const isAhead = requesterDate > clock.today() && colleagueDate > clock.today();
    const isTeam = employees.get(requesterId).departmentId === employees.get(colleagueEmployeeId).departmentId;
    if (!mine || !theirs || !fits || !isAhead || !isTeam || requesterId === colleagueEmployeeId)
      throw new Refusal("SHIFT_SWAP_NOT_ELIGIBLE");
  }

  function exchange(requesterId: string, swap: Swap) {
    check(requesterId, swap); // the roster may have changed meanwhile
    const { colleagueEmployeeId, requesterDate, colleagueDate } = swap;
    // The set makes one round out of two equal dates. A second round on the same day would change
    // the entries back.
    for (const day of new Set([requesterDate, colleagueDate])) {
      // Both are read before either is written, or the second write would copy what the first has
      // just put there.
      const [mine, theirs] = [entry(requesterId, day), entry(colleagueEmployeeId, day)];
      // On two different days one of them may have no entry for the day, so the other's roster is
      // used.
      const rosterId = mine?.rosterId ?? theirs?.rosterId ?? "";
      rosters.put(rosterId, requesterId, day, theirs?.shiftId ?? null, true);
      rosters.put(rosterId, colleagueEmployeeId, day, mine?.shiftId ?? null, true);
      rosters.periods.set(rosterId, {});
    }
  }

  requests.define("shift_swap", {
    file: ({ data, subjectEmployeeId }) => {
      const swap = checked(RequestShiftSwap, data);
      employees.get(swap.colleagueEmployeeId);
      check(subjectEmployeeId, swap);
      // The colleague's id is also kept as a party, which is how the routes know whose turn it is
      // to answer.
      return { data: swap, parties: { colleague: swap.colleagueEmployeeId } };
    },
    on: { approved: (request) => exchange(request.subjectEmployeeId, swapOf(request)) },
    dates: (request) => {
      // Dates in year-month-day form sort as text, so the earlier one comes first, whichever
      // person it belongs to.
      const [fromDate, toDate] = [swapOf(request).requesterDate, swapOf(request).colleagueDate].sort();
      return { fromDate, toDate };
    },
    news: (_, status) => ({
      kind: status === "step_approved" ? "shiftSwap.responded" : "shiftSwap.closed",
      params: { status },
    }),
    audited: {
      name: "attendance.shiftSwap",
      record: (request) => ({ id: request.id, ...swapOf(request) }),
      verbs: { submitted: "requested", withdrawn: "cancelled", approved: "decided", rejected: "decided" },
    },
    neverReturns: true,
  });

  /** The request, as the roster shows it. */
  function shown(request: RequestRow): ShiftSwap {
    const { id, version, createdAt, updatedAt, subjectEmployeeId, status, decisions } = request;
    // Relies on the order of the decisions: the first is the colleague's answer, the second the
    // manager's.
    const [answer, decision] = decisions.filter((one) => one.decision === "approved" || one.decision === "rejected");
    // One refusal alone gives declined, while an approval followed by a refusal gives rejected. A
    // pending request with one approval is colleague_accepted. Whatever is neither pending,
    // rejected nor approved shows as cancelled.
    const current = () => {
      if (status === "pending") return answer ? "colleague_accepted" : "requested";
      if (status === "rejected") return decision ? "rejected" : "declined";
      return status === "approved" ? "approved" : "cancelled";
    };
    return {
      id,
      version,
      createdAt,
      updatedAt,
      requesterEmployeeId: subjectEmployeeId,
      ...swapOf(request),
      status: current(),
      colleagueRespondedAt: answer?.createdAt ?? null,
      decidedBy: decision?.decidedBy ?? null,
      decidedAt: decision?.createdAt ?? null,
      decisionNote: decision?.reason ?? null,
    };
  }
  return { shownSwap: shown };
}
