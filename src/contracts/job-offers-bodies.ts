import * as v from "valibot";
import { boolean, changeOf, listFrom, MoneyFromZero, optionalText, reasonFields, trimmed, wholeFrom } from "./body";
import { candidateMessageChannels } from "./candidate-messages";
import { maritalStatuses } from "./employees";
import { countryCode } from "./employees-bodies";
import { contractTypes, genders, offerLanguages } from "./shared-lists";
import { day, id, oneOf, record } from "./values";

const offer = {
  offerTemplateId: id,
  language: oneOf(offerLanguages),
  startOn: day,
  contractType: oneOf(contractTypes),
  contractEndOn: v.nullish(day),
  probationMonths: v.nullish(wholeFrom(0, 6)),
  benefitsAr: optionalText(2000),
  benefitsEn: optionalText(2000),
  payLines: listFrom(1, 20, record({ payComponentId: id, amount: MoneyFromZero })),
};

export const CreateJobOffer = record(offer);
export type CreateJobOffer = v.InferInput<typeof CreateJobOffer>;
export const ChangeJobOffer = changeOf(offer);
export type ChangeJobOffer = v.InferInput<typeof ChangeJobOffer>;

export const SendJobOffer = record({ channel: oneOf(candidateMessageChannels), expiresOn: v.optional(day) });
export type SendJobOffer = v.InferInput<typeof SendJobOffer>;

export const RecordOfferResponse = record({
  response: oneOf(["accepted", "declined"]),
  signedFileId: v.optional(id),
  ...reasonFields,
});
export type RecordOfferResponse = v.InferInput<typeof RecordOfferResponse>;

/** Turns an accepted candidate into an employee, or moves the employee who applied. */
export const HireBody = record({
  employee: v.optional(
    record({
      employeeCode: v.optional(trimmed(50)),
      gender: v.optional(oneOf(genders)),
      birthDate: v.nullish(day),
      nationality: v.nullish(countryCode),
      maritalStatus: v.nullish(oneOf(maritalStatuses)),
      nationalId: optionalText(50),
      address: optionalText(500),
    }),
  ),
  assignmentReasonCode: v.optional(oneOf(["promotion", "transfer"])),
  payReasonCode: v.optional(oneOf(["promotion", "market_adjustment"])),
  newContract: v.optional(boolean),
  skipTemplateTaskIds: v.optional(listFrom(0, 50, id)),
  sendRegret: v.optional(boolean),
});
export type HireBody = v.InferInput<typeof HireBody>;
