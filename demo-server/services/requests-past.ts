/*
 * Files sample tickets, a disciplinary action and a termination for the demo company, and plans
 * two later messages. Each entry says whom it is about and how many days ago it was filed; an
 * `ending`, where there is one, moves the request on. The messages are added through the diary to
 * a request that was returned, if one exists by then. An empty company gets nothing.
 */
import type { Company } from "../company";
import { addDays } from "../core/clock";
import type { RequestRow } from "../requests/engine";
import { peopleOfThePast } from "../requests/past";

/** Letters, missions and answers that people asked for, and what was filed about them. */
export function planServiceRequests(company: Company) {
  const { clock, diary, employees, options, requests } = company;
  if (options.company === "empty") return;
  const { claimedBy, next, planFilings, say } = peopleOfThePast(company);
  const day = (offset: number) => addDays(clock.today(), offset);
  // Resolves the ticket first, because the answer is posted in the name of whoever made the first
  // decision on it.
  const answered = (answer: string) => (request: RequestRow) => {
    const { decisions } = next(request, "resolve");
    // 72,000,000 milliseconds are 20 hours, counted from the clock's time at this point.
    clock.at(clock.after(72_000_000), () => say(request, decisions[0]?.decidedBy ?? "", answer));
  };
  // Categories are found by code, as their ids are not known here. An unknown code gives
  // undefined, so the codes below must match those set up for tickets.
  const categoryOf = (code: string) => company.ticketCategories.find((one) => one.code === code)?.id;
  const question = (code: string, subject: string, body: string) => ({
    ticketCategoryId: categoryOf(code),
    subject,
    body,
  });

  planFilings([
    {
      type: "ticket",
      about: 23,
      daysAgo: 26,
      data: question("payslip", "قسيمة الشهر الماضي", "ما طلعتلي قسيمة الراتب، وين بلاقيها؟"),
      ending: answered("بتلاقيها بـ«زرنالي ← قسائم الراتب». نزلت مبارح."),
    },
    {
      type: "ticket",
      about: 48,
      daysAgo: 1,
      data: question("insurance", "التأمين الصحي لابنتي", "كيف بضيف بنتي عالتأمين الصحي؟"),
    },
    {
      type: "ticket",
      about: 34,
      daysAgo: 2,
      data: question("insurance", "غلط برقم التأمينات", "رقم التأمينات عندي غير يلي بالملف."),
      ending: claimedBy("hr"),
    },
    {
      type: "ticket",
      about: 53,
      daysAgo: 5,
      data: question("attendance", "بطاقة الدوام", "ضاعت بطاقتي، وين باخد بدل؟"),
      ending: claimedBy("recruiter"),
    },
    {
      type: "disciplinary_action",
      variant: "final_warning",
      about: 52,
      by: 3,
      daysAgo: 3,
      data: {
        penaltyId: employees.idAt(52).replace(/^.{8}/, "d15c1911"),
        occurredOn: day(-9),
        occurrence: 3,
        investigationDone: true,
        history: [{}, {}],
      },
      // The dates run in order: it happened nine days ago and was filed three days ago.
      ending: (one) => next(one),
    },
    {
      type: "termination",
      variant: "mutual_agreement",
      about: 51,
      by: 3,
      daysAgo: 1,
      data: {
        reason: "mutual_agreement",
        noticeDate: day(-4),
        lastWorkingDay: day(26),
        noticeDaysGiven: 30,
        noticeDaysDue: 30,
        leaveBalanceDays: "6.5",
      },
      // The figures above agree: from four days ago to 26 days ahead makes 30 days of notice, the
      // number both given and due.
      ending: (one) => next(one),
    },
  ]);

  // The search happens inside the callback, so it sees the requests as they stand when the plan
  // runs, not when it is made.
  diary.plan(5, () => {
    const returned = requests.all.find(({ status }) => status === "returned");
    // The last decision tells who handled the request most recently, and the messages are written
    // in that person's name.
    const hr = returned?.decisions.at(-1)?.decidedBy;
    // Without a returned request, or without a decision on it, there is nobody to speak for, so
    // nothing is posted.
    if (!returned || !hr) return;
    say(returned, hr, "أول ما يوصلك الإشعار، ارفعو وقدّم الطلب من جديد.");
    say(returned, hr, "سألت مكتب الحج: الإشعارات بتطلع آخر الشهر.", "internal");
  });
}
