/*
 * Files sample missions for the demo company, dated relative to today, and carries them to
 * different points of their life. `to` and `abroad` build the data of a filing, `planFilings`
 * takes the list, and an `ending` receives the filed request and moves it on. `returned`,
 * `confirmed` and `settled` each run the one before and add one step, so their order follows the
 * mission's status. An empty company gets none of this.
 */
import type { Company } from "../company";
import { addDays } from "../core/clock";
import type { RequestRow } from "../requests/engine";
import { peopleOfThePast } from "../requests/past";
import { reportReturn } from "./missions";

/** Who was sent where, and who is on the way. */
export function planMissions(company: Company) {
  const { clock, missions, options, requests, somebody } = company;
  if (options.company === "empty") return;
  const { approve, claimedBy, employee, next, planFilings } = peopleOfThePast(company);
  const day = (offset: number) => addDays(clock.today(), offset);
  const missionOf = ({ entityId }: RequestRow) => missions.get(entityId ?? "");

  // Offsets are days from today, negative for the past, and do not count from the filing day.
  // Without `until` the mission lasts one day: -12 alone begins and ends twelve days ago.
  const to = (governorate: string, purpose: string, from: number, until = from, more: object = {}) => ({
    scope: "domestic",
    governorate,
    purpose,
    fromDate: day(from),
    toDate: day(until),
    ...more,
  });
  // Carries a country where `to` carries a governorate, because filing a mission refuses a scope
  // whose own place is left out.
  const abroad = (country: string, city: string, purpose: string, from: number, until: number) => ({
    scope: "abroad",
    country,
    city,
    purpose,
    fromDate: day(from),
    toDate: day(until),
  });

  /** The traveller was back on the last day, and said so that evening. */
  const returned = (place: number, report?: string) => (request: RequestRow) => {
    // Approval has to come first: `reportReturn` refuses a mission that is not `approved`, so the
    // mission is also looked up after it.
    approve(request);
    const mission = missionOf(request);
    const evening = `${mission.toDate}T17:10:00Z`;
    clock.at(evening, () => reportReturn(company, employee(place), mission, { actualToDate: mission.toDate, report }));
  };
  const confirmed = (place: number) => (request: RequestRow) => {
    returned(place)(request);
    // Fifty minutes after the report at 17:10. The confirmation step may not begin before the
    // return is reported.
    clock.at(`${missionOf(request).toDate}T18:00:00Z`, () => next(request, "confirm"));
  };
  const settled = (place: number) => (request: RequestRow) => {
    confirmed(place)(request);
    // Written straight to the table and last, since completing the request writes `confirmed` over
    // the status.
    missions.set(missionOf(request).id, { status: "settled" });
  };

  // Person 23 appears twice, which works because the two missions share no day; overlapping ones
  // would be refused at filing.
  planFilings([
    // Of employee@
    { type: "mission", about: 23, daysAgo: 150, data: to("aleppo", "جرد مستودع حلب", -141, -139), ending: settled(23) },
    {
      type: "mission",
      about: 23,
      daysAgo: 9,
      data: to("tartus", "تسليم طلبية المرفأ", -2, -1, { city: "بانياس", transport: "company_car" }),
      // Approved, with the last day yesterday and no return reported, so the traveller still has
      // that to do.
      ending: (one) => approve(one),
    },

    // For manager@
    { type: "mission", about: 27, daysAgo: 1, data: to("homs", "زيارة موزعي المنطقة الوسطى", 6, 7) },
    { type: "mission", about: 29, daysAgo: 4, data: to("homs", "تدريب فرع حمص", 0, 1), ending: (one) => approve(one) },

    // For HR
    {
      type: "mission",
      about: 47,
      daysAgo: 12,
      data: to("latakia", "معرض التوظيف", -6, -4, { accommodation: "فندق قريب من المعرض" }),
      ending: returned(47, "جمعنا 60 سيرة ذاتية، ولازم نتواصل مع أصحابها قبل آخر الشهر."),
    },
    { type: "mission", about: 36, daysAgo: 40, data: to("hama", "صيانة الرافعة", -33, -32), ending: confirmed(36) },
    {
      type: "mission",
      about: 33,
      daysAgo: 20,
      data: to("daraa", "زيارة مورّد", -12),
      ending: (one) => next(one, "reject", { reasonCode: "business_need" }),
    },
    {
      type: "mission",
      about: 31,
      by: 3,
      daysAgo: 18,
      data: to("as_suwayda", "استلام معدات", -9, -8),
      // Approved first and then called off, so this shows a mission that was cancelled after its
      // approval.
      ending: (one) => {
        approve(one);
        requests.callOff(requests.all.get(one.id), somebody("hr"), { reasonCode: "business_need" });
      },
    },

    // For finance
    {
      type: "mission",
      about: 16,
      daysAgo: 1,
      data: abroad("AE", "دبي", "معرض جيتكس", 24, 28),
      ending: (one) => approve(one, "finance"),
    },
    {
      type: "mission",
      about: 45,
      daysAgo: 8,
      data: abroad("LB", "بيروت", "تصوير الحملة الجديدة", 10, 12),
      // `claimedBy` gets what `approve` hands back, so the claim is made on the request as the
      // approval left it.
      ending: (one) => claimedBy("authenticator")(approve(one, "finance")),
    },
  ]);
}
