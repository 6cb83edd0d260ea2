/*
 * Holds the requests for retro items and for the candidates they are calculated from, with their
 * cached queries. Both queries sit under one key, so refreshRetro renews the two lists together;
 * calculating or cancelling an item can then show in either.
 */
import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { nullable, optional } from "valibot";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { RetroCandidates, RetroItem } from "../../contracts/retro-items";
import type { CalculateRetroItem, RetroItemListQuery } from "../../contracts/retro-items-bodies";
import { payrollQueryKey } from "../payroll-data";

export const listRetroItems = (filters: RetroItemListQuery = {}) =>
  fetchAllPages(path`/payroll-retro-items`, RetroItem, filters);
export const listRetroCandidates = (legalEntityId: string) =>
  api.get(path`/payroll-retro-items/candidates`, RetroCandidates, { query: { legalEntityId } });
/** Null when the month comes out as it was paid. */
export const calculateRetroItem = async (body: CalculateRetroItem) =>
  (await api.post(path`/payroll-retro-items/calculate`, optional(nullable(RetroItem)), { body })) ?? null;
/**
 * Sends the version the caller last saw as ifMatch, so the item handed in should be the one on
 * screen and not a rebuilt id alone.
 */
export const cancelRetroItem = ({ id, version }: Pick<RetroItem, "id" | "version">, reason: ReasonInput) =>
  api.post(path`/payroll-retro-items/${id}/cancel`, RetroItem, { body: reason, ifMatch: version });

const retroKey = [...payrollQueryKey, "retro"];
/**
 * Keyed by legal entity, so switching between entities does not show one entity's candidates under
 * another.
 */
export const retroCandidatesQuery = (legalEntityId: string) =>
  queryOptions({
    queryKey: [...retroKey, "candidates", legalEntityId],
    queryFn: () => listRetroCandidates(legalEntityId),
  });
/**
 * The arrow keeps the query library's context object from being taken for the filters; the list is
 * loaded with none.
 */
export const retroItemsQuery = queryOptions({ queryKey: [...retroKey, "items"], queryFn: () => listRetroItems() });
export const refreshRetro = (cache: QueryClient) => cache.invalidateQueries({ queryKey: retroKey });
