/*
 * Plans a history of letter requests, so that the lists hold letters in many states. Each filing
 * names an employee by place, a number of days ago, the data asked for and, for some, an ending
 * that approves it and schedules what follows. Filings without an ending remain waiting for a
 * decision.
 */
import type { Company } from "../company";
import type { RequestRow } from "../requests/engine";
import { peopleOfThePast } from "../requests/past";
import { type LetterMove, moveLetter } from "./letters";

/** Letters that people asked for and have, and some that still wait. */
export function planLetters(company: Company) {
  const { clock, employees, finishLetters, letters, letterTypes, options, somebody } = company;
  if (options.company === "empty") return;
  const { approve, planFilings } = peopleOfThePast(company);
  // Types are named by their place in the seeded list, so reordering that list changes what is
  // asked for here.
  const typed = (place: number, data: object = {}) => ({ letterTypeId: letterTypes.idAt(place), ...data });
  const salary = (addressee: string, more: object = {}) => typed(1, { addressee, ...more });
  // Approval is what creates the letter, so this can only be called after approve().
  const letterOf = ({ id }: RequestRow) => letters.find(({ requestId }) => requestId === id) ?? letters.get("");

  const byMistake = { reasonCode: "issued_in_error" };

  /** Approved some hours later, its file made at once; then what HR did with it, day by day. */
  const issued =
    (...moves: LetterMove[]) =>
    (request: RequestRow) => {
      // Times count from the moment of the ending. For "stamped-ready" and "handed-over", the file
      // is made after 4 hours, and the moves follow after 24 and 48. The file must come first,
      // because those moves require a valid letter, which it is not while rendering.
      approve(request);
      clock.at(clock.after(4 * 3_600_000), finishLetters);
      for (const [index, move] of moves.entries())
        clock.at(clock.after((index + 1) * 86_400_000), () =>
          moveLetter(company, somebody("hr"), letterOf(request), move, move === "revoke" ? byMistake : {}),
        );
    };
  // Marked at once after approval, before the file can be made; finishLetters then passes it over
  // until somebody asks for it to be rendered again.
  const stuck = (request: RequestRow) => {
    approve(request);
    letters.set(letterOf(request).id, { isStuck: true });
  };

  // The generated filings take places 24 to 124, active employees only, and spread over 12 to 131
  // days ago. Place 24 gives 24 * 37 = 888, the remainder by 120 is 48, so its letter was asked
  // for 60 days ago; as 24 divides by 3, it is of the second type.
  planFilings([
    // Of employee@
    { type: "letter", about: 23, daysAgo: 210, data: typed(2), ending: issued("revoke") },
    {
      type: "letter",
      about: 23,
      daysAgo: 96,
      data: salary("المصرف العقاري", { stampedCopy: true }),
      ending: issued("stamped-ready", "handed-over"),
    },
    { type: "letter", about: 23, daysAgo: 40, data: salary("بنك بيمو"), ending: issued() },
    { type: "letter", about: 23, daysAgo: 1, data: salary("السفارة الإيطالية", { language: "en" }) },

    // For HR
    { type: "letter", about: 47, daysAgo: 1, data: salary("وزارة التعليم العالي", { stampedCopy: true }) },
    { type: "letter", about: 36, daysAgo: 2, data: salary("لمن يهمه الأمر", { copies: 2 }) },
    { type: "letter", about: 29, daysAgo: 3, data: typed(2, { stampedCopy: true }), ending: issued() },
    { type: "letter", about: 31, daysAgo: 5, data: typed(5, { stampedCopy: true }), ending: issued("stamped-ready") },
    { type: "letter", about: 33, daysAgo: 2, data: typed(2), ending: stuck },

    // More than a page of them
    ...Array.from({ length: 101 }, (_, index) => index + 24)
      .filter((place) => employees.get(employees.idAt(place)).status === "active")
      .map((place) => ({
        type: "letter" as const,
        about: place,
        daysAgo: 12 + ((place * 37) % 120),
        data: typed(place % 3 ? 1 : 2),
        ending: issued(),
      })),
  ]);
}
