import { queryOptions } from "@tanstack/react-query";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { PublicVacancy, ReceivedAck } from "../../contracts/public-vacancy";

export const getPublicVacancy = (token: string) => api.get(path`/public/vacancies/${token}`, PublicVacancy);
export const submitPublicApplication = (token: string, form: FormData) =>
  api.post(path`/public/vacancies/${token}/applications`, ReceivedAck, { body: form });

/** Never stale: a new answer would bring a new form under somebody's hands. */
export const publicVacancyQuery = (token: string) =>
  queryOptions({
    queryKey: ["public-vacancy", token],
    queryFn: () => getPublicVacancy(token),
    staleTime: Number.POSITIVE_INFINITY,
  });
