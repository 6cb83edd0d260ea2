import * as v from "valibot";
import { contractTypes, offerLanguages, offerStatuses, vacancyStatuses } from "./shared-lists";
import {
  code,
  day,
  id,
  Money,
  nullableDay,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

export const offerResponseChannels = ["link", "paper"] as const;

const offer = {
  ...stored,
  jobApplicationId: id,
  vacancyId: id,
  requestId: nullableId,
  status: code(offerStatuses),
  offerTemplateId: id,
  language: code(offerLanguages),
  startOn: day,
  contractType: code(contractTypes),
  contractEndOn: nullableDay,
  probationMonths: v.nullable(whole),
  benefitsAr: nullableText,
  benefitsEn: nullableText,
  expiresOn: nullableDay,
  inRange: v.nullable(v.boolean()), // of the vacancy's salary; null where that cannot be told
  issuedDocumentId: nullableId,
  reference: nullableText,
  pdfReady: v.boolean(),
  responseVia: v.nullable(code(offerResponseChannels)),
  declineReasonCode: nullableText,
  signedFileId: nullableId,
  sentAt: nullableInstant,
  respondedAt: nullableInstant,
  payLines: v.optional(v.array(record({ payComponentId: id, amount: Money }))),
};

export const JobOffer = record(offer);
export type JobOffer = v.InferOutput<typeof JobOffer>;

/** The message is there for the user to copy and send. */
export const JobOfferWithMessage = record({
  ...offer,
  manualMessage: v.nullable(record({ subject: v.string(), text: v.string() })),
});
export type JobOfferWithMessage = v.InferOutput<typeof JobOfferWithMessage>;

export const HireResult = record({
  applicationId: id,
  employeeId: id,
  vacancyStatus: code(vacancyStatuses),
  onboardingTaskIds: v.array(id),
});
export type HireResult = v.InferOutput<typeof HireResult>;
