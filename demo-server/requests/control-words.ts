import type { RequestType } from "../../src/contracts/request-types";
import type { Company } from "../company";
import { addDays } from "../core/clock";
import type { AddWord } from "../core/control";
import { peopleOfThePast } from "./past";
import type { NewTask } from "./work-items";

type Wish = { type: RequestType; variant?: string; about: string; by?: string; data?: object };

/** What tests ask for where no screen leads there. People are named by their e-mail. */
export function requestWords(word: AddWord, company: Company) {
  const { clock, employees, inbox, leave, leaveTypes, notifications, requests, users } = company;
  const { actor } = peopleOfThePast(company);
  const somebody = (email: string) => actor(users.find((user) => user.email === email)?.id);

  /** `{ request: { type: "termination", variant: "contract_end", about: "employee@…", by: "hr@…" } }` */
  word("request", ({ about, by = about, data: said, ...filing }: Wish) => {
    const { example } = requests.rulesOf(filing);
    const data = example || said ? { ...example, ...said } : undefined;
    const subjectEmployeeId = somebody(about).user.employeeId ?? "";
    return { id: requests.file({ ...filing, data, by: somebody(by), subjectEmployeeId }).id };
  });

  /** A task of any area: `{ workItem: { to: "hr@…", sourceType: "letter", titleKey: "inbox.letter.stamped" } }` */
  word("workItem", ({ to, ...item }: { to: string } & Partial<NewTask>) => {
    const source = { sourceModule: "documents", sourceType: "expiryAlert", sourceId: crypto.randomUUID() };
    const { id } = inbox.raise({ ...source, titleKey: "inbox.expiry.document", ...item, userId: somebody(to).user.id });
    return { id };
  });

  /** Also of a kind that no client knows: `{ notification: { to: "employee@…", kind: "parking.assigned" } }` */
  word("notification", ({ to, ...notification }: { to: string; kind: string }) => {
    const blank = { category: "info" as const, params: {}, link: "/me", entityType: null, entityId: null };
    const { id } = notifications.add({
      ...blank,
      ...notification,
      userId: somebody(to).user.id,
      workItemId: null,
      readAt: null,
    });
    return { id };
  });

  /** A busy week for manager@: 120 more items in the inbox, 55 of them leave to approve. */
  word("busy", () => {
    const manager = somebody("manager@acme.example").user.employeeId;
    const team = employees.where((one) => one.managerEmployeeId === manager && one.userId);
    const unpaid = leaveTypes.find(({ code }) => code === "unpaid")?.id ?? "";
    for (let number = 0; number < 120; number++) {
      const { id: employeeId = "", userId } = team[number % team.length] ?? {};
      const by = actor(userId ?? "");
      const startDate = addDays(clock.today(), 150 + number * 2);
      const data = { fromDate: startDate, toDate: startDate };
      if (number < 55) leave.submit(by, { employeeId, leaveTypeId: unpaid, startDate, endDate: startDate });
      else requests.file({ type: "overtime", subjectEmployeeId: employeeId, by, data });
    }
  });
}
