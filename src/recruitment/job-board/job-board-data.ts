/*
 * Serves the job board that employees use for themselves: open vacancies, their own applications
 * and their referrals. The paths start with `/me` and carry no employee id, so the server takes
 * the person from the session. The three lists take no arguments, which is why their queries are
 * constants and not functions.
 */
import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { InternalVacancy, MyJobApplication, MyReferral } from "../../contracts/job-board";
import type { ApplyToInternalVacancy, CreateReferral } from "../../contracts/job-board-bodies";
import { ReceivedAck } from "../../contracts/public-vacancy";
import { listOf } from "../../contracts/values";
import { recruitmentKeys } from "../recruitment-data";

export const listInternalVacancies = () => api.get(path`/me/vacancies`, listOf(InternalVacancy));
export const applyToInternalVacancy = (vacancyId: string, body: ApplyToInternalVacancy) =>
  api.post(path`/me/vacancies/${vacancyId}/applications`, MyJobApplication, { body });

export const listMyApplications = () => api.get(path`/me/applications`, listOf(MyJobApplication));
export const withdrawMyApplication = ({ id, version }: Pick<MyJobApplication, "id" | "version">) =>
  api.post(path`/me/applications/${id}/withdraw`, MyJobApplication, { body: {}, ifMatch: version });

/**
 * The answer just confirms receipt and holds no referral, so the list has to be fetched again to
 * show the new one.
 */
export const createReferral = (body: CreateReferral) => api.post(path`/me/referrals`, ReceivedAck, { body });
export const listMyReferrals = () => api.get(path`/me/referrals`, listOf(MyReferral));

const jobBoardKey = [...recruitmentKeys, "me"];
export const internalVacanciesQuery = queryOptions({
  queryKey: [...jobBoardKey, "board"],
  queryFn: listInternalVacancies,
});
export const myApplicationsQuery = queryOptions({
  queryKey: [...jobBoardKey, "applications"],
  queryFn: listMyApplications,
});
export const myReferralsQuery = queryOptions({ queryKey: [...jobBoardKey, "referrals"], queryFn: listMyReferrals });

/**
 * Reaches all three lists at once through the shared start of their keys.
 */
export const refreshJobBoard = (cache: QueryClient) => cache.invalidateQueries({ queryKey: jobBoardKey });
