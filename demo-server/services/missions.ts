/*
 * Keeps missions as rows of their own, tied to the request that carries them through approval: the
 * request points to the mission by `entityId`, the mission back by `requestId`. A status goes from
 * `pending` to `approved`, `return_reported` and `confirmed`, or ends as `rejected` or
 * `cancelled`. The request engine drives most of these changes through the handlers defined here.
 * Reporting the return is the traveller's part: it changes the mission and then resumes the
 * waiting request. The routes list missions, report returns and cancel.
 */
import type * as v from "valibot";
import { ReasonInput } from "../../src/contracts/body";
import { flowStep, holdersOf } from "../../src/contracts/flow-steps";
import { Mission } from "../../src/contracts/missions";
import { MissionInput, MissionListQuery, MissionReturnInput } from "../../src/contracts/missions-bodies";
import { pageOf, record } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { PageQuery, takePage } from "../core/paging";
import { checked, Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import type { MakeTable } from "../core/table";
import { readName } from "../employees/names";
import type { WithPayroll } from "../payroll/area";
import type { RequestRow } from "../requests/engine";

/** As people call them. */
const regions: Record<NonNullable<Mission["governorate"]>, string> = {
  damascus: "دمشق Damascus",
  rural_damascus: "ريف دمشق Rural Damascus",
  aleppo: "حلب Aleppo",
  homs: "حمص Homs",
  hama: "حماة Hama",
  latakia: "اللاذقية Latakia",
  tartus: "طرطوس Tartus",
  idlib: "إدلب Idlib",
  deir_ez_zor: "دير الزور Deir ez-Zor",
  raqqa: "الرقة Raqqa",
  hasakah: "الحسكة Hasakah",
  daraa: "درعا Daraa",
  as_suwayda: "السويداء As-Suwayda",
  quneitra: "القنيطرة Quneitra",
};

type Asked = v.InferOutput<typeof MissionInput>;

/** They take place, have taken place, or are about to. */
const isOn = ({ status }: Mission) => !["pending", "rejected", "cancelled"].includes(status);

/** Missions: their request stays open until somebody has confirmed the return. */
export function setUpMissions(table: MakeTable, company: WithPayroll) {
  const { clock, missionsOn, notify, requests, setting, userOf } = company;
  const missions = table<Mission>("missions", "MISSION_NOT_FOUND");
  const missionOf = ({ entityId }: RequestRow) => missions.get(entityId ?? "");

  // Dates are compared as text, which works for the year-month-day form. Both ends count, so a
  // mission until the 10th clashes with one from the 10th. Pending missions block the days too;
  // rejected and cancelled ones do not. An early return frees the rest: planned until the 12th but
  // back on the 10th, the 11th can be filed again.
  function refuseOverlap(employeeId: string, { fromDate, toDate }: Asked) {
    if (toDate < fromDate) throw new Refusal("MISSION_DATES_INVALID");
    const overlaps = (other: Mission) =>
      other.employeeId === employeeId &&
      !["rejected", "cancelled"].includes(other.status) &&
      other.fromDate <= toDate &&
      fromDate <= (other.actualToDate ?? other.toDate);
    if (missions.find(overlaps)) throw new Refusal("MISSION_OVERLAP");
  }

  // A function and not a constant, so that the setting is read when the steps of a request are
  // arranged.
  const confirmation = () =>
    flowStep({
      key: "return",
      nameAr: "تأكيد الرجوع",
      nameEn: "Return confirmation",
      action: "confirm",
      resolver:
        setting("missionReturnConfirmedBy") === "manager" ? { kind: "subject_manager", level: 1 } : { kind: "subject" },
      fallback: holdersOf("mission.assign"),
      decidePermissions: ["mission.assign"],
    });

  /** It is approved, and goes on once the traveller is back. */
  function approve(request: RequestRow) {
    // The status is written before anybody is told, and the written row supplies the employee and
    // the origin.
    const { id, employeeId, origin } = missions.set(missionOf(request).id, { status: "approved" });
    const reader = userOf(employeeId);
    const about = { entityType: "request", entityId: request.id };
    // An assigned traveller did not ask for the mission, so the message speaks of an assignment
    // and not of a decision. A traveller without a user account gets no message.
    if (reader && origin === "assigned") notify([reader], "mission.assigned", {}, about);
    else if (reader) notify([reader], "request.decided", { status: "approved", requestTypeCode: "mission" }, about);
    return id;
  }

  // Makes a handler for an ending that changes nothing but the status.
  const ended = (status: Mission["status"]) => (request: RequestRow) => {
    missions.set(missionOf(request).id, { status });
  };

  requests.define("mission", {
    file: (filing) => {
      const { data } = checked(record({ data: MissionInput }), filing) as { data: Asked };
      const { subjectEmployeeId: employeeId, asker } = filing;
      const isAssigned = asker.employeeId !== employeeId;
      // Filing for somebody else needs the permission for that very employee, and it is checked
      // before any row is added.
      if (isAssigned) asker.demand("mission.assign", employeeId);
      // The error names the field that the chosen scope needs: a domestic mission without a
      // governorate fails on `governorate`, one abroad without a country on `country`.
      if (data.scope === "domestic" ? !data.governorate : !data.country)
        throw wrongField(data.scope === "domestic" ? "governorate" : "country", "REQUIRED");
      refuseOverlap(employeeId, data);
      // Optional fields that the filing leaves out become null. The order of the spreads matters
      // below: the filed data replaces these blanks, while employee, origin and status come after
      // the data and cannot be set by it.
      const blank = { governorate: null, country: null, city: null, fromTime: null, toTime: null, transport: null };
      const mission = missions.add({
        ...blank,
        accommodation: null,
        companionEmployeeIds: [],
        ...data,
        employeeId,
        requestId: "",
        origin: isAssigned ? "assigned" : "requested",
        status: "pending",
        actualToDate: null,
        report: null,
        attendanceMissionId: null,
      });
      return {
        data,
        variant: data.scope,
        entityType: "mission",
        entityId: mission.id,
        // The confirmation goes behind the approval steps, which is what keeps the request open
        // after the approval.
        arrange: (steps) => [...steps, confirmation()],
        // The mission is added before its request has an id, so the empty `requestId` is filled in
        // here.
        filed: ({ id: requestId }) => void missions.set(mission.id, { requestId }),
      };
    },
    example: {
      scope: "domestic",
      governorate: "homs",
      purpose: "?",
      fromDate: "2027-12-30",
      toDate: "2027-12-30",
    },
    // Holds back the confirmation step until the return is reported; other steps begin freely.
    // Reaching that step means the approvals are done, so a pending mission becomes `approved`
    // here, and the answer is still false. Once the return is reported the status is no longer
    // `pending`, so a later call does not approve or notify a second time.
    mayBegin: (request, { action }) => {
      if (action !== "confirm") return true;
      if (missionOf(request).status === "pending") approve(request);
      return missionOf(request).status === "return_reported";
    },
    on: {
      // A date given with the confirmation wins over the reported one: reported the 12th,
      // confirmed with the 11th, the mission keeps the 11th. Without one the reported date stays.
      completed: (request, decision) => {
        const { id, actualToDate } = missionOf(request);
        const told = decision?.fields.actualToDate as string | undefined;
        missions.set(id, { status: "confirmed", actualToDate: told ?? actualToDate });
      },
      rejected: ended("rejected"),
      cancelled: ended("cancelled"),
      // Throws before anything is written once the return is reported: by then the journey has
      // taken place and waits for its confirmation.
      withdrawn: (request) => {
        if (missionOf(request).status === "return_reported") throw new Refusal("REQUEST_INVALID_TRANSITION");
        ended("cancelled")(request);
      },
    },
    // What the person deciding sees beside the mission. A mission belongs to the year it starts
    // in, so one from 30 December to 2 January adds all four days to the old year. The mission
    // itself counts in `daysThisYear` as soon as it is approved, but is left out of `recent`.
    context: (request) => {
      const mission = missionOf(request);
      const year = clock.today().slice(0, 4);
      const earlier = missions.where(
        (other) => other.employeeId === mission.employeeId && isOn(other) && other.fromDate.startsWith(year),
      );
      // Both ends count: from the 10th to the 12th is a difference of two days, plus one, so
      // three. Plain dates are parsed as UTC, so no clock change disturbs the division.
      const daysOf = ({ fromDate, toDate, actualToDate }: Mission) =>
        (Date.parse(actualToDate ?? toDate) - Date.parse(fromDate)) / 86_400_000 + 1;
      return {
        ...mission,
        daysThisYear: earlier.reduce((sum, one) => sum + daysOf(one), 0),
        recent: earlier.filter(({ id }) => id !== mission.id).map(({ id }) => ({ id })),
      };
    },
    // These remain the planned dates, even if the traveller came back on another day.
    dates: (request) => {
      const { fromDate, toDate } = missionOf(request);
      return { fromDate, toDate };
    },
    audited: { name: "missions.mission", record: missionOf },
  });

  // Gives the rest of the company a way to ask where an employee is on a day. Pending missions are
  // left out, and the day of return still counts as away.
  missionsOn.give(({ employeeId, date }) =>
    missions
      .where(
        (mission) =>
          mission.employeeId === employeeId &&
          isOn(mission) &&
          mission.fromDate <= date &&
          date <= (mission.actualToDate ?? mission.toDate),
      )
      .map(({ id: missionId, actualToDate, toDate, city, governorate, country }) => {
        // Null or empty governorates skip the lookup, as missions abroad have none. The two
        // languages then choose differently: Arabic prefers the city, English the governorate. A
        // mission to بانياس in `tartus` reads بانياس in Arabic and Tartus in English; abroad both
        // take the city, or else the country code.
        const region = governorate && readName(regions[governorate]);
        const until = actualToDate ?? toDate;
        return {
          missionId,
          until,
          destinationAr: city ?? (region ? region.ar : country),
          destinationEn: region ? region.en : (city ?? country),
        };
      }),
  );
  return { missions };
}

type Return = v.InferOutput<typeof MissionReturnInput>;

/** The traveller is back: now somebody confirms it. */
export function reportReturn({ audit, missions, requests }: Company, asker: Asker, before: Mission, told: Return) {
  // This also stops a second report, because the first one moves the status on.
  if (before.status !== "approved") throw new Refusal("MISSION_INVALID_TRANSITION");
  // Coming back earlier or later than planned is accepted, but not before the first day.
  if (told.actualToDate < before.fromDate) throw wrongField("actualToDate", "TOO_SMALL");
  const { actualToDate, report = null } = told;
  const reported = audit("missions.mission.returnReported", {
    by: asker,
    before,
    change: () => missions.set(before.id, { status: "return_reported", actualToDate, report }),
  });
  // Must follow the change above: `mayBegin` lets the confirmation start only with
  // `return_reported`, so resuming first would leave the request waiting.
  requests.resume(requests.all.get(before.requestId));
  // Read again, in case resuming the request has changed the mission further.
  return missions.get(reported.id);
}

/**
 * Reading goes straight to the table, while a cancellation goes through the request, so that
 * mission and request end together.
 */
export function missionRoutes(route: Route, company: Company) {
  const { missions, requests } = company;
  // Latest start first. `sort` reorders the array it is given, so callers pass a freshly filtered
  // list.
  const listed = (rows: Mission[], page: PageQuery) =>
    takePage(
      rows.sort((one, other) => other.fromDate.localeCompare(one.fromDate)),
      page,
    );

  route("GET /me/missions", {
    query: PageQuery,
    answer: pageOf(Mission),
    handle: ({ asker, query }) =>
      listed(
        missions.where(({ employeeId }) => employeeId === asker.employeeId),
        query,
      ),
  });
  route("GET /missions", {
    needs: "request.read",
    query: MissionListQuery,
    answer: pageOf(Mission),
    // The defaults leave the range open: an empty text sorts before any date and "9" after any
    // year up to 8999. A mission is listed if it touches the range, so one from the 10th to the
    // 12th is found with `from` on the 12th. Permission is asked for each row, by its employee.
    handle: ({ asker, query: { status, employeeId, from = "", to = "9", ...page } }) =>
      listed(
        missions.where(
          (mission) =>
            asker.may("request.read", mission.employeeId) &&
            (!status || mission.status === status) &&
            (!employeeId || mission.employeeId === employeeId) &&
            mission.fromDate <= to &&
            (mission.actualToDate ?? mission.toDate) >= from,
        ),
        page,
      ),
  });

  route("POST /me/missions/:id/return", {
    body: MissionReturnInput,
    answer: Mission,
    handle: ({ asker, params, ifMatch, body }) => {
      const mission = missions.expect(params.id, ifMatch);
      // Somebody else's mission gets the same answer as one that does not exist, so ids tell
      // nothing.
      if (mission.employeeId !== asker.employeeId) throw new Refusal("MISSION_NOT_FOUND");
      return reportReturn(company, asker, mission, body);
    },
  });

  route("POST /missions/:id/cancel", {
    body: ReasonInput,
    answer: Mission,
    handle: ({ asker, params, ifMatch, body }) => {
      const { id, employeeId, requestId, status } = missions.expect(params.id, ifMatch);
      const isTheirs = employeeId === asker.employeeId;
      if (!isTheirs) asker.demand("mission.assign", employeeId);
      // Pending and approved missions can be cancelled by the traveller or by an assigner. After
      // the return is reported it takes `mission.assign`, even for one's own mission.
      const mayEnd = ["pending", "approved", ...(isTheirs && !asker.has("mission.assign") ? [] : ["return_reported"])];
      if (!mayEnd.includes(status)) throw new Refusal("MISSION_INVALID_TRANSITION");
      // The mission's status is not written here but by the request's handlers, hence the fresh
      // read for the answer.
      requests.callOff(requests.all.get(requestId), asker, body);
      return missions.get(id);
    },
  });
}
