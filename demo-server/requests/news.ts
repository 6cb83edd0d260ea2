import type { Company } from "../company";
import { addDays } from "../core/clock";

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
