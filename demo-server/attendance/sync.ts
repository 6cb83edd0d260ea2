/*
 * Sends a device the holidays and the user's own leave requests that changed after its cursor, and
 * gives it the next cursor.
 */
import * as v from "valibot";
import { Holiday } from "../../src/contracts/holidays";
import { LeaveRequest } from "../../src/contracts/leave-requests";
import { SyncDelta } from "../../src/contracts/sync";
import { SyncQuery } from "../../src/contracts/sync-bodies";
import type { Company } from "../company";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";

/** What changed of the user's own records since their device last asked. The cursor is that moment. */
export function syncRoutes(route: Route, { clock, holidays, leave, leaveRequests }: Company) {
  route("GET /me/sync", {
    query: SyncQuery,
    answer: SyncDelta,
    handle: ({ asker, query: { cursor = "", kinds } }) => {
      // The cursor is compared as text below, so it has to be a time.
      if (cursor && Number.isNaN(Date.parse(cursor))) throw new Refusal("INVALID_CURSOR");
      // The row's own fields stay beside data because the filter needs updatedAt; what is sent as
      // data has passed the contract's schema.
      const families = {
        holiday: holidays.all().map((row) => ({ ...row, data: v.parse(Holiday, row) })),
        leaveRequest: leaveRequests
          .where((row) => row.employeeId === asker.employeeId)
          .map((row) => ({ ...row, data: v.parse(LeaveRequest, leave.shown(asker, row)) })),
      };
      // Without kinds both families count. Changes go out as upserts, so a removed row is not
      // reported.
      const changes = Object.entries(families).flatMap(([kind, rows]) =>
        rows
          .filter(({ updatedAt }) => updatedAt > cursor && (!kinds || kinds.includes(kind as never)))
          .map(({ id, version, data }) => ({ kind, id, version, op: "upsert" as const, data })),
      );
      const now = clock.now();
      // Without a cursor everything is sent, and resync says so.
      return { changes, cursor: now, hasMore: false, resync: !cursor, serverTime: now };
    },
  });
}
