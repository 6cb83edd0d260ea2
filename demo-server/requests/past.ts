import type { Company } from "../company";
import { newSession } from "../core/sessions";
import { activeStep, type Move, type RequestRow, type Verdict } from "./engine";

/** For the seeds: lets people of the company act on requests in its past. Employees go by their place in it. */
export function peopleOfThePast({ clock, employees, inbox, requests, userOf, users }: Company) {
  const actor = (userId = "") => ({ user: users.get(userId), session: newSession(clock, userId, "cookie") });

  /** Some hours later, whoever has the active step does something with it. */
  function next({ id }: RequestRow, move: Move = "approve", body: Verdict = {}, hours = 3) {
    const request = requests.all.get(id);
    const holder = requests.openItems(request).flatMap(inbox.peopleOf)[0];
    return clock.at(clock.after(hours * 3_600_000), () => requests.decide(request, move, actor(holder), body));
  }
  return {
    actor,
    employee: (place: number) => actor(userOf(employees.idAt(place))),
    next,
    /** Approves until the request is through, or until it gets to a step. */
    approve: (request: RequestRow, until?: string, body?: Verdict) => {
      let row = requests.all.get(request.id);
      while (row.status === "pending" && activeStep(row)?.key !== until) row = next(row, "approve", body);
      return row;
    },
  };
}
