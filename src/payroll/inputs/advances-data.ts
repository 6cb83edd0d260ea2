import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { Advance } from "../../contracts/advances";
import type {
  AdvanceListQuery,
  CreateAdvance,
  RecordAdvanceRepayment,
  SetAdvanceInstallment,
} from "../../contracts/advances-bodies";
import type { ReasonInput } from "../../contracts/body";
import { payrollQueryKey } from "../payroll-data";

type Given = Pick<Advance, "id" | "version">;

export const listAdvances = (filters: AdvanceListQuery = {}) => fetchAllPages(path`/advances`, Advance, filters);
export const createAdvance = (body: CreateAdvance) => api.post(path`/advances`, Advance, { body });

const act =
  (action: "installments" | "repayments" | "write-off" | "cancel") =>
  ({ id, version }: Given, body: object) =>
    api.post(path`/advances/${id}/${action}`, Advance, { body, ifMatch: version });
export const setAdvanceInstallment = (
  advance: Given,
  change: Pick<SetAdvanceInstallment, "month" | "installmentDue">,
  reason: ReasonInput,
) => act("installments")(advance, { ...change, ...reason });
export const recordAdvanceRepayment = (advance: Given, body: RecordAdvanceRepayment) =>
  act("repayments")(advance, body);
export const writeOffAdvance = (advance: Given, reason: ReasonInput) => act("write-off")(advance, reason);
export const cancelAdvance = (advance: Given, reason: ReasonInput) => act("cancel")(advance, reason);

const advancesKey = [...payrollQueryKey, "advances"];
/** The empty text stands for every status. */
export const advancesQuery = (status: Advance["status"] | "") =>
  queryOptions({
    queryKey: [...advancesKey, status],
    queryFn: () => listAdvances({ status: status || undefined }),
  });

export const refreshAdvances = (cache: QueryClient) => cache.invalidateQueries({ queryKey: advancesKey });
