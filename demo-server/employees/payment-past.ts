import type { Employee } from "../../src/contracts/employees";
import type { PaymentAccount } from "../../src/contracts/payment-accounts";
import type { Ground } from "../company";
import { firstOfNextMonth } from "../core/clock";
import { createAccount, setAccountStatus } from "./payment-accounts";
import { changePlan } from "./payment-plans";

type Status = PaymentAccount["status"];
const road: Status[] = ["not_requested", "requested", "opened", "confirmed", "closed"];

/** The morning shift is on its way to wallets, by place: how far each account has come. */
const wallets: [place: number, status: Status][] = [
  [60, "confirmed"],
  [62, "opened"],
  [64, "requested"],
  [66, "requested"],
  [67, "not_requested"],
];

/** How people came to be paid: plans it for the company's past. */
export function planPayment(company: Ground) {
  const { diary, options, employees, paymentAccounts } = company;
  if (options.company === "empty") return;
  const { plan } = diary;
  const hr = company.somebody("hr");

  const bank = (employee: Employee, currency: "SYP" | "USD", more: Partial<PaymentAccount> = {}) =>
    createAccount(company, hr, {
      employeeId: employee.id,
      kind: "bank",
      currency,
      institutionName: "مصرف النخيل",
      institutionCode: "NKHL",
      accountNumber: `${currency === "USD" ? 7 : 1}0${Number(employee.employeeCode) * 7919}`,
      status: "confirmed",
      reasonCode: "account_changed",
      ...more,
    });
  const toAccount = ({ id, kind, currency }: PaymentAccount) => ({
    method: kind,
    currency,
    allocation: "remainder" as const,
    paymentAccountId: id,
  });

  // The offices are paid by bank, in the currencies that they earn.
  for (const { id, email } of employees.all().slice(0, 59))
    if (email)
      plan(380, (day) => {
        const employee = employees.get(id);
        if (employee.status !== "active" || employee.hireDate > day) return;
        const lines = (employee.basicSalary ?? []).map(({ currency }) => toAccount(bank(employee, currency)));
        if (lines.length)
          changePlan(company, hr, id, { effectiveFrom: firstOfNextMonth(day), lines, reasonCode: "bank_transition" });
      });

  const commercialDirector = employees.idAt(21);
  plan(381, () => {
    const old = bank(employees.get(commercialDirector), "SYP", {
      institutionName: "مصرف الساحل",
      accountNumber: "55120934",
    });
    setAccountStatus(company, hr, old.id, { status: "closed", reasonCode: "employee_update" });
  });
  for (const [index, status] of road.slice(0, 3).entries())
    plan(40 - index * 9, () =>
      createAccount(company, hr, {
        employeeId: commercialDirector,
        kind: index === 1 ? "bank" : "sham_cash",
        currency: index === 2 ? "USD" : "SYP",
        ...(index === 1 ? { institutionName: "مصرف الغوطة" } : { walletNumber: `88${index}0417` }),
        status,
        reasonCode: "employee_request",
      }),
    );

  plan(150, (day) => {
    const account = paymentAccounts.find(({ employeeId }) => employeeId === employees.idAt(22));
    if (!account) return;
    const pocketMoney = { method: "cash", currency: "SYP", allocation: "fixed", amount: "15000" } as const;
    const lines = [pocketMoney, toAccount(account)];
    const body = { effectiveFrom: firstOfNextMonth(day), lines, reasonCode: "employee_request" };
    changePlan(company, hr, employees.idAt(22), body);
  });

  for (const [place, last] of wallets) {
    const employeeId = employees.idAt(place);
    let id = "";
    plan(33, (day) => {
      const account = createAccount(company, hr, {
        employeeId,
        kind: "sham_cash",
        currency: "SYP",
        walletNumber: `90${place * 7919}`,
        status: "not_requested",
        reasonCode: "bank_transition",
      });
      id = account.id;
      const body = { effectiveFrom: firstOfNextMonth(day), lines: [toAccount(account)], reasonCode: "bank_transition" };
      changePlan(company, hr, employeeId, body);
    });
    for (const [index, status] of road.slice(1, road.indexOf(last) + 1).entries())
      plan(30 - index * 8, () => setAccountStatus(company, hr, id, { status, reasonCode: "bank_update" }));
  }
}
