import type * as v from "valibot";
import type { ReasonInput } from "../../src/contracts/body";
import { PaymentAccount, PaymentAccountList } from "../../src/contracts/payment-accounts";
import {
  BulkAccountStatusInput,
  ChangePaymentAccount,
  CreatePaymentAccount,
  PaymentAccountListQuery,
  SetPaymentAccountStatus,
} from "../../src/contracts/payment-accounts-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { takePage } from "../core/paging";
import { protectedGroups } from "../core/protected-groups";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import { changeableEmployee } from "./records";

type Status = { status: PaymentAccount["status"]; statusChangedOn?: string };

const fieldsOf = {
  bank: ["institutionName", "institutionCode", "accountNumber", "iban"],
  sham_cash: ["walletNumber"],
} as const;
const allFields = Object.values(fieldsOf).flat();

/** Refuses fields of the other kind, and an account that is open without a number. */
function checkAccount(account: Partial<PaymentAccount> & Pick<PaymentAccount, "kind" | "status">) {
  const own: readonly string[] = fieldsOf[account.kind];
  const foreign = allFields.find((name) => account[name] && !own.includes(name));
  if (foreign) throw wrongField(foreign, "INVALID_VALUE");
  const isOpen = account.status === "opened" || account.status === "confirmed";
  if (isOpen && !account.accountNumber && !account.iban && !account.walletNumber)
    throw new Refusal("PAYMENT_ACCOUNT_NUMBER_REQUIRED");
}

export function createAccount(company: Ground, asker: Asker, body: v.InferOutput<typeof CreatePaymentAccount>) {
  const { paymentAccounts, audit, clock } = company;
  const { reasonCode, reason, status = "not_requested", statusChangedOn = clock.today(), ...given } = body;
  changeableEmployee(company, asker, "paymentAccount.manage", body.employeeId);
  const details = Object.fromEntries(allFields.map((name) => [name, given[name] ?? null]));
  const fields = {
    ...given,
    ...(details as Pick<PaymentAccount, (typeof allFields)[number]>),
    status,
    statusChangedOn,
  };
  checkAccount(fields);
  return audit("employees.paymentAccount.created", {
    by: asker,
    body,
    change: () => paymentAccounts.add({ ...fields, branchId: null, departmentId: null }),
  });
}

function changeable(company: Ground, asker: Asker, id: string) {
  const account = company.paymentAccounts.get(id);
  changeableEmployee(company, asker, "paymentAccount.manage", account.employeeId);
  return account;
}

export function setAccountStatus(
  company: Ground,
  asker: Asker,
  id: string,
  { status, statusChangedOn = company.clock.today(), ...body }: Status & ReasonInput,
) {
  const { paymentAccounts, audit } = company;
  const before = changeable(company, asker, id);
  checkAccount({ ...before, status });
  return audit("employees.paymentAccount.statusChanged", {
    by: asker,
    body,
    before,
    change: () => paymentAccounts.set(id, { status, statusChangedOn }),
  });
}

export function paymentAccountRoutes(route: Route, company: Ground) {
  const { paymentAccounts, employees, audit, atomically } = company;

  function accountFor(asker: Asker, account: PaymentAccount): PaymentAccount {
    const { branchId, departmentId } = employees.get(account.employeeId);
    const shown = { ...account, branchId, departmentId };
    if (!asker.may("employee.read.bank", account.employeeId))
      for (const field of protectedGroups.bank.fields) delete shown[field];
    return shown;
  }

  route("GET /payment-accounts", {
    needs: ["employee.read.bank", "paymentAccount.manage"],
    query: PaymentAccountListQuery,
    answer: pageOf(PaymentAccount),
    handle: ({ asker, query: { employeeId, kind, status, ...page } }) => {
      const found = paymentAccounts.where(
        (account) =>
          (!employeeId || account.employeeId === employeeId) &&
          (!kind || account.kind === kind) &&
          (!status || status.includes(account.status)) &&
          (asker.may("employee.read.bank", account.employeeId) ||
            asker.may("paymentAccount.manage", account.employeeId)),
      );
      const { data, nextCursor } = takePage(found, page);
      return { data: data.map((account) => accountFor(asker, account)), nextCursor };
    },
  });

  route("POST /payment-accounts", {
    needs: "paymentAccount.manage",
    body: CreatePaymentAccount,
    answer: PaymentAccount,
    handle: ({ asker, body }) => accountFor(asker, createAccount(company, asker, body)),
  });

  route("PATCH /payment-accounts/:id", {
    needs: "paymentAccount.manage",
    body: ChangePaymentAccount,
    answer: PaymentAccount,
    handle: ({ asker, params, body, ifMatch }) => {
      const before = changeable(company, asker, params.id);
      paymentAccounts.expect(before.id, ifMatch);
      const { reasonCode, reason, ...details } = body;
      checkAccount({ ...before, ...details });
      const change = () => paymentAccounts.set(before.id, details);
      return accountFor(asker, audit("employees.paymentAccount.updated", { by: asker, body, before, change }));
    },
  });

  route("POST /payment-accounts/:id/status", {
    needs: "paymentAccount.manage",
    body: SetPaymentAccountStatus,
    answer: PaymentAccount,
    handle: ({ asker, params, body }) => accountFor(asker, setAccountStatus(company, asker, params.id, body)),
  });

  route("POST /payment-accounts/bulk-status", {
    needs: "paymentAccount.manage",
    body: BulkAccountStatusInput,
    answer: PaymentAccountList,
    handle: ({ asker, body: { paymentAccountIds, ...body } }) => {
      const data = atomically(() =>
        paymentAccountIds.map((id, index) => {
          try {
            return accountFor(asker, setAccountStatus(company, asker, id, body));
          } catch (error) {
            if (!(error instanceof Refusal) || error.wrong || error.code === "REASON_REQUIRED") throw error;
            throw new Refusal(error.code, [{ field: `paymentAccountIds.${index}`, issue: "INVALID_VALUE" }]);
          }
        }),
      );
      return { data };
    },
  });
}
