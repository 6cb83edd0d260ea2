import type { RequestType } from "../../src/contracts/request-types";
import { newSession } from "../core/sessions";
import type { Office } from "./area";
import { activeStep, type Move, type RequestRow, type Verdict } from "./engine";

/** What somebody asked for, and what came of it. Employees go by their place in the company. */
type Story = {
  type: RequestType;
  variant?: string;
  /** Whom it is about, and who filed it if that was somebody else. */
  about: number;
  by?: number;
  daysAgo: number;
  data: object;
  /** Without this it waits for its first step. */
  ending?: (request: RequestRow) => unknown;
};

/** For the company's past: lets its people ask and decide as they would on their screens. */
export function peopleOfThePast(company: Office) {
  const { access, clock, comments, diary, employees, inbox, requests, somebody, userOf, users } = company;
  const actor = (userId = "") => access.askerOf(users.get(userId), newSession(clock, userId, "cookie"));
  const employee = (place: number) => actor(userOf(employees.idAt(place)));

  /** Some hours later, whoever has the active step does something with it. */
  function next({ id }: RequestRow, move: Move = "approve", body: Verdict = {}, hours = 3) {
    const request = requests.all.get(id);
    const holder = requests.openItems(request).flatMap(inbox.peopleOf)[0];
    return clock.at(clock.after(hours * 3_600_000), () => requests.decide(request, move, actor(holder), body));
  }

  const say = (request: RequestRow, userId: string, body: string, visibility: "requester" | "internal" = "requester") =>
    comments.add({ requestId: request.id, authorUserId: userId, body, visibility, attachmentFileIds: [] });

  return {
    actor,
    employee,
    next,
    say,
    /** Approves until the request is through, or until it gets to a step. */
    approve: (request: RequestRow, until?: string, body?: Verdict) => {
      let row = requests.all.get(request.id);
      while (activeStep(row)?.action === "decide" && activeStep(row)?.key !== until) row = next(row, "approve", body);
      return row;
    },
    /** Somebody takes the item out of the queue. */
    claimedBy: (name: string) => (request: RequestRow) => {
      for (const { id } of requests.openItems(request)) inbox.workItems.set(id, { claimedBy: somebody(name).user.id });
    },
    /** Plans what people asked for, in the order in which it is told. */
    planFilings: (stories: Story[]) => {
      for (const { about, by = about, daysAgo, ending, ...filing } of stories)
        diary.plan(daysAgo, () => {
          const request = requests.file({ ...filing, by: employee(by), subjectEmployeeId: employees.idAt(about) });
          ending?.(request);
        });
    },
  };
}
