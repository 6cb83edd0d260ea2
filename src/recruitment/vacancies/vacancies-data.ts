import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api, apiRequest } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import type { SaveVacancyQuestions } from "../../contracts/screening-questions-bodies";
import { Vacancy } from "../../contracts/vacancies";
import type {
  ChangeVacancy,
  CreateVacancy,
  SetVacancyPublicLink,
  VacancyListQuery,
} from "../../contracts/vacancies-bodies";
import { recruitmentKeys } from "../recruitment-data";

type Given = Pick<Vacancy, "id" | "version">;

export const listVacancies = (filters: VacancyListQuery = {}) => fetchAllPages(path`/vacancies`, Vacancy, filters);
export const getVacancy = (id: string) => api.get(path`/vacancies/${id}`, Vacancy);
export const createVacancy = (body: CreateVacancy) => api.post(path`/vacancies`, Vacancy, { body });
export const updateVacancy = ({ id, version }: Given, body: ChangeVacancy) =>
  api.patch(path`/vacancies/${id}`, Vacancy, { body, ifMatch: version });
export const deleteVacancy = ({ id, version }: Given) =>
  apiRequest("DELETE", path`/vacancies/${id}`, { ifMatch: version });
export const saveVacancyQuestions = ({ id, version }: Given, questions: SaveVacancyQuestions["questions"]) =>
  api.put(path`/vacancies/${id}/questions`, Vacancy, { body: { questions }, ifMatch: version });

type Action = "submit" | "visibility" | "public-link" | "hold" | "resume" | "close" | "hiring-manager";
const act =
  (action: Action) =>
  ({ id, version }: Given, body: object = {}) =>
    api.post(path`/vacancies/${id}/${action}`, Vacancy, { body, ifMatch: version });

export const submitVacancy = (vacancy: Given) => act("submit")(vacancy);
export const setVacancyVisibility = (
  vacancy: Given,
  visibility: Vacancy["visibility"],
  showSalary: boolean,
  reason: ReasonInput,
) => act("visibility")(vacancy, { visibility, showSalary, ...reason });
export const setVacancyPublicLink = (vacancy: Given, action: SetVacancyPublicLink["action"]) =>
  act("public-link")(vacancy, { action });
export const holdVacancy = (vacancy: Given, reason: ReasonInput) => act("hold")(vacancy, reason);
export const resumeVacancy = (vacancy: Given) => act("resume")(vacancy);
export const closeVacancy = (vacancy: Given, reason: ReasonInput, sendRegret: boolean) =>
  act("close")(vacancy, { sendRegret, ...reason });
export const changeHiringManager = (vacancy: Given, hiringManagerEmployeeId: string, reason: ReasonInput) =>
  act("hiring-manager")(vacancy, { hiringManagerEmployeeId, ...reason });

/** The empty text stands for every status. */
export const vacanciesQuery = (status: Vacancy["status"] | "") =>
  queryOptions({
    queryKey: [...recruitmentKeys, "vacancies", status || "all"],
    queryFn: () => listVacancies({ status: status || undefined }),
  });
export const vacancyQuery = (id: string) =>
  queryOptions({ queryKey: [...recruitmentKeys, "vacancy", id], queryFn: () => getVacancy(id) });
