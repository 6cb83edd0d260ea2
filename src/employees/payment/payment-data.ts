import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { PaymentAccount } from "../../contracts/payment-accounts";
import type {
  ChangePaymentAccount,
  CreatePaymentAccount,
  SetPaymentAccountStatus,
} from "../../contracts/payment-accounts-bodies";
import { PaymentPlan } from "../../contracts/payment-plans";
import type { PaymentPlanInput } from "../../contracts/payment-plans-bodies";
import { listOf } from "../../contracts/values";
import { employeeQueryKey } from "../employees-data";

export const listPaymentAccounts = (employeeId: string) =>
  fetchAllPages(path`/payment-accounts`, PaymentAccount, { employeeId });
export const paymentAccountsQuery = (employeeId: string) =>
  queryOptions({
    queryKey: [...employeeQueryKey(employeeId), "payment-accounts"],
    queryFn: () => listPaymentAccounts(employeeId),
  });

export const createPaymentAccount = (body: CreatePaymentAccount) =>
  api.post(path`/payment-accounts`, PaymentAccount, { body });

export const updatePaymentAccount = (id: string, body: ChangePaymentAccount, version: number) =>
  api.patch(path`/payment-accounts/${id}`, PaymentAccount, { body, ifMatch: version });

export const setPaymentAccountStatus = (id: string, body: SetPaymentAccountStatus) =>
  api.post(path`/payment-accounts/${id}/status`, PaymentAccount, { body });

export const listPaymentPlans = (employeeId: string) =>
  api.get(path`/employees/${employeeId}/payment-plans`, listOf(PaymentPlan));
export const paymentPlansQuery = (employeeId: string) =>
  queryOptions({
    queryKey: [...employeeQueryKey(employeeId), "payment-plans"],
    queryFn: () => listPaymentPlans(employeeId),
  });

export const createPaymentPlan = (employeeId: string, body: PaymentPlanInput) =>
  api.post(path`/employees/${employeeId}/payment-plans`, PaymentPlan, { body });

export const voidPaymentPlan = (id: string, body: ReasonInput) =>
  api.post(path`/payment-plans/${id}/void`, PaymentPlan, { body });
