/*
 * Takes in batches of punches, adds selfies to them afterwards, and keeps what people consented
 * to. takeAll goes through a batch and gives every punch it handles its own result, while takeOne
 * checks and stores a single punch. What depends on the way a punch came in is left to the details
 * callback, which runs once the time of the punch is known. The route for phones fills it with the
 * station's code or the place. The id made by the sender is what makes sending again harmless.
 */
import * as v from "valibot";
import { OutboxBatchResult } from "../../src/contracts/outbox-ops";
import type { PunchBody } from "../../src/contracts/punch-body";
import { type Punch, PunchConsents } from "../../src/contracts/punches";
import { PunchBatchBody, PunchConsentBody } from "../../src/contracts/punches-bodies";
import { record } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { dayOf } from "../core/clock";
import { Refusal } from "../core/refusal";
import type { Door } from "../core/server";
import type { Table } from "../core/table";
import type { Office } from "../requests/area";
import { judgeClock, judgePlace } from "./judge-punch";
import { type PunchRow, plainPunch } from "./punches";

type Sent = { id: string; clock: PunchBody["clock"]; direction: Punch["direction"] };
type Parts = Office & { punches: Table<PunchRow> };

/** Takes punches in, from phones and from kiosks: each once, however often it is sent. */
export function makePunchIntake({ clock, employees, events, punches, setting }: Parts) {
  let forgotten = 0;

  function takeOne(
    employeeId: string,
    { id, clock: reading, direction }: Sent,
    details: (at: string) => Partial<Punch>,
  ) {
    const known = punches.peek(id);
    // Comes before the other checks, so a punch that was taken once is still answered as a
    // duplicate if the settings or the employment have changed since. An id that belongs to
    // somebody else's punch is refused.
    if (known?.employeeId === employeeId) return "duplicate";
    if (known) throw new Refusal("VALIDATION_FAILED");
    const receivedAt = clock.now();
    const { punchedAt, flags } = judgeClock(reading, receivedAt);
    const { hireDate, endDate, branchId, departmentId } = employees.get(employeeId);
    const day = dayOf(punchedAt);
    // Judged by the day of the punch, not of its arrival: one from the last working day is still
    // taken when it arrives later. The end date itself counts as employed.
    if (day < hireDate || (endDate && day > endDate)) throw new Refusal("PUNCH_EMPLOYEE_NOT_ACTIVE");
    const given = details(punchedAt);
    const source = given.source ?? "mobile";
    if (!setting("punchSources").includes(source as never)) throw new Refusal("PUNCH_SOURCE_DISABLED");
    const own = { id, employeeId, branchId, departmentId, direction, punchedAt, receivedAt };
    const deviceTime = new Date(reading.deviceTime).toISOString();
    // The order matters: later parts override the empty fields of plainPunch. The flags come last
    // and are joined, as given alone would replace those from the clock; "no_time_anchor" and
    // "no_location" can so stand together.
    punches.add({ ...plainPunch, ...own, deviceTime, source, ...given, flags: [...flags, ...(given.flags ?? [])] });
    return "accepted";
  }

  return {
    takeOne,
    /** The next answers leave out so many punches: neither taken nor refused. */
    forget: (count: number) => {
      forgotten = count;
    },
    /** What became of each: a bad one does not hold the others up. */
    takeAll<Body extends Sent>(batch: Body[], take: (punch: Body) => "accepted" | "duplicate"): OutboxBatchResult {
      // Left out from the front of the batch, and what remains of the count goes on to the next
      // one. With 3 to forget, a batch of 2 gives no results and leaves 1 for the following batch.
      const left = batch.slice(Math.min(forgotten, batch.length));
      forgotten -= batch.length - left.length;
      const results = left.map((punch) => {
        try {
          return { id: punch.id, status: take(punch) };
        } catch (error) {
          // A refusal concerns one punch and becomes its result; any other error ends the whole
          // batch.
          if (!(error instanceof Refusal)) throw error;
          return { id: punch.id, status: "rejected" as const, code: error.code };
        }
      });
      // One event for the batch, and none if it held nothing but duplicates and refusals.
      if (results.some(({ status }) => status === "accepted")) events.publish("attendance.punch.created");
      return { results, serverTime: clock.now() };
    },
  };
}

const Selfie = record({ file: v.instance(File) });

export function punchRoutes({ route, word }: Door, company: Company) {
  const { checkQr, clock, desks, employees, files, locations, punches, punchConsents, punchIntake, setting } = company;
  word("forgetPunches", punchIntake.forget);
  word("punchSources", (punchSources: ("mobile" | "qr" | "kiosk" | "device")[]) => company.decide({ punchSources }));
  // Gives the sessions of this user new tokens, so that the one a client still holds no longer
  // matches.
  word("csrf", (email: string) => {
    const user = company.users.find((one) => one.email === email);
    for (const session of company.sessions.values())
      if (session.userId === user?.id) session.csrfToken = crypto.randomUUID();
  });

  // An account need not belong to an employee; without one there is nobody to punch for.
  const self = ({ employeeId }: Asker) => {
    if (!employeeId) throw new Refusal("FORBIDDEN");
    return employees.get(employeeId);
  };

  route("POST /me/punches/batch", {
    needs: "punch.create",
    body: PunchBatchBody,
    answer: OutboxBatchResult,
    handle: ({ asker, body }) => {
      const { id: employeeId } = self(asker);
      return punchIntake.takeAll(body.punches, (punch) =>
        punchIntake.takeOne(employeeId, punch, (punchedAt) => {
          const { qr, geo, selfiePending } = punch;
          // The code is checked against the time of the punch, not of its arrival. A scanned punch
          // returns here, so the rules for location and selfie below do not apply to it.
          if (qr) return { source: "qr", stationId: checkQr(qr, employeeId, punchedAt) };
          const { flags, distanceM } = judgePlace(punch, locations.peek(desks.get(employeeId)?.locationId));
          // A lacking location or selfie marks the punch but does not refuse it. A selfie that is
          // announced as pending counts as given, as it follows by the route below.
          if (!geo && setting("punchRequireLocation")) flags.push("no_location");
          if (!selfiePending && setting("punchRequireSelfie")) flags.push("no_selfie");
          const where = {
            latitude: geo?.lat ?? null,
            longitude: geo?.lng ?? null,
            accuracyM: geo && Math.round(geo.accuracyM),
          };
          return { source: "mobile", flags, distanceM, ...where };
        }),
      );
    },
  });

  route("PUT /me/punches/:id/selfie", {
    needs: "punch.create",
    body: Selfie,
    answer: record({ duplicate: v.boolean() }),
    handle: ({ asker, params, body: { file } }) => {
      const punch = punches.get(params.id);
      if (punch.employeeId !== self(asker).id) throw new Refusal("NOT_FOUND");
      // The first selfie stays. Sending it again is answered as a duplicate and stores no second
      // file.
      if (punch.selfieFileId) return { duplicate: true };
      const { id } = files.all.add({
        purpose: "punch_selfie",
        contentType: "image/jpeg",
        sizeBytes: file.size,
        originalName: file.name,
        content: file,
        uploadedBy: asker.user.id,
        attachedTo: punch.id,
      });
      punches.set(punch.id, { selfieFileId: id });
      return { duplicate: false };
    },
  });

  const consentsOf = (userId: string) => punchConsents.get(userId) ?? { location: null, selfie: null };
  route("GET /me/punch-consent", { answer: PunchConsents, handle: ({ asker: { user } }) => consentsOf(user.id) });
  route("POST /me/punch-consent", {
    body: PunchConsentBody,
    answer: PunchConsents,
    handle: ({ asker: { user }, body: { kind, ...given } }) => {
      // Replaces the answer for this kind and keeps the one for the other kind.
      punchConsents.set(user.id, { ...consentsOf(user.id), [kind]: { ...given, at: clock.now() } });
      return consentsOf(user.id);
    },
  });
}
