/*
 * Serves the shared punching stations, from both sides. Administrators add a station, issue its
 * pairing code and revoke it; the device trades the code for a token at /station/pair and shows
 * that token on the other /station calls. Those are open routes because no user is signed in
 * there, so their handlers start with stationIn, which finds the station by its token. Employees
 * set their own kiosk PIN here too.
 */
import type { Context } from "hono";
import { OutboxBatchResult } from "../../src/contracts/outbox-ops";
import { StationPunchBatchBody } from "../../src/contracts/punches-bodies";
import { Station, type StationEmployee, StationPairing, StationTime } from "../../src/contracts/stations";
import { KioskPinBody, StationBody, StationPairBody } from "../../src/contracts/stations-bodies";
import { SyncDelta } from "../../src/contracts/sync";
import { StationRosterQuery } from "../../src/contracts/sync-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import { PageQuery, takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Door } from "../core/server";
import { digestOf, tenantId } from "./kiosk-credentials";
import type { StationRow } from "./stations";

export function stationRoutes({ route, word }: Door, company: Company) {
  const { addStation, branches, clock, employees, issuePairing, kiosk, punchIntake, stations } = company;

  // Meant for a station that has just been given a code; without a pairing both texts are empty.
  const pairingOf = (station: StationRow) => {
    const { code: pairingCode = "", expiresAt: pairingExpiresAt = "" } = station.pairing ?? {};
    return { station, pairingCode, pairingExpiresAt };
  };
  // Dropping the token shuts the device out at its next call, as stationIn no longer finds it.
  // Dropping the pairing makes an unused code worthless.
  const revoke = (id: string) => stations.set(id, { revokedAt: clock.now(), token: null, pairing: null });
  /** By their place in the list, the first is 1. */
  word("pairingCode", (place: number) => issuePairing(stations.idAt(place)).pairing?.code);
  word("revokeStation", (place: number) => void revoke(stations.idAt(place)));

  route("GET /attendance/stations", {
    needs: "attendanceDevice.read",
    query: PageQuery,
    answer: pageOf(Station),
    handle: ({ query }) => takePage(stations.all(), query),
  });

  route("POST /attendance/stations", {
    needs: "attendanceDevice.manage",
    body: StationBody,
    answer: StationPairing,
    handle: ({ body: { nameAr = null, nameEn = null, locationId = null, branchId, ...body } }) => {
      const station = addStation({ ...body, nameAr, nameEn, locationId, branchId: branches.get(branchId).id });
      return pairingOf(issuePairing(station.id));
    },
  });

  route("POST /attendance/stations/:id/pairing-code", {
    needs: "attendanceDevice.manage",
    answer: StationPairing,
    handle: ({ params, ifMatch }) => {
      // A new code would let a revoked station pair again and get a fresh token.
      if (stations.expect(params.id, ifMatch).revokedAt) throw new Refusal("STATION_REVOKED");
      // A station in use keeps its token for now; it changes when a device pairs with the new
      // code.
      return pairingOf(issuePairing(params.id));
    },
  });

  route("POST /attendance/stations/:id/revoke", {
    needs: "attendanceDevice.manage",
    answer: Station,
    handle: ({ params, ifMatch }) => revoke(stations.expect(params.id, ifMatch).id),
  });

  route("PUT /me/kiosk-pin", {
    body: KioskPinBody,
    handle: ({ asker: { employeeId }, body: { pin } }) => {
      if (!employeeId) throw new Refusal("FORBIDDEN");
      // Refuses fewer than four digits, one digit repeated such as 1111, and any rising run such
      // as 3456, which is found as a piece of the ten digits in order.
      if (pin.length < 4 || /^(\d)\1*$/.test(pin) || "0123456789".includes(pin)) throw new Refusal("KIOSK_PIN_WEAK");
      kiosk.setPin(employeeId, pin);
    },
  });

  /** A station shows its token, and no user is signed in on it. */
  function stationIn({ req }: Context) {
    // Without the header there is no token, and the request is refused before any station is
    // compared.
    const token = req.header("Authorization")?.replace(/^Bearer /, "");
    const station = token && stations.find((one) => one.token === token);
    if (!station) throw new Refusal("STATION_REVOKED");
    // Each accepted call also marks the station as seen, so callers get the row after that update.
    return stations.set(station.id, { lastSeenAt: clock.now() });
  }

  route("POST /station/pair", {
    open: true,
    body: StationPairBody,
    handle: ({ body: { pairingCode, appVersion = null } }) => {
      // A code counts while its station still holds it and its time is not over.
      const found = stations.find(({ pairing }) => pairing?.code === pairingCode && pairing.expiresAt > clock.now());
      if (!found) throw new Refusal("STATION_PAIRING_INVALID");
      const now = clock.now();
      const seen = { paired: true, pairedAt: now, lastSeenAt: now, appVersion };
      // Clearing the pairing makes the code work once. The new token replaces an earlier one, so a
      // device paired before is cut off.
      const station = stations.set(found.id, { ...seen, token: crypto.randomUUID(), pairing: null });
      const { id: stationId, token, kind, nameAr, nameEn, branchId } = station;
      // A display needs the secret to sign its codes; other kinds get null.
      const qrSecret = kind === "qr_display" ? station.qrSecret : null;
      const answer = { stationId, token, kind, nameAr, nameEn, branchId, qrSecret, tenantId, serverTime: now };
      return Response.json(answer);
    },
  });

  route("GET /station/time", {
    open: true,
    answer: StationTime,
    handle: ({ context }) => {
      // Called for its refusal and for marking the station as seen; the row itself is not needed.
      stationIn(context);
      return { serverTime: clock.now() };
    },
  });

  /** Who may punch there. A station that has another list than today's gets all of it. */
  route("GET /station/roster", {
    open: true,
    query: StationRosterQuery,
    answer: SyncDelta,
    handle: async ({ context, query }) => {
      const { branchId, allowAllBranches } = stationIn(context);
      // Active people of the station's branch, or of all branches where the station allows it.
      const people = employees.where(
        (one) => one.employmentState === "active" && (allowAllBranches || one.branchId === branchId),
      );
      const changes = await Promise.all(
        people.map(async ({ id, version, employeeCode, nameAr, nameEn }) => {
          const credentials = await kiosk.credentialsOf({ id, employeeCode });
          const data: StationEmployee = { employeeId: id, employeeCode, nameAr, nameEn, credentials };
          return { kind: "stationEmployee", id, version, op: "upsert" as const, data };
        }),
      );
      // The cursor is a digest of the whole list, so an equal cursor means an equal list. This
      // needs the same order and the same credentials for unchanged people; otherwise the list
      // would be sent each time.
      const cursor = digestOf(JSON.stringify(changes));
      const isCurrent = query.cursor === cursor;
      const news = isCurrent ? [] : changes;
      // With a different cursor the full list goes out and resync is set. People who have left are
      // just absent from it, as no removals are sent.
      return { changes: news, cursor, hasMore: false, resync: !isCurrent, serverTime: clock.now() };
    },
  });

  route("POST /station/punches/batch", {
    open: true,
    body: StationPunchBatchBody,
    answer: OutboxBatchResult,
    handle: ({ context, body: { punches } }) => {
      // The station comes from the token, once for the whole batch, so an unknown token refuses it
      // before any punch is looked at.
      const { id: stationId, branchId, allowAllBranches } = stationIn(context);
      return punchIntake.takeAll(punches, (punch) => {
        const employee = employees.peek(punch.employeeId);
        // The same branch rule as for the roster. An unknown employee and one of another branch
        // get the same refusal.
        if (!employee || (!allowAllBranches && employee.branchId !== branchId)) throw new Refusal("EMPLOYEE_NOT_FOUND");
        const { kioskMethod } = punch;
        // Source and station are set here and not taken from the punch, so a device cannot name
        // another station.
        return punchIntake.takeOne(employee.id, punch, () => ({ source: "kiosk", stationId, kioskMethod }));
      });
    },
  });
}
