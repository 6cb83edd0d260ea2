import { queryOptions } from "@tanstack/react-query";
import { path } from "../../client/api/path";
import { api, apiRequest } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { PayComponentValue, PayHistoryTable, PayProfile } from "../../contracts/pay-profile";
import type {
  SetEmployeeInsurance,
  SetEmployeeTaxStatus,
  SetPayComponentValue,
} from "../../contracts/pay-profile-bodies";
import { employeeQueryKey } from "../employees-data";

export const getPayProfile = (employeeId: string) => api.get(path`/employees/${employeeId}/pay-profile`, PayProfile);
export const payProfileQuery = (employeeId: string) =>
  queryOptions({
    queryKey: [...employeeQueryKey(employeeId), "pay-profile"],
    queryFn: () => getPayProfile(employeeId),
  });

/** Those that can be taken back here, by the name of their rows. Payment plans have a place of their own. */
const rowNames = {
  components: "pay-component-values",
  insurance: "employee-insurances",
  taxStatus: "employee-tax-statuses",
} as const;
export type PayTable = keyof typeof rowNames;
export const payTables = Object.keys(rowNames) as PayTable[];

export const getPayHistory = (employeeId: string, table: PayTable) =>
  api.get(path`/employees/${employeeId}/pay-history`, PayHistoryTable, { query: { table } });
export const payHistoryQuery = (employeeId: string, table: PayTable) =>
  queryOptions({
    queryKey: [...employeeQueryKey(employeeId), "pay-history", table],
    queryFn: () => getPayHistory(employeeId, table),
  });

export const addPayComponent = (employeeId: string, body: SetPayComponentValue) =>
  api.post(path`/employees/${employeeId}/pay-components`, PayComponentValue, { body });

export const setInsurance = (employeeId: string, body: SetEmployeeInsurance) =>
  apiRequest("POST", path`/employees/${employeeId}/insurance`, { body });

export const setTaxStatus = (employeeId: string, body: SetEmployeeTaxStatus) =>
  apiRequest("POST", path`/employees/${employeeId}/tax-status`, { body });

export const voidPayRecord = (table: PayTable, id: string, body: ReasonInput) =>
  apiRequest("POST", path`/${rowNames[table]}/${id}/void`, { body });
