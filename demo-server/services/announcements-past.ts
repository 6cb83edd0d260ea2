import type * as v from "valibot";
import type { CreateAnnouncement } from "../../src/contracts/announcements-bodies";
import type { Company } from "../company";
import { addDays } from "../core/clock";
import { type AnnouncementMove, moveAnnouncement, writeAnnouncement } from "./announcements";

type Draft = v.InferOutput<typeof CreateAnnouncement>;

/** What the company has told its people: one of each status. */
export function planAnnouncements(company: Company) {
  const { announcementReadings, announcementDesk, announcements, clock, diary, employees, options, somebody } = company;
  if (options.company === "empty") return;
  const today = clock.today();
  const write = (daysAgo: number, draft: Partial<Draft>, by: string, ...moves: AnnouncementMove[]) =>
    diary.plan(daysAgo, () => {
      const asker = somebody(by);
      const blank = { audience: { kind: "company" }, importance: "normal", requiresAck: false } as const;
      const { id } = writeAnnouncement(company, asker, { ...blank, attachmentFileIds: [], bodyAr: "", ...draft });
      for (const move of moves)
        moveAnnouncement(
          company,
          asker,
          announcements.get(id),
          move,
          move === "withdraw" ? { reasonCode: "outdated" } : {},
        );
      if (announcements.get(id).status !== "published") return;
      // Two of three have read it, half of them have confirmed.
      for (const [index, { id: userId }] of announcementDesk.readersOf(announcements.get(id)).entries()) {
        if (index % 3 === 0 || (daysAgo < 20 && userId === somebody("employee").user.id)) continue;
        const readAt = clock.after((index + 1) * 240_000);
        const acknowledgedAt = draft.requiresAck && index % 2 ? readAt : null;
        announcementReadings.add({ announcementId: id, userId, readAt, acknowledgedAt });
      }
    });

  write(
    70,
    {
      titleAr: "إفطار رمضان السنوي",
      titleEn: "The yearly Ramadan dinner",
      bodyAr: "منلتقى كلنا الخميس الجاي بمطعم النارنج، الساعة 6.",
      bodyEn: "We all meet next Thursday at Naranj, at 6.",
      expiresOn: addDays(today, -60),
    },
    "hr",
    "publish",
  );
  write(
    45,
    { titleAr: "تغيير موعد الباص", bodyAr: "الباص بيطلع 7:15 بدل 7:30.", titleEn: "The bus leaves earlier" },
    "hr",
    "publish",
    "withdraw",
  );
  write(
    16,
    {
      titleAr: "سياسة العمل الجديدة",
      titleEn: "The new code of conduct",
      bodyAr:
        "من أول الشهر منمشي عالسياسة الجديدة.\n\n- الهدايا فوق 500 ليرة بتنسجّل.\n- معلومات الزبائن ما بتطلع من الشركة.\n\nاقروها منيح وأكّدوا.",
      bodyEn:
        "From the first of the month the new code applies.\n\n- Gifts above 500 pounds are recorded.\n- What we know of customers stays here.\n\nPlease read it and confirm.",
      importance: "important",
      requiresAck: true,
    },
    "hr",
    "publish",
  );
  write(
    5,
    {
      titleAr: "العيادة المتنقلة بالشركة يوم الأحد",
      bodyAr: "فحص ضغط وسكر مجاني بقاعة الاجتماعات من 10 لـ 2.",
      expiresOn: addDays(today, 12),
    },
    "hr",
    "publish",
  );
  write(
    3,
    {
      titleAr: "دوام فترة الجرد",
      titleEn: "Working hours during stocktaking",
      bodyAr: "الجرد بيبلّش الأسبوع الجاي، والدوام لحد الساعة 5.",
      publishAt: `${addDays(today, 4)}T06:00:00.000Z`,
    },
    "hr",
    "publish",
  );
  write(
    2,
    {
      titleAr: "لقاء فريق المبيعات",
      bodyAr: "منلتقى الاتنين الساعة 9 لنراجع أرقام الشهر.",
      audience: { kind: "employees", ids: [23, 24, 26, 27].map(employees.idAt) },
    },
    "manager",
    "submit",
  );
  write(1, { titleAr: "تكريم موظف الشهر", titleEn: "Employee of the month", bodyAr: "قريباً…" }, "hr");
}
