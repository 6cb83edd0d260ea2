/*
 * Holds the stored form of a punch, the table for it, and the empty values that the intake spreads
 * first, so that a new punch has these fields even where nothing fills them.
 */
import type { Punch } from "../../src/contracts/punches";
import type { MakeTable, Stored } from "../core/table";

export type PunchRow = Stored & Punch;

/** What a punch has that nothing more is known of. */
export const plainPunch = {
  deviceTime: null,
  channel: null,
  direction: null,
  attendanceDeviceId: null,
  stationId: null,
  locationId: null,
  kioskMethod: null,
  flags: [],
  distanceM: null,
  voidsPunchId: null,
  voided: false,
  correctionId: null,
  branchId: null,
  departmentId: null,
} satisfies Partial<Punch>;

export const seedPunches = (table: MakeTable) => table<PunchRow>("punches", "NOT_FOUND");
