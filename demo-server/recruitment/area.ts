import type { Company } from "../company";
import type { Door } from "../core/server";
import type { MakeTable } from "../core/table";
import type { WithServices } from "../services/area";
import { planVacancyRequests } from "./requests-past";

export function setUpRecruitment(_table: MakeTable, _company: WithServices) {
  return {};
}
export type WithRecruitment = WithServices & ReturnType<typeof setUpRecruitment>;

export function recruitmentRoutes(_door: Door, _company: Company) {}

export function planRecruitment(company: Company) {
  planVacancyRequests(company);
}
