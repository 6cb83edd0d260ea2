import type { RequestType } from "../../src/contracts/request-types";
import type { Company } from "../company";
import { addDays } from "../core/clock";
import type { RequestRow } from "./engine";
import { peopleOfThePast } from "./past";

type Story = {
  type: RequestType;
  variant?: string;
  /** Whom it is about, by place, and who filed it if that was somebody else. */
  about: number;
  by?: number;
  daysAgo: number;
  data: object;
  /** What came of it. Without this it waits for its first step. */
  ending?: (request: RequestRow) => unknown;
};

/** What else people have asked for, so that each inbox has some of everything. */
export function planRequests(company: Company) {
  const { clock, comments, diary, employees, inbox, options, requests, somebody } = company;
  if (options.company === "empty") return;
  const { employee, next, approve } = peopleOfThePast(company);
  const day = (offset: number) => addDays(clock.today(), offset);
  const dates = (from: number, to = from) => ({ fromDate: day(from), toDate: day(to) });
  const disbursement = { fields: { disbursementMethod: "cash", disbursedOn: day(-20) } };

  /** Somebody takes the item out of the queue. */
  const claimedBy = (name: string) => (request: RequestRow) => {
    for (const { id } of requests.openItems(request)) inbox.workItems.set(id, { claimedBy: somebody(name).user.id });
  };
  const say = (request: RequestRow, userId: string, body: string, visibility: "requester" | "internal" = "requester") =>
    comments.add({ requestId: request.id, authorUserId: userId, body, visibility, attachmentFileIds: [] });
  const answered = (answer: string) => (request: RequestRow) => {
    const { decisions } = next(request, "resolve");
    clock.at(clock.after(72_000_000), () => say(request, decisions[0]?.decidedBy ?? "", answer));
  };

  const letter = {
    language: "ar",
    copies: 1,
    stampedCopy: false,
    salaryMode: "optional",
    bases: ["actual", "insured", "none"],
  };
  const salaryLetter = { ...letter, letterTypeCode: "salary", defaultSalaryBasis: "actual", recent: [] };
  const question = (subject: string, body: string, priority = "normal") => ({ subject, body, priority });
  const advance = (amount: string, installmentAmount: string, note?: string) => ({
    amount,
    installmentAmount,
    currency: "SYP",
    firstMonth: day(32).slice(0, 7),
    purpose: "salary",
    note,
  });
  const vacancy = (ar: string, en: string, department: { ar: string; en: string }, headcount: number) => ({
    vacancy: { jobTitle: { ar, en }, department, headcount, targetStartOn: day(60) },
    department: { occupied: 9, openVacancies: headcount },
  });
  const sales = { ar: "مبيعات دمشق", en: "Damascus Sales" };

  const stories: Story[] = [
    // Of employee@
    {
      type: "letter",
      about: 23,
      daysAgo: 40,
      data: { ...salaryLetter, addressee: "بنك بيمو" },
      ending: (one) => approve(one),
    },
    {
      type: "letter",
      about: 23,
      daysAgo: 1,
      data: { ...salaryLetter, addressee: "السفارة الإيطالية", language: "en" },
    },
    {
      type: "ticket",
      about: 23,
      daysAgo: 26,
      data: question("قسيمة الشهر الماضي", "ما طلعتلي قسيمة الراتب، وين بلاقيها؟"),
      ending: answered("بتلاقيها بـ«زرنالي ← قسائم الراتب». نزلت مبارح."),
    },
    {
      type: "advance",
      variant: "salary",
      about: 23,
      daysAgo: 64,
      data: advance("600000", "200000"),
      ending: (one) => approve(one, undefined, disbursement),
    },

    // For manager@
    { type: "overtime", about: 31, daysAgo: 1, data: { ...dates(-2), quantity: "3" } },
    { type: "overtime", about: 26, daysAgo: 2, data: { ...dates(-3), quantity: "2.5" } },
    { type: "attendance_correction", about: 24, daysAgo: 1, data: dates(-2) },
    { type: "attendance_correction", about: 29, daysAgo: 3, data: dates(-4) },
    {
      type: "mission",
      variant: "domestic",
      about: 27,
      daysAgo: 1,
      data: {
        scope: "domestic",
        governorate: "homs",
        purpose: "زيارة موزعي المنطقة الوسطى",
        ...dates(6, 7),
        daysThisYear: 4,
        recent: [{}, {}],
      },
    },
    { type: "advance", variant: "salary", about: 28, daysAgo: 5, data: advance("450000", "150000", "إصلاح السيارة") },

    // For HR
    {
      type: "advance",
      variant: "salary",
      about: 44,
      daysAgo: 4,
      data: advance("800000", "200000", "قسط الجامعة"),
      ending: (one) => next(one),
    },
    {
      type: "letter",
      about: 47,
      daysAgo: 1,
      data: { ...salaryLetter, addressee: "وزارة التعليم العالي", stampedCopy: true },
    },
    { type: "letter", about: 36, daysAgo: 2, data: { ...salaryLetter, addressee: "لمن يهمه الأمر", copies: 2 } },
    {
      type: "profile_change",
      about: 33,
      daysAgo: 1,
      data: { changes: { phone: "+963970335821", address: "حلب، الفرقان، بناء 9" } },
    },
    {
      type: "document_update",
      about: 12,
      daysAgo: 2,
      data: {
        documentTypeNameAr: "جواز سفر",
        documentTypeNameEn: "Passport",
        current: { expiresOn: day(24) },
        document: { issuedOn: day(-6), expiresOn: day(2184) },
      },
    },
    { type: "ticket", about: 48, daysAgo: 1, data: question("التأمين الصحي لابنتي", "كيف بضيف بنتي عالتأمين الصحي؟") },
    {
      type: "ticket",
      about: 34,
      daysAgo: 2,
      data: question("غلط برقم التأمينات", "رقم التأمينات عندي غير يلي بالملف.", "urgent"),
      ending: claimedBy("hr"),
    },
    {
      type: "ticket",
      about: 53,
      daysAgo: 5,
      data: question("بطاقة الدوام", "ضاعت بطاقتي، وين باخد بدل؟"),
      ending: claimedBy("recruiter"),
    },

    // For finance
    {
      type: "mission",
      variant: "abroad",
      about: 16,
      daysAgo: 1,
      data: { scope: "abroad", country: "AE", city: "دبي", purpose: "معرض جيتكس", ...dates(24, 28), daysThisYear: 0 },
      ending: (one) => approve(one, "finance"),
    },
    {
      type: "mission",
      variant: "abroad",
      about: 45,
      daysAgo: 8,
      data: {
        scope: "abroad",
        country: "LB",
        city: "بيروت",
        purpose: "تصوير الحملة الجديدة",
        ...dates(10, 12),
        daysThisYear: 3,
        recent: [{}],
      },
      ending: (one) => claimedBy("authenticator")(approve(one, "finance")),
    },
    {
      type: "vacancy",
      variant: "new",
      about: 22,
      daysAgo: 1,
      data: vacancy("مندوب مبيعات", "Sales Representative", sales, 2),
      ending: (one) => approve(one, "finance"),
    },

    // For the head of the company
    {
      type: "vacancy",
      variant: "replacement",
      about: 49,
      daysAgo: 9,
      data: {
        ...vacancy("موظف خدمة زبائن", "Customer Service Agent", { ar: "خدمة الزبائن", en: "Customer Service" }, 1),
        replaced: { name: { ar: "منال شماع", en: "Manal Shammaa" } },
      },
      ending: (one) => approve(one, "executive"),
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
      ending: (one) => next(one),
    },
  ];

  for (const { about, by = about, daysAgo, ending, ...filing } of stories)
    diary.plan(daysAgo, () => {
      const request = requests.submit({ ...filing, by: employee(by), subjectEmployeeId: employees.idAt(about) });
      ending?.(request);
    });

  diary.plan(5, () => {
    const returned = requests.all.find(({ status }) => status === "returned");
    const hr = returned?.decisions.at(-1)?.decidedBy;
    if (!returned || !hr) return;
    say(returned, hr, "أول ما يوصلك الإشعار، ارفعو وقدّم الطلب من جديد.");
    say(returned, hr, "سألت مكتب الحج: الإشعارات بتطلع آخر الشهر.", "internal");
  });
}

/** What people heard of besides; they have read what is older than some days. */
export function planNews({ clock, diary, lateness, notifications, notify, options, holidays, somebody }: Company) {
  if (options.company === "empty") return;
  const idsOf = (...names: string[]) => names.map((name) => somebody(name).user.id);
  const day = (offset: number) => addDays(clock.today(), offset);
  const everyone = idsOf("employee", "manager", "hr", "finance", "executive", "recruiter", "it");
  const { user } = somebody("recruiter");

  diary.plan(46, () =>
    notify(idsOf("employee"), "checkIn.received", {
      actorName: { ar: user.nameAr, en: user.nameEn },
      phraseCode: "get_well",
    }),
  );
  diary.plan(24, () => notify(everyone, "payslip.ready", {}));
  diary.plan(6, () => notify(idsOf("employee", "manager"), "roster.published", { dateFrom: day(-3), dateTo: day(11) }));
  diary.plan(3, () => notify(idsOf("employee"), "attendance.missingPunch", { date: day(-4) }));
  diary.plan(2, () => {
    const next = holidays.where(({ startDate }) => startDate > day(0)).map(({ startDate }) => startDate);
    notify(everyone, "holiday.upcoming", { date: next.sort()[0] ?? day(30) });
  });
  diary.plan(1, () => {
    const deviceName = { ar: "بوابة مستودع عدرا", en: "Adra Warehouse gate" };
    notify(idsOf("it"), "device.offline", { deviceName });
    notify(idsOf("manager", "hr"), "summary.morning", {
      date: day(-1),
      count: 7,
      summaryLines: [
        { code: "overdue", count: 2, link: "/inbox?overdue=true" },
        { code: "awaiting", count: 4, link: "/inbox?status=open" },
        { code: "teamAway", count: 1, link: "/team-absences" },
      ],
    });

    lateness.catchUp();
    const unread = notifications.where(({ createdAt, readAt }) => !readAt && createdAt < `${day(-4)}`);
    for (const { id } of unread) notifications.set(id, { readAt: clock.now() });
  });
}
