import { CheckIn } from "../../src/contracts/check-ins";
import { SendCheckIn } from "../../src/contracts/check-ins-bodies";
import type { Company } from "../company";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import type { MakeTable, Stored } from "../core/table";

export const seedCheckIns = (table: MakeTable) =>
  table<Stored & CheckIn & { sentBy: string }>("check-ins", "NOT_FOUND");

/** A kind line to a colleague on leave, once a day, unless they want none. */
export function checkInRoutes(route: Route, company: Company) {
  const { awayUntil, checkIns, clock, employees, notificationPreferences, notify, userOf } = company;

  route("POST /team-absences/:employeeId/check-in", {
    needs: "checkIn.send",
    body: SendCheckIn,
    answer: CheckIn,
    handle: ({ asker: { user }, params, body: { phraseCode } }) => {
      const { id: employeeId } = employees.get(params.employeeId);
      const reader = userOf(employeeId);
      const wantsNone = notificationPreferences.find(({ userId }) => userId === reader)?.settings.checkIns === false;
      if (!reader || reader === user.id || wantsNone || !awayUntil(employeeId))
        throw new Refusal("CHECK_IN_NOT_ALLOWED");
      const sent = { employeeId, sentBy: user.id, sentOn: clock.today() };
      const isSent = checkIns.find((one) =>
        Object.entries(sent).every(([name, value]) => one[name as keyof typeof sent] === value),
      );
      if (isSent) throw new Refusal("CHECK_IN_ALREADY_SENT");
      notify([reader], "checkIn.received", { actorName: { ar: user.nameAr, en: user.nameEn }, phraseCode });
      const { id } = checkIns.add({ ...sent, phraseCode });
      return { id, employeeId, phraseCode, sentOn: sent.sentOn };
    },
  });
}
