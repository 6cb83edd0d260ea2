/*
 * Holds the requests for exchange rates, mission allowance policies and pay component formulas,
 * together with their cached queries. Each of the three has its own key under payrollQueryKey, and
 * its refresh function invalidates that key. Query keys match by prefix, so one refresh also
 * reaches the longer keys built on it, such as those with a day or an employee.
 */
import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { ExchangeRate, ExchangeRateList } from "../../contracts/exchange-rates";
import type { CreateExchangeRate } from "../../contracts/exchange-rates-bodies";
import { MissionAllowancePolicy } from "../../contracts/mission-allowance-policies";
import type { CreateMissionAllowancePolicy } from "../../contracts/mission-allowance-policies-bodies";
import { PayFormula } from "../../contracts/pay-formulas";
import type { CreatePayFormula } from "../../contracts/pay-formulas-bodies";
import { listOf } from "../../contracts/values";
import { payrollQueryKey } from "../payroll-data";

/** With a day: the rates that hold on it. */
export const listExchangeRates = (on?: string) => api.get(path`/exchange-rates`, ExchangeRateList, { query: { on } });
export const createExchangeRate = (body: CreateExchangeRate) => api.post(path`/exchange-rates`, ExchangeRate, { body });
/**
 * A void is a POST with the reason as its body, and its reply is read as the rate itself. The
 * other two void calls follow the same pattern.
 */
export const voidExchangeRate = (id: string, reason: ReasonInput) =>
  api.post(path`/exchange-rates/${id}/void`, ExchangeRate, { body: reason });

export const listMissionAllowancePolicies = () =>
  api.get(path`/mission-allowance-policies`, listOf(MissionAllowancePolicy));
export const createMissionAllowancePolicy = (body: CreateMissionAllowancePolicy) =>
  api.post(path`/mission-allowance-policies`, MissionAllowancePolicy, { body });
export const voidMissionAllowancePolicy = (id: string, reason: ReasonInput) =>
  api.post(path`/mission-allowance-policies/${id}/void`, MissionAllowancePolicy, { body: reason });

export const listPayComponentFormulas = (employeeId: string) =>
  api.get(path`/employees/${employeeId}/pay-component-formulas`, listOf(PayFormula));
export const createPayComponentFormula = (employeeId: string, body: CreatePayFormula) =>
  api.post(path`/employees/${employeeId}/pay-component-formulas`, PayFormula, { body });
/**
 * Needs the employee as well as the formula, since formulas are addressed beneath their employee.
 */
export const voidPayComponentFormula = (employeeId: string, formulaId: string, reason: ReasonInput) =>
  api.post(path`/employees/${employeeId}/pay-component-formulas/${formulaId}/void`, PayFormula, { body: reason });

/**
 * Shared start of the full list's key and the keys for single days, which is what lets
 * refreshRates reach both.
 */
const ratesKey = [...payrollQueryKey, "rates"];
/**
 * The arrow matters: the query library calls queryFn with a context object, which
 * listExchangeRates would otherwise take for its day.
 */
export const exchangeRatesQuery = queryOptions({ queryKey: ratesKey, queryFn: () => listExchangeRates() });
/**
 * The day is part of the key, so the rates of two days are cached apart and neither is mistaken
 * for the full list.
 */
export const ratesOfDayQuery = (day: string) =>
  queryOptions({ queryKey: [...ratesKey, "today", day], queryFn: () => listExchangeRates(day) });
export const refreshRates = (cache: QueryClient) => cache.invalidateQueries({ queryKey: ratesKey });

const missionKey = [...payrollQueryKey, "mission"];
/**
 * Can be passed without an arrow because the list function takes no parameters.
 */
export const missionPoliciesQuery = queryOptions({ queryKey: missionKey, queryFn: listMissionAllowancePolicies });
export const refreshMissionPolicies = (cache: QueryClient) => cache.invalidateQueries({ queryKey: missionKey });

const formulasKey = [...payrollQueryKey, "formulas"];
export const payFormulasQuery = (employeeId: string) =>
  queryOptions({
    queryKey: [...formulasKey, employeeId],
    queryFn: () => listPayComponentFormulas(employeeId),
  });
/**
 * Takes no employee: the shorter key matches the cached formulas of all employees, so callers need
 * not say whose formulas changed.
 */
export const refreshPayFormulas = (cache: QueryClient) => cache.invalidateQueries({ queryKey: formulasKey });
