import type { Company } from "../company";
import { addDays } from "../core/clock";
import { peopleOfThePast } from "../requests/past";

/** What people asked to have changed in their own files. */
export function planFileRequests(company: Company) {
  const { clock, options } = company;
  if (options.company === "empty") return;
  const { planFilings } = peopleOfThePast(company);
  const day = (offset: number) => addDays(clock.today(), offset);
  planFilings([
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
  ]);
}
