import * as v from "valibot";
import { contractTypes, offerLanguages, offerStatuses } from "./shared-lists";
import { BilingualName, code, day, Money, nullableDay, nullableText, record, whole } from "./values";

/** An offer as anybody with its link sees it. */
export const PublicOffer = record({
  status: code(offerStatuses),
  companyName: BilingualName,
  jobTitle: BilingualName,
  department: BilingualName,
  branch: BilingualName,
  offer: v.nullable(
    record({
      candidateName: v.string(),
      language: code(offerLanguages),
      startOn: day,
      contractType: code(contractTypes),
      contractEndOn: nullableDay,
      probationMonths: v.nullable(whole),
      benefitsAr: nullableText,
      benefitsEn: nullableText,
      expiresOn: day,
      reference: nullableText,
      payLines: v.array(record({ component: BilingualName, amount: Money })),
      pdfReady: v.boolean(),
    }),
  ),
});
export type PublicOffer = v.InferOutput<typeof PublicOffer>;
