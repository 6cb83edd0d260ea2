/*
 * Holds the mission form's starting values, its check and its conversion into request data. The
 * form keeps everything as text, where empty means not given; the check runs first, and the
 * conversion relies on it for the required fields.
 */
import type { FormErrors } from "../../client/kit/use-form";
import type { governorates, missionTransports } from "../../contracts/missions";
import type { MissionInput } from "../../contracts/missions-bodies";

export const emptyMission = {
  employeeId: "",
  scope: "domestic" as MissionInput["scope"],
  governorate: "" as (typeof governorates)[number] | "",
  country: "",
  city: "",
  purpose: "",
  fromDate: "",
  toDate: "",
  transport: "" as (typeof missionTransports)[number] | "",
  accommodation: "",
};
export type MissionForm = typeof emptyMission;

/**
 * Each field gets a translation key or a value that counts as no error, such as false.
 */
export function checkMission(form: MissionForm, isAssigned: boolean): FormErrors<MissionForm> {
  const { employeeId, scope, governorate, country, purpose, fromDate, toDate } = form;
  // Dates are compared as text, which works for year-month-day: "2026-06-06" comes before
  // "2026-06-07". Equal dates pass, so a mission can last one day.
  return {
    employeeId: isAssigned && !employeeId && "missions.form.required",
    governorate: scope === "domestic" && !governorate && "missions.form.required",
    country: scope === "abroad" && !/^[a-z]{2}$/i.test(country) && "missions.form.countryInvalid",
    purpose: !purpose.trim() && "missions.form.required",
    fromDate: !fromDate && "missions.form.required",
    toDate: (!toDate || toDate < fromDate) && "missions.form.datesInvalid",
  };
}

/** Only what belongs to the chosen kind of mission, and nothing blank. */
export function dataOfMission(form: MissionForm): MissionInput {
  const { scope, purpose, fromDate, toDate, governorate, country, city, transport, accommodation } = form;
  const isAbroad = scope === "abroad";
  const given = {
    governorate: isAbroad ? "" : governorate,
    country: isAbroad ? country.toUpperCase() : "",
    city: city.trim(),
    transport,
    accommodation: accommodation.trim(),
  };
  // Drops whatever is empty, so a blank city is left out of the request instead of being sent as
  // "".
  const known = Object.fromEntries(Object.entries(given).filter(([, value]) => value));
  return { scope, purpose: purpose.trim(), fromDate, toDate, ...known };
}
